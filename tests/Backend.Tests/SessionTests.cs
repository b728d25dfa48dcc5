using System.Net.WebSockets;
using System.Text.Json;
using Backend.Matchmaking;

namespace Backend.Tests;

public class SessionTests
{
    /// <summary>One end of a web socket of the backend.</summary>
    sealed class Line(WebSocket socket)
    {
        readonly byte[] buffer = new byte[16 * 1024];

        public static async Task<Line> To(TestBackend backend, string path, string header, string? value)
        {
            var sockets = backend.Sockets;
            sockets.ConfigureRequest = request => request.Headers[header] = value;
            return new(await sockets.ConnectAsync(new($"wss://localhost/{path}"), default));
        }

        public Task Say(ServerMessage message) => socket.SendAsync(
            JsonSerializer.SerializeToUtf8Bytes(message, WireFormat.Options), WebSocketMessageType.Text, true, default);

        public async Task<T> Hear<T>()
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(20));
            var part = await socket.ReceiveAsync(buffer.AsMemory(), limit.Token);
            return JsonSerializer.Deserialize<T>(buffer.AsSpan(0, part.Count), WireFormat.Options)!;
        }

        public void Cut() => socket.Abort();
    }

    static async Task<Line> Open(TestBackend backend, string id)
    {
        var server = await Line.To(backend, SessionPaths.Servers, "secretKey", backend.Server.SecretKey);
        await server.Say(new ServerRegister(id, id, 27100, "NorthEurope", 120, "key"));
        await server.Say(Idle(("listingMode", 0), ("ended", false)));
        return server;
    }

    static ServerSession Idle(params (string Name, object Value)[] properties) => new("A's session #1", true, true, 1, 3,
        properties.ToDictionary(own => own.Name, own => JsonSerializer.SerializeToElement(own.Value)));

    static async Task<ListedSession[]> HearUntil(Line watcher, Func<ListedSession[], bool> isSo)
    {
        while (true)
            if (await watcher.Hear<ListedSession[]>() is var list && isSo(list)) return list;
    }

    [Fact]
    public async Task Players_see_a_server_from_its_first_word_to_its_last()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        var watcher = await Line.To(backend, SessionPaths.Watch, "Authorization", $"Bearer {player.Token}");
        Assert.Empty(await watcher.Hear<ListedSession[]>());

        var server = await Open(backend, "one");
        var session = Assert.Single(await HearUntil(watcher, list => list.Length > 0));
        Assert.Equal(("127.0.0.1:27100", "relay", true, 1),
            (session.Endpoint, session.Source, session.Open, session.Connections));

        // Flags replace what was known, properties are merged and keep their kind.
        await server.Say(Idle(("slotReservedToPlayer", "Ayla")) with { Connections = 2 });
        session = (await HearUntil(watcher, list => list is [{ Connections: 2 }]))[0];
        Assert.Equal(["0", "False", "Ayla"],
            new[] { "listingMode", "ended", "slotReservedToPlayer" }.Select(name => $"{session.Properties[name]}"));
        Assert.Equal(session.SessionId, (await player.Get<ListedSession[]>(SessionPaths.List)).Single().SessionId);

        server.Cut();
        await HearUntil(watcher, list => list.Length == 0);
    }

    [Fact]
    public async Task A_server_that_falls_silent_is_gone()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        var watcher = await Line.To(backend, SessionPaths.Watch, "Authorization", $"Bearer {player.Token}");
        await Open(backend, "one");
        await HearUntil(watcher, list => list.Length == 1);
        backend.Time.Advance(TimeSpan.FromSeconds(6));
        await HearUntil(watcher, list => list.Length == 0);
    }

    [Fact]
    public async Task Only_match_servers_announce_sessions_and_only_players_see_them()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        (string Path, string Header, string? Value)[] strangers =
        [
            (SessionPaths.Servers, "secretKey", "guess"),
            (SessionPaths.Servers, "Authorization", $"Bearer {player.Token}"),
            (SessionPaths.Watch, "Authorization", "Bearer guess"),
        ];
        foreach (var (path, header, value) in strangers)
            await Assert.ThrowsAsync<InvalidOperationException>(() => Line.To(backend, path, header, value));
    }

    [Fact]
    public async Task A_server_is_promised_to_one_match_hidden_from_others_and_released_when_nobody_comes()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        var watcher = await Line.To(backend, SessionPaths.Watch, "Authorization", $"Bearer {player.Token}");
        var (busy, free) = (await Open(backend, "busy"), await Open(backend, "free"));
        await HearUntil(watcher, list => list.Length == 2);

        var servers = backend.Service<MatchServers>();
        var match = new AllocateServer("m1", [player.Id, 7], IsFriendly: true, GameMode: 0);
        var found = servers.Allocate(match, "NorthEurope");
        foreach (var (server, isBusy) in new[] { (busy, true), (free, false) }) _ = Answer(server, isBusy);
        Assert.Equal("free", (await found)!.Own.SessionId);
        Assert.Equal("busy", (await HearUntil(watcher, list => list.Length == 1))[0].SessionId);

        for (var beat = 0; beat < 6; beat++)
        {
            foreach (var server in new[] { busy, free }) await server.Say(Idle(("beat", beat)));
            while (!servers.All.All(server => $"{server.Session!.Properties.GetValueOrDefault("beat")}" == $"{beat}"))
                await Task.Delay(1);
            backend.Time.Advance(TimeSpan.FromSeconds(4));
        }
        Assert.Equal(2, (await HearUntil(watcher, list => list.Length == 2)).Length);

        static async Task Answer(Line server, bool isBusy)
        {
            if (await server.Hear<ServerOrder>() is AllocateServer order)
                await server.Say(new ServerAnswer(order.MatchId, isBusy));
        }
    }
}
