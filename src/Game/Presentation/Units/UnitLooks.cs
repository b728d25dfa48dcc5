using _Utilities;

/// <summary>The banner that two units get when they go well together.</summary>
public enum ComboType { NoCombo, Mixed, Ranged, Melee }

public abstract class ComboFloatingTextController : SerializedFieldsSingleton<ComboFloatingTextController>
{
    public abstract void ShowComboText(ComboType comboType);
}

/// <summary>Gives a unit the materials for the quality that the player has chosen.</summary>
public abstract class QualityController : Scenelet
{
    public abstract bool MaterialsLoaded { get; }
    public abstract void SetEnemyMaterial();
}

/// <summary>Turns the parts with which a unit aims.</summary>
public abstract class TargetedRotationModule : Scenelet
{
    /// <summary>At a speed in degrees a second, or the module's own when it is 0.</summary>
    public abstract void TurnTowardsWithSpeed(Vector3 point, float speed);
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

/// <summary>A bolt from one point to another.</summary>
public abstract class LightningPath : Scenelet
{
    public abstract void Strike(Vector3 from, Vector3 to, float seconds);
}
