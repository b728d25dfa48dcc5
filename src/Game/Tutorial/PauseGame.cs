using Engine.Physics;

namespace GameCore.Tutorial;

/// <summary>A lesson that holds the match may leave the player only a part of the field to play on.</summary>
public static class PauseGame
{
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
