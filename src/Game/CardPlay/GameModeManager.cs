namespace GameCore.Multiplayer;

/// <summary>The mode of the current match, and how large units are in it.</summary>
public static class GameModeManager
{
    public sealed record UnitScale(GameMode GameMode, float ScaleMultiplier = 1);

    sealed class State
    {
        public GameMode Mode;
    }

    public static readonly IReadOnlyList<UnitScale> UnitScales =
        [new(GameMode.Clash), new(GameMode.CaptureArea, 0.75f)];

    public static GameMode CurrentGameMode
    {
        get => World.Current.Slot<State>().Mode;
        set => World.Current.Slot<State>().Mode = value;
    }

    public static void ChangeGameMode(GameMode mode) => CurrentGameMode = mode;

    public static float? CurrentUnitScale
    {
        get
        {
            var mode = CurrentGameMode;
            foreach (var scale in UnitScales)
                if (scale.GameMode == mode) return scale.ScaleMultiplier;
            return null;
        }
    }

    /// <summary>Makes an object as large as the mode wants it.</summary>
    public static void Scale(SceneObject target)
    {
        if (CurrentUnitScale is { } scale and not 1) target.LocalScale *= scale;
    }
}

/// <summary>Makes its object as large as the mode wants it.</summary>
public sealed class GameModeBasedUnitScaler : Scenelet
{
    protected override void OnStart() => SetScale();

    public void SetScale() => GameModeManager.Scale(Self);
}
