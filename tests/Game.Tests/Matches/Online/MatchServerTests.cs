using Game.Tests.BackendClient;
using GameCore.Multiplayer;
using GameData;

namespace Game.Tests.Matches;

/// <summary>The process that serves matches, from its start to its end.</summary>
public sealed class MatchServerTests
{
    [Fact]
    public void Players_find_a_server_that_has_started_and_it_ends_when_its_backend_is_gone()
    {
        using var backend = new StartedBackend();
        using var player = new OnlineWorld();
        player.SignIn(backend.Folder);
        using var server = new OnlineWorld(
            "-batchmode", "-nographics", "--backend", Path.Combine(backend.Folder, BackendKeys.File));
        server.world.Run(() => MatchServerPlace.Current.Region = "Here");
        server.world.Run(() => GameProgram.Start(server.world));
        server.Until(() => Network.Current.Sessions.Own is not null); // while others are stepped, it is silent

        using var list = Ask(player, () => new SessionList());
        player.Until(() => Network.Current.Sessions.Listed.Count > 0);

        var session = Ask(player, () => Network.Current.Sessions.Listed[0]);
        Assert.Equal(["", 0, 0, false, 0, "Here"], new[]
        {
            SessionProperties.SlotReservedToPlayer, SessionProperties.ListingMode, SessionProperties.DevChannel,
            SessionProperties.Ended, SessionProperties.MapIndex, SessionProperties.ServerRegion,
        }.Select(name => session.Properties[name]));
        Assert.Equal((true, 1, 3), (session.IsOpen, session.Connections, session.MaxConnections));
        Assert.Equal(Ask(server, () => Network.Current.Key.Public), session.ServerKey);
        Assert.Matches("'s session #[1-9][0-9]?$", session.HostName);

        backend.Kill();
        server.Until(() => server.world.IsQuitting);
    }

    static T Ask<T>(OnlineWorld world, Func<T> question) => world.world.Run(question);
}
