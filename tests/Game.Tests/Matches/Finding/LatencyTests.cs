using Game.Tests.BackendClient;
using GameCore.Multiplayer;

namespace Game.Tests.Matches.Finding;

public sealed class LatencyTests(StartedBackend backend)
{
    [Fact]
    public void A_player_measures_the_regions_that_have_servers()
    {
        using var server = new RunningServer(backend.Folder, "EastUs");
        using var player = new OnlineWorld();
        player.SignIn(backend.Folder);
        // The beacon of this region waits 60 ms, but timers may be some milliseconds early.
        List<(string, bool)> Known() => [.. LatencyTestResult.Data.Latencies.Select(known => (known.region, known.latency >= 50))];
        while (true)
        {
            player.Wait(LatencyTestResult.TestLatenciesAsync);
            var (known, region) = (new List<(string, bool)>(), "");
            player.world.Run(() => (known, region) = (Known(), MatchmakingManager.CurrentPlayfabRegion));
            if (known.Count == 0) continue; // the server is still starting
            Assert.Equal([("EastUs", true)], known);
            Assert.Equal("EastUs", region);
            return;
        }
    }

    [Theory]
    [InlineData(0, 80, "Far")] // nobody has answered there
    [InlineData(20, 80, "Near")]
    [InlineData(0, 0, "")]
    public void The_nearest_region_is_one_that_answers(int near, int far, string expected) => Assert.Equal(expected,
        LatencyTestResult.Nearest([new() { region = "Near", latency = near }, new() { region = "Far", latency = far }]));
}
