using CameraSystem;

namespace Game.Presentation;

/// <summary>
/// Shows a unit well to a camera that looks down on it: it leans back a little, so that one sees its face, and its bar
/// stands upright on the screen whichever way the unit turns.
/// </summary>
public sealed class Poise : Scenelet
{
    Quaternion seen;

    public required SceneObject Figure { get; init; }
    public SceneObject? Bar { get; init; }

    /// <summary>Degrees away from the camera.</summary>
    public float Lean { get; init; }

    /// <summary>Where the bar is, with z away from the camera.</summary>
    public Vector3 BarPlace
    {
        get;
        set => (field, seen) = (value, default);
    }

    protected override void OnLateUpdate()
    {
        var turn = Self.Rotation;
        if (turn == seen) return;
        seen = turn;
        var view = Angles.Yaw(CameraManager.Instance.CameraSetupRotation); // where the camera comes to rest
        var back = Quaternion.Inverse(turn);
        if (Lean != 0)
            Figure.LocalRotation = back * view * Angles.Rotation(Lean, 0, 0) * Quaternion.Inverse(view) * turn;
        if (!Bar.Exists()) return;
        Bar.LocalPosition = Vector3.Transform(BarPlace, back * view);
        Bar.LocalRotation = back * view * Angles.Rotation(60, 0, 0);
    }
}
