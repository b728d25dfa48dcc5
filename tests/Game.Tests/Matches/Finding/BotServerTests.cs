using System.Collections.Immutable;
using GameCore.Multiplayer;
using GameData;
using VersionSystem;

namespace Game.Tests.Matches.Finding;

/// <summary>Which servers a player joins who will fight the bot.</summary>
public sealed class BotServerTests : IDisposable
{
    readonly World world = new(new() { StartUtc = DateTime.UnixEpoch });

    public BotServerTests() => world.Run(() => GameProgram.Define(world));

    public void Dispose() => world.Dispose();

    static readonly Dictionary<string, Func<NetworkSession, NetworkSession>> changes = new()
    {
        ["closed"] = static s => s with { IsOpen = false },
        ["of other makers"] = static s => With(s, SessionProperties.ListingMode, 1),
        ["without a listing mode"] = static s => With(s, SessionProperties.ListingMode, null),
        ["without a channel"] = static s => With(s, SessionProperties.DevChannel, null),
        ["of another channel, which live players don't mind"] = static s => With(s, SessionProperties.DevChannel, 7),
        ["of another version"] = static s => With(s, SessionProperties.ServerVersion, "0"),
        ["far away"] = static s => With(s, SessionProperties.ServerRegion, "Elsewhere"),
        ["reserved"] = static s => With(s, SessionProperties.SlotReservedToPlayer, "Mara"),
        ["perhaps reserved"] = static s => With(s, SessionProperties.SlotReservedToPlayer, null),
        ["of a stranger"] = static s => s with { Source = "" },
        ["full"] = static s => s with { MaxConnections = 1 },
        ["in use"] = static s => s with { Connections = 2 },
        ["the one that said no"] = static s => s with { HostName = "last" },
    };

    static NetworkSession With(NetworkSession session, string name, object? value) => session with
    {
        Properties = value is null ? session.Properties.Remove(name) : session.Properties.SetItem(name, value),
    };

    [Fact]
    public void A_player_joins_an_idle_server_of_his_own_kind()
    {
        var free = new NetworkSession("free", "127.0.0.1:1", [])
        {
            Source = "relay", Connections = 1, MaxConnections = 3,
            Properties = new Dictionary<string, object>
            {
                [SessionProperties.Ended] = false, [SessionProperties.MapIndex] = 0, [SessionProperties.ListingMode] = 0,
                [SessionProperties.DevChannel] = 0, [SessionProperties.SlotReservedToPlayer] = "",
                [SessionProperties.ServerVersion] = Ask(() => VersionSettings.Instance.CompatibleServerVersion), [SessionProperties.ServerRegion] = "Here",
            }.ToImmutableDictionary(),
        };
        Ask(() => MatchmakingManager.CurrentPlayfabRegion = "Here");
        Assert.Equal(["free", "of another channel, which live players don't mind"], Ask(() => BotServers.Free(
            [free, .. changes.Select(change => change.Value(free with { HostName = change.Key }))], "last")).Select(s => s.HostName));
    }

    T Ask<T>(Func<T> question) => world.Run(question);
}
