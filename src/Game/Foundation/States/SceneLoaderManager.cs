using Models;

namespace GameCore;

/// <summary>The scenes of the game.</summary>
public static class SceneLoaderManager
{
    public enum SceneNames
    {
        MainScene, LoadingScene, SplashScreen, GameScene, TutorialScene, MatchMakingScene, SignIn, GameUpdateScene,
        WalletScene, WalletConnectActions,
    }

    /// <summary>The scene that a state of the game is played in.</summary>
    public static string SceneNameOf(GameState state) => (state switch
    {
        GameState.InitializeState => SceneNames.SplashScreen,
        GameState.SignupState or GameState.LoginState => SceneNames.SignIn,
        GameState.LoadingState => SceneNames.LoadingScene,
        GameState.MenuState => SceneNames.MainScene,
        _ => SceneNames.GameScene,
    }).ToString();
}
