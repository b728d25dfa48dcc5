using System.Buffers;
using System.Net.WebSockets;
using System.Text.Json;

namespace Backend.Realtime;

/// <summary>A web socket that carries JSON texts, one at a time in each direction.</summary>
sealed class TextSocket(WebSocket socket, TimeProvider time)
{
    const int LongestMessage = 16 * 1024;
    static readonly TimeSpan patience = TimeSpan.FromSeconds(5);

    readonly SemaphoreSlim turn = new(1);
    readonly CancellationTokenSource end = new();

    /// <summary>Listens until the other side leaves, falls silent or talks nonsense, or this side closes.</summary>
    public async Task Listen(TimeSpan longestSilence, Func<ReadOnlyMemory<byte>, Task> handle,
        CancellationToken stopping = default)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(stopping, end.Token);
        var buffer = ArrayPool<byte>.Shared.Rent(LongestMessage);
        try
        {
            while (await Receive(buffer, longestSilence, linked.Token) is { } length)
                await handle(buffer.AsMemory(0, length));
        }
        catch (Exception error) when (
            error is OperationCanceledException or WebSocketException or IOException or JsonException
                or InvalidOperationException)
        {
            // The line is gone, or speaks something else: either way it ends.
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
            socket.Abort();
        }
    }

    async Task<int?> Receive(byte[] buffer, TimeSpan longestSilence, CancellationToken stopping)
    {
        using var silence = new CancellationTokenSource(longestSilence, time);
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(stopping, silence.Token);
        var length = 0;
        while (length < LongestMessage)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length, LongestMessage - length), linked.Token);
            if (part.MessageType != WebSocketMessageType.Text) return null;
            length += part.Count;
            if (part.EndOfMessage) return length;
        }
        return null;
    }

    /// <summary>Whoever doesn't listen is soon cut off: others wait for what they tell him.</summary>
    public async Task Send<T>(T message)
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(message, WireFormat.Options);
        await turn.WaitAsync();
        try
        {
            using var limit = new CancellationTokenSource(patience, time);
            using var linked = CancellationTokenSource.CreateLinkedTokenSource(limit.Token, end.Token);
            await socket.SendAsync(text, WebSocketMessageType.Text, true, linked.Token);
        }
        catch (Exception error) when (
            error is OperationCanceledException or WebSocketException or IOException or ObjectDisposedException)
        {
            Close();
        }
        finally
        {
            turn.Release();
        }
    }

    public void Close() => end.Cancel();

    /// <summary>Asks the other side to go and not to come back. One that doesn't listen is cut off.</summary>
    public async Task Dismiss(string reason)
    {
        end.CancelAfter(patience);
        await turn.WaitAsync();
        try
        {
            await socket.CloseOutputAsync(WebSocketCloseStatus.PolicyViolation, reason, end.Token);
        }
        catch (Exception error) when (
            error is OperationCanceledException or WebSocketException or IOException or ObjectDisposedException)
        {
            // It has gone by itself.
        }
        finally
        {
            turn.Release();
        }
    }
}
