using GameArchitecture;
using MultiThreading;

namespace Foundation;

public class RoleTests : TestWorld
{
    [Fact]
    public void A_single_player_match_is_server_and_client_at_once() => world.Run(() =>
    {
        Assert.Equal(0, Architecture.ConnectionID);
        Architecture.CurrentRelationship = Relationship.SinglePlayer;
        Assert.True(Architecture.IsServer && Architecture.IsClient && Architecture.IsSingleplayer);
        Assert.False(Architecture.IsStandaloneServer || Architecture.IsStandaloneClient);
        Assert.Equal(2, Architecture.ConnectionID);
        Architecture.ForceServerMode();
        Assert.True(Architecture.IsStandaloneServer);
        Assert.False(Architecture.IsSingleplayer);
    });

    [Theory]
    [InlineData(nameof(Network.StartServer), true, false)]
    [InlineData(nameof(Network.StartClient), false, true)]
    [InlineData(nameof(Network.StartSinglePlayer), false, false)]
    public void Otherwise_the_network_says_what_this_process_is(string start, bool isServerOnly, bool isClientOnly) =>
        world.Run(() =>
    {
        typeof(Network).GetMethod(start)!.Invoke(Network.Current, [new NetworkSettings { Schema = BattleSchema.Table }]);
        Assert.Equal((isServerOnly, isClientOnly), (Architecture.IsStandaloneServer, Architecture.IsStandaloneClient));
        Assert.Equal((!isClientOnly, !isServerOnly), (Architecture.IsServer, Architecture.IsClient));
        Assert.Equal(!isServerOnly && !isClientOnly ? 2 : 0, Architecture.ConnectionID);
    });

    [Fact]
    public void A_dedicated_server_never_is_single_player()
    {
        using var server = new World(new() { Arguments = ["-batchmode", "-nographics"] });
        server.Run(() =>
        {
            Architecture.CurrentRelationship = Relationship.SinglePlayer;
            Assert.True(Architecture.IsStandaloneServer);
            Assert.False(Architecture.IsSingleplayer);
            CommonVars.IsServer = true;
        });
        world.Run(() => Assert.False(CommonVars.IsServer || Architecture.IsStandaloneServer));
    }

    [Fact]
    public void The_command_line_is_understood_whole_or_refused()
    {
        var line = CommandLine.Parse("-batchmode --profile p1 --device tablet -m Game -developerchannel 3".Split(' '));
        Assert.Equal(("p1", "tablet", "Game", 3), (line.Profile, line.Device, line.Map, line.DeveloperChannel));
        Assert.False(line.IsDedicatedServer || line.IsEditor || line.ClearsPreferences || line.IsLocalServer);
        foreach (var wrong in new[] { "--profil p1", "--profile" })
            Assert.Throws<FormatException>(() => CommandLine.Parse(wrong.Split(' ')));
        var opened = CommandLine.Parse("--profile p1 brightfall://friends --backend theirs".Split(' '));
        Assert.Equal(("p1", "brightfall://friends", null), (opened.Profile, opened.Link, opened.Backend));
    }

    [Fact]
    public void Jobs_of_other_threads_run_in_order_and_one_that_fails_ends_the_frame()
    {
        var done = new List<string>();
        void Add(string name, Action? also = null) => TesselMainThreadWorker.AddJob(() =>
        {
            done.Add(name);
            also?.Invoke();
        });
        world.Run(() =>
        {
            TesselMainThreadWorker.Init();
            TesselMainThreadWorker.Init();
            foreach (var name in new[] { "a", "b", "c" }) Task.Run(() => Add(name)).Wait();
            Add("d", () => Add("f"));
            Add("e", () => throw new InvalidOperationException("broken"));
        });
        Assert.Empty(done);
        world.Step();
        Assert.Equal(["a", "b", "c", "d", "e"], done);
        Assert.Single(log, line => line.Error is InvalidOperationException);
        world.Step();
        Assert.Equal("f", done[^1]);
        Assert.Equal(1, world.Scenes.Persistent.Roots.Count);
    }
}
