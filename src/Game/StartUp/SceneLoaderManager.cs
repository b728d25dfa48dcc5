using Models;

namespace GameCore;

/// <summary>The scenes of the game, and loads of those that are part of the build. The content manager leads to all others.</summary>
public sealed class SceneLoaderManager : PersistentAutoSingleton<SceneLoaderManager>
{
    public enum SceneNames
    {
        MainScene, LoadingScene, SplashScreen, GameScene, TutorialScene, MatchMakingScene, SignIn, GameUpdateScene,
        WalletScene, WalletConnectActions,
    }

    public const string
        MAINSCENE_NAME = "MainScene", LOADINGSCENE_NAME = "LoadingScene", SPLASHSCREENSCENE_NAME = "SplashScreen",
        STARTSCENE_NAME = "MainScene", DOWNLOADSCENE_NAME = "LoadingScreen", SERVERSTARTSCENE_NAME = "AutoStartServer",
        GAMESCENE_NAME = "GameScene", TUTORIALSCENE_NAME = "TutorialScene", MATCHMAKINGSCENE_NAME = "MatchMakingScene",
        SIGNINSCENE_NAME = "SignIn", GAMEUPDATESCENE_NAME = "GameUpdateScene", WALLETSCENE_NAME = "WalletScene",
        WALLETCONNECTSCENE_NAME = "WalletConnectActions";

    public event Action? OnSceneLoadStart, OnSceneLoadComplete;

    public SceneLoad? sceneLoadHandle { get; private set; }
    public SceneLoad? additiveSceneLoadHandle { get; private set; }

    /// <summary>Where the loading scene leads.</summary>
    public string CachedSceneName { get; set; } = MAINSCENE_NAME;

    /// <summary>A load that is held back until <see cref="ActivateLastLoadedScene"/>.</summary>
    public SceneLoad? LoadedScene { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameStateAudioController.SceneNameGetterCallback = GetSceneNameForState;
    }

    /// <summary>The scene that shows a state of the game.</summary>
    public static string GetSceneNameForState(GameState state) => state switch
    {
        GameState.SignupState or GameState.LoginState => SIGNINSCENE_NAME,
        GameState.LoadingState => LOADINGSCENE_NAME,
        GameState.LevelState or GameState.LevelWinState => GAMESCENE_NAME,
        _ => MAINSCENE_NAME,
    };

    public SceneLoad LoadScene(string sceneName)
    {
        World.Logger.Info("scene loading...");
        if (sceneName == MAINSCENE_NAME) InventoryManager.Instance?.UpdateInventory();
        sceneLoadHandle = World.Scenes.Load(sceneName);
        OnSceneLoadStart?.Invoke();
        sceneLoadHandle.Completed += _ =>
        {
            World.Logger.Info("Successfully loaded scene.");
            OnSceneLoadComplete?.Invoke();
        };
        return sceneLoadHandle;
    }

    public SceneLoad LoadAdditiveSceneAsync(string sceneName)
    {
        additiveSceneLoadHandle = World.Scenes.Load(sceneName, additive: true);
        additiveSceneLoadHandle.Completed += _ => World.Logger.Info("Successfully loaded additive scene.");
        return additiveSceneLoadHandle;
    }

    public void ActivateLastLoadedScene()
    {
        World.Logger.Info("Activated Last Loaded Scene");
        if (LoadedScene is { } waiting) waiting.ActivateWhenReady = true;
    }

    public void KillRoutines() => StopAllRoutines();
}
