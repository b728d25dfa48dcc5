using Engine.Graphics;

namespace GameCore;

/// <summary>Keeps an object facing a camera.</summary>
public sealed class LookAtCamera : Scenelet
{
    public Camera? _camera;

    /// <summary>Degrees that it is turned on, about its own axes.</summary>
    public Vector3 angleOffset;

    protected override void OnUpdate()
    {
        if (!_camera.Exists()) return;
        Self.LookAt(_camera.Self.Position);
        Self.Turn(angleOffset);
    }
}

/// <summary>Spins an object about the axis that it looks along, in steps of the simulation.</summary>
public sealed class RotateAroundTransform : Scenelet
{
    /// <summary>Degrees per second.</summary>
    public float rotationSpeed;

    protected override void OnFixedStep() => Self.Turn(new(0, 0, rotationSpeed * Clock.FixedStep));
}
