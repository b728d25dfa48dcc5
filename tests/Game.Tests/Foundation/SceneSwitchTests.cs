using GameCore.AdressableManagement;
using GameCore.Tutorial;
using GameCore.UI;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;

namespace Game.Tests.Foundation;

public class SceneSwitchTests : TestWorld
{
    readonly TaskCompletionSource[] pending = [new(), new(), new()];
    readonly AddressableManager manager = new();
    readonly List<string> entered = [];

    public SceneSwitchTests() : base(new() { IsHeadless = false })
    {
        world.Spawn(new SceneObject("Content") { manager });
        world.Scenes.Define("LoadingScene", () => [new SceneObject("Loading") { new LoadingSceneController() }]);
        foreach (var name in (string[])["MainScene", "WalletScene", "TutorialScene", "MatchMakingScene"])
            world.Scenes.Define(name, () => []);
        world.Scenes.Loaded += scene => entered.Add(scene.Name);
    }

    void Go(string scene) => world.Run(() => AddressableManager.LoadAddressableScene(scene));

    void ExpectScenes(string expected) => Assert.Equal(expected, string.Join(" ", entered));

    LoadingSceneController Display()
    {
        LoadingSceneController? display = null;
        world.Run(() => display = LoadingSceneController.Instance);
        return display!;
    }

    [Fact]
    public void The_percentage_follows_finished_loads_and_then_the_scene()
    {
        SceneLoad? held = null;
        world.Scenes.Define(new("MainScene", () => [], load =>
        {
            (held, load.ActivateWhenReady) = (load, false);
            return Task.CompletedTask;
        }));
        world.Run(() => AddressableManager.LoadTasks.AddRange(pending.Select(source => source.Task)));
        Go("MainScene");
        world.Advance(0.1);
        ExpectScenes("LoadingScene");
        Assert.Equal("0.00%", Display().Percentage);
        pending[1].SetException(new IOException("lost")); // counts as finished: nobody waits for it any more
        world.Advance(0.1);
        Assert.Equal("23.33%", Display().Percentage);
        pending[0].SetResult();
        pending[2].SetResult();
        world.Advance(0.1);
        Assert.Equal(0.7f + 0.3f * 0.9f, Display().Fill, 4);
        held!.ActivateWhenReady = true;
        world.Advance(0.1);
        ExpectScenes("LoadingScene MainScene");
    }

    [Theory]
    [InlineData(0, 0.7)]
    [InlineData(0.5, 0.85)]
    [InlineData(0.99, 1)]
    public void Without_pending_loads_the_bar_shows_the_scene_only(float sceneProgress, float expected) =>
        world.Run(() => Assert.Equal(expected, manager.CalculateTotalPercentage(sceneProgress), 4));

    [Fact]
    public void A_scene_that_fails_takes_the_player_back_to_the_menu()
    {
        Go("Nowhere");
        world.Advance(0.5);
        ExpectScenes("LoadingScene LoadingScene MainScene");
    }

    [Fact]
    public void A_menu_that_fails_offers_to_try_again()
    {
        var broken = true;
        world.Scenes.Define("MainScene", () => broken ? throw new IOException("no menu") : []);
        Go("MainScene");
        world.Advance(0.5);
        ExpectScenes("LoadingScene");
        broken = false;
        world.Run(Display().Retry!);
        world.Advance(0.5);
        ExpectScenes("LoadingScene LoadingScene MainScene");
    }

    [Fact]
    public void Switches_run_one_after_the_other_and_a_second_tap_changes_nothing()
    {
        Go("WalletScene");
        Go("WalletScene");
        Go("MainScene");
        world.Advance(0.5);
        ExpectScenes("LoadingScene WalletScene LoadingScene MainScene");
    }

    [Fact]
    public void Entering_the_matchmaking_scene_with_all_peers_gives_up_the_menus_assets()
    {
        string? released = null;
        Task? enter = null;
        Go("MainScene");
        world.Advance(0.5);
        world.Run(() =>
        {
            Network.Current.StartSinglePlayer(new() { Schema = BattleSchema.Table });
            AddressableManager.ReleaseCompleteEvent += scene => released = scene;
            enter = AddressableManager.LoadZarnScene("TutorialScene");
        });
        world.Advance(0.5);
        Assert.True(enter!.IsCompletedSuccessfully);
        Assert.Equal("MainScene", released);
        Assert.Equal("TutorialScene", world.Scenes.Active.Name);
    }

    [Fact]
    public void Peers_that_never_answer_do_not_hold_the_player()
    {
        Task? enter = null;
        world.Scenes.Define(new("TutorialScene", () => [], _ => new TaskCompletionSource().Task));
        world.Run(() =>
        {
            Network.Current.StartSinglePlayer(new() { Schema = BattleSchema.Table });
            enter = AddressableManager.LoadZarnScene("TutorialScene");
        });
        world.Advance(0.5);
        Assert.False(enter!.IsCompleted);
        Go("MainScene");
        world.Advance(0.5);
        Assert.True(enter.IsCanceled);
    }

    [Theory]
    [InlineData(false, "LoadingScene MainScene")]
    [InlineData(true, "")]
    public void The_menu_opens_when_the_start_up_has_ended(bool isHeadless, string expected)
    {
        using var other = new World(new() { IsHeadless = isHeadless });
        var seen = new List<string>();
        other.Scenes.Define("LoadingScene", () => []);
        other.Scenes.Define("MainScene", () => []);
        other.Scenes.Loaded += scene => seen.Add(scene.Name);
        var start = new TaskCompletionSource();
        other.Spawn(new SceneObject("Content") { new AddressableManager() });
        other.Run(() =>
        {
            ThirdPartyServiceManager.ServiceCheckingTask = start.Task;
            ThirdPartyServiceManager.InstanceAwake = true;
        });
        other.Advance(0.5);
        Assert.Empty(seen);
        other.Run(() => TutorialManager.OnTutorialChecked(false));
        other.Run(start.SetResult);
        other.Advance(0.5);
        Assert.Equal(expected, string.Join(" ", seen));
    }
}
