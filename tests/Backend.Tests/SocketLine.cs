using System.Net.WebSockets;
using System.Text.Json;

namespace Backend.Tests;

/// <summary>One end of a web socket of the backend.</summary>
sealed class SocketLine(WebSocket socket)
{
    readonly byte[] buffer = new byte[16 * 1024];

    public static async Task<SocketLine> To(TestBackend backend, string path, string header, string? value)
    {
        var sockets = backend.Sockets;
        sockets.ConfigureRequest = request => request.Headers[header] = value;
        return new(await sockets.ConnectAsync(new($"wss://localhost/{path}"), default));
    }

    /// <summary>Speaks as a match server that waits for players.</summary>
    public static async Task<SocketLine> ToServer(TestBackend backend, string id, string region = "NorthEurope")
    {
        var server = await To(backend, SessionPaths.Servers, "secretKey", backend.Server.SecretKey);
        await server.Say(new ServerRegister(id, id, 27100, region, 120, "key"));
        await server.Say(Idle(("listingMode", 0), ("ended", false)));
        return server;
    }

    public static ServerSession Idle(params (string Name, object Value)[] properties) => new("A's session #1", true, true, 1, 3,
        properties.ToDictionary(own => own.Name, own => JsonSerializer.SerializeToElement(own.Value)));

    public Task Say(ServerMessage message) => Send(message);
    public Task Say(object message) => Send(message);

    Task Send<T>(T message) => socket.SendAsync(
        JsonSerializer.SerializeToUtf8Bytes(message, WireFormat.Options), WebSocketMessageType.Text, true, default);

    /// <summary>Waits for a match that the server is asked to serve.</summary>
    public async Task<AllocateServer> Answer(bool isBusy = false)
    {
        var order = (AllocateServer)await Hear<ServerOrder>();
        await Say(new ServerAnswer(order.MatchId, isBusy));
        return order;
    }

    public async Task<T> Hear<T>()
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(20));
        var part = await socket.ReceiveAsync(buffer.AsMemory(), limit.Token);
        return JsonSerializer.Deserialize<T>(buffer.AsSpan(0, part.Count), WireFormat.Options)!;
    }

    public void Cut() => socket.Abort();
}
