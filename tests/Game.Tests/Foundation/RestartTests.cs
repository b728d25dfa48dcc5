using GameCore;
using GameCore.Audio;
using Models;

namespace Game.Tests.Foundation;

public class RestartTests : TestWorld
{
    [Theory]
    [InlineData(GameState.InitializeState, "MainScene")]
    [InlineData(GameState.LoginState, "SignIn")]
    [InlineData(GameState.LoadingState, "LoadingScene")]
    [InlineData(GameState.LevelLoseState, "MainScene")]
    [InlineData(GameState.LevelWinState, "GameScene")]
    [InlineData((GameState)(-1), "MainScene")]
    public void Each_state_has_its_scene(GameState state, string scene) =>
        Assert.Equal(scene, world.Run(() =>
        {
            _ = SceneLoaderManager.Instance;
            return GameStateAudioController.SceneNameGetterCallback!(state); // without it there is no music
        }));

    [Fact]
    public void A_restart_that_is_asked_for_twice_happens_once()
    {
        world.Settings.Define($"ScriptableObjects/Singletons/{nameof(GeneralSettings)}", static () => new GeneralSettings { mainSceneName = "MainScene" });
        var entered = 0;
        world.Scenes.Define("MainScene", static () => []);
        world.Scenes.Loaded += _ => entered++;
        world.Run(() =>
        {
            Network.Current.Defaults = new() { Schema = BattleSchema.Table };
            GameRestarter.Instance!.QueueRestart(RestartMode.Client);
            GameRestarter.Instance.QueueRestart(RestartMode.Server);
        });
        world.Advance(1);
        Assert.Equal((1, false), (entered, world.Run(static () => Network.Current.IsRunning)));
        world.Advance(1.5);
        Assert.True(world.Run(static () => Network.Current.IsClient));
        world.Run(static () => GameRestarter.Instance!.QueueRestart(RestartMode.Server));
        Assert.False(world.Run(static () => Network.Current.IsRunning));
        world.Advance(1);
        Assert.Equal(2, entered);
    }

    [Fact]
    public void A_frozen_game_goes_on_with_the_speed_that_it_had() => world.Run(() =>
    {
        world.Time.Scale = 0.5;
        LoadingPopupManager.FreezeTime();
        Assert.Equal(0, world.Time.Scale);
        LoadingPopupManager.CloseLoadingPopUp();
        Assert.Equal(0.5, world.Time.Scale);
    });
}
