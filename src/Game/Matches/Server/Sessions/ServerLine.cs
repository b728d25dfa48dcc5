using System.Net.WebSockets;
using System.Text.Json;
using Game.BackendClient.Web;

namespace GameCore.Multiplayer;

/// <summary>
/// A match server's line to the backend. It connects anew as often as it is lost, also to a backend that has moved; the
/// match never waits for it.
/// </summary>
sealed class ServerLine(Action opened, Action<ServerOrder> received) : IDisposable
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(1);

    readonly CancellationTokenSource stop = new();
    ClientWebSocket? socket;
    Task sending = Task.CompletedTask;

    public bool IsOpen => socket is { State: WebSocketState.Open };

    public async void Run()
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                await Listen();
            }
            catch (Exception error) when (error is WebSocketException or IOException or JsonException
                or InvalidDataException or OperationCanceledException)
            {
                if (!stop.IsCancellationRequested) Log.Info($"No line to the backend: {error.Message}");
            }
            await Task.Delay(pause);
        }
    }

    async Task Listen()
    {
        await LocalBackend.Current.Find();
        using (socket = new())
        {
            socket.Options.RemoteCertificateValidationCallback = WebConnections.Current.Trusts;
            socket.Options.SetRequestHeader("secretKey", HttpUtils.SECRET_KEY);
            await socket.ConnectAsync(HttpUtils.SocketAddress(SessionPaths.Servers), stop.Token);
            opened();
            while (await socket.ReceiveMessage(stop.Token) is { } order)
                received(JsonSerializer.Deserialize<ServerOrder>(order, WireFormat.Options)!);
        }
    }

    /// <summary>What is said while there is no line is lost: a new one begins with how things are then.</summary>
    public void Send(ServerMessage message)
    {
        if (IsOpen) sending = Send(sending, socket!, JsonSerializer.SerializeToUtf8Bytes(message, WireFormat.Options));
    }

    /// <summary>A socket sends one message at a time.</summary>
    async Task Send(Task before, ClientWebSocket socket, byte[] message)
    {
        await before;
        try
        {
            await socket.SendAsync(message, WebSocketMessageType.Text, true, stop.Token);
        }
        catch (Exception error) when (
            error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The listening side notices and connects anew.
        }
    }

    public void Dispose() => stop.Cancel();
}
