using Game.Analytics;
using Game.Tests.BackendClient;
using VelnorHttpService;
using static AnalyticManager;

namespace Game.Tests.Analytics;

/// <summary>What becomes of events between the game and the backend.</summary>
public sealed class DeliveryTests(StartedBackend backend) : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("brightfall-events-").FullName;

    public void Dispose() => Directory.Delete(profile, recursive: true);

    OnlineWorld Play()
    {
        var game = new OnlineWorld(profile, []);
        game.SignIn(backend.Folder);
        game.world.Run(ScreenEvent.HandleMainScreenEnterEvent); // before anybody listens
        return game;
    }

    static void StartServices() => AnalyticsServices.Current.Game.Start();

    [Fact]
    public void Events_wait_for_their_service_and_outlive_a_game_without_a_backend()
    {
        var file = Path.Combine(profile, "events.json");
        using (var game = Play())
        {
            game.world.Run(() =>
            {
                HttpSettings.Instance.AnalysisUrl = "https://127.0.0.1:1/";
                StartServices();
            });
            game.Until(() => File.Exists(file)); // it has tried
            game.world.Run(ScreenEvent.HandleMainScreenExitEvent);
        }
        Assert.Contains("sv_main_exit", File.ReadAllText(file));

        using (var game = Play())
        {
            game.world.Run(StartServices);
            game.Until(() => !AnalyticsQueue.Current.Waiting.Any(static evnt => evnt.Service == "game"));
            game.world.Run(() => Assert.Equal(6, AnalyticsQueue.Current.Waiting.Length)); // of services that have not started
            game.world.Run(ScreenEvent.HandleMainScreenExitEvent);
            game.world.Run(static () => AnalyticsSender.Current.LastChance = TimeSpan.FromMinutes(1)); // however busy this machine is
        }
        Assert.DoesNotContain("\"game\"", File.ReadAllText(file)); // the last one left as the game ended
    }
}
