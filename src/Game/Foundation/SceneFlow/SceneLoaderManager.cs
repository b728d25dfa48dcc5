/*
 * Holds only an enum of scene names; unnumbered members count up from MainScene at 0.
 */
namespace GameCore;

/// <summary>The scenes of the game.</summary>
public static class SceneLoaderManager
{
    public enum SceneNames
    {
        MainScene, LoadingScene, SplashScreen, GameScene, TutorialScene, MatchMakingScene, SignIn, GameUpdateScene,
        WalletScene, WalletConnectActions,
    }
}
