namespace GameCore.Multiplayer;

public enum GameMode { Clash, CaptureArea }

/// <summary>The mode of the current match.</summary>
public static class GameModeManager
{
    sealed class State
    {
        public GameMode Mode;
    }

    public static GameMode CurrentGameMode
    {
        get => World.Current.Slot<State>().Mode;
        set => World.Current.Slot<State>().Mode = value;
    }
}

/// <summary>Sets up the battle scene of the capture-area mode.</summary>
public sealed class CaptureAreaSceneSetupManager : SingletonBase<CaptureAreaSceneSetupManager>
{
    /// <summary>The one map that the mode is played on, whatever map a match names.</summary>
    public int? _staticMapId;
}
