using System.Buffers;
using System.Net.WebSockets;
using System.Text.Json;

namespace Backend.Realtime;

/// <summary>
/// A player's connection. Messages are arrays of a join's reference, a reference, a topic, an event and its content.
/// </summary>
sealed class Channel(long player, WebSocket socket, Channels channels, TimeProvider time) : IDisposable
{
    const int LongestMessage = 16 * 1024;
    static readonly TimeSpan longestSilence = TimeSpan.FromSeconds(60);

    readonly SemaphoreSlim turn = new(1);
    readonly CancellationTokenSource end = new();
    string? joinReference;

    public long Player => player;

    /// <summary>The scene that the player's game shows.</summary>
    public string Scene { get; private set; } = "";

    string Topic => $"quorvid:{player}";

    /// <summary>Listens until the player leaves, falls silent or connects anew.</summary>
    public async Task Run(CancellationToken stopping)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(stopping, end.Token);
        var buffer = ArrayPool<byte>.Shared.Rent(LongestMessage);
        try
        {
            while (await Receive(buffer, linked.Token) is { } length) await Handle(buffer.AsMemory(0, length));
        }
        catch (Exception error) when (
            error is OperationCanceledException or WebSocketException or JsonException or InvalidOperationException)
        {
            // The line is gone, or speaks something else: either way it ends.
        }
        finally
        {
            channels.Leave(this);
            ArrayPool<byte>.Shared.Return(buffer);
            socket.Abort();
        }
    }

    public void Close() => end.Cancel();

    public Task Push(string name, object content) => Send(null, name, content);

    async Task<int?> Receive(byte[] buffer, CancellationToken stopping)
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

    Task Handle(ReadOnlyMemory<byte> text)
    {
        using var message = JsonDocument.Parse(text);
        var parts = message.RootElement;
        var (reference, topic, name, content) =
            (parts[1].GetString(), parts[2].GetString(), parts[3].GetString(), parts[4]);
        switch (name)
        {
            case "heartbeat" when topic == "phoenix":
                return Reply(reference, topic, null, "ok");
            case "phx_join":
                if (topic != Topic) return Reply(reference, topic, parts[0].GetString(), "error");
                joinReference = parts[0].GetString();
                channels.Join(this);
                return Reply(reference, topic, joinReference, "ok");
            case "phx_leave" when topic == Topic:
                channels.Leave(this);
                return Reply(reference, topic, joinReference, "ok");
            case "message:scene" when topic == Topic:
                Scene = content.GetProperty("scene").GetString() ?? "";
                break;
        }
        return Task.CompletedTask;
    }

    Task Reply(string? reference, string? topic, string? join, string status) =>
        Send([join, reference, topic, "phx_reply", new { status, response = new { } }]);

    Task Send(string? reference, string name, object content) => Send([joinReference, reference, Topic, name, content]);

    async Task Send(object?[] message)
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(message, WireFormat.Options);
        await turn.WaitAsync();
        try
        {
            await socket.SendAsync(text, WebSocketMessageType.Text, true, end.Token);
        }
        catch (Exception error) when (
            error is OperationCanceledException or WebSocketException or ObjectDisposedException)
        {
            // Whoever is gone hears nothing; Run notices it too.
        }
        finally
        {
            turn.Release();
        }
    }

    public void Dispose() => end.Dispose();
}
