using Engine.Physics;

namespace GameCore.Tutorial;

/// <summary>
/// Holds the match, or lets it go on. A lesson that holds it may leave the player only a part of the field to play on.
/// </summary>
public sealed record PauseGame(bool Pause) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        Set(Pause);
        if (!Pause) PlayableGrid?.Destroy();
        PlayableGrid = null;
        yield break;
    }

    sealed class State
    {
        public SceneObject? Grid;
        public bool IsPaused;
    }

    /// <summary>Units stand still, and the player has time to think. Cards can be played.</summary>
    public static void Set(bool pause)
    {
        var state = World.Current.Slot<State>();
        if (state.IsPaused == pause) return;
        state.IsPaused = pause;
        World.Current.Time.Scale = pause ? 0 : 1;
        if (pause) TutorialManager.OnTutorialPause();
        else TutorialManager.OnTutorialContinue();
    }

    /// <summary>That part, as large as its box; none where the whole field is open.</summary>
    public static SceneObject? PlayableGrid
    {
        get => World.Current.Slot<State>().Grid.OrNone();
        set => World.Current.Slot<State>().Grid = value;
    }

    /// <summary>Whether the running lesson lets a card land there.</summary>
    public static bool IsPlayable(Vector3 point)
    {
        if (!TutorialManager.IsTutorialActive || PlayableGrid?.Get<BoxCollider>() is not { } box) return true;
        var way = Vector3.Abs(box.Self.ToLocal(point) - box.Center) * 2;
        return way.X <= box.Size.X && way.Z <= box.Size.Z;
    }
}
