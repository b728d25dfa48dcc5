using _Utilities;

/// <summary>The banner that two units get when they go well together.</summary>
public enum ComboType { NoCombo, Mixed, Ranged, Melee }

public abstract class ComboFloatingTextController : SerializedFieldsSingleton<ComboFloatingTextController>
{
    public abstract void ShowComboText(ComboType comboType);
}

/// <summary>The camera that follows the player's units.</summary>
public abstract class CameraUnitFollowManager : SerializedFieldsSingleton<CameraUnitFollowManager>
{
    /// <summary>On the line between the two halves of the arena.</summary>
    public SceneObject? worldZeroTransform;
    public SceneObject? _followingUnit;

    public abstract void GoToDefaultPosition(bool fast);
}

/// <summary>Counts down over a unit that is still being deployed.</summary>
public abstract class TimerUI : Scenelet
{
    public float duration;
}
