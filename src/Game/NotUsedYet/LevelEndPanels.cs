using GameStateSystem;
using LevelSystem;
using Models;

namespace PanelSystem;

/// <summary>What one sees when a level is over, and the ways on from there.</summary>
public abstract class LevelEndRootPanel : BasicRootPanel
{
    public static void GoToMenu() => GoTo(MainScene.Name);

    /// <summary>The level that was played last.</summary>
    protected static string? Level => LevelStateManager.Instance.LevelInfo?.levelName;

    protected static void GoTo(string scene)
    {
        AddressableManager.LoadAddressableScene(scene);
        GameStateManager.Instance?.ChangeGameState(GameState.LoadingState);
    }
}

public sealed class LevelWinRootPanel : LevelEndRootPanel
{
    /// <summary>After the last level the menu comes.</summary>
    public static void NextLevel() =>
        GoTo(Level is { } level && LevelListManager.Instance.GetNextLevelsInfo(level) is { } next ? next.levelName : MainScene.Name);
}

public sealed class LevelLoseRootPanel : LevelEndRootPanel
{
    public static void ReplayLevel() => GoTo(Level ?? MainScene.Name);
}
