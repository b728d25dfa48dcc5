using Engine.Physics;

namespace GameCore.Tutorial;

/// <summary>A lesson that holds the match may leave the player only a part of the field to play on.</summary>
public static class PauseGame
{
    sealed class State
    {
        public SceneObject? Grid;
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
