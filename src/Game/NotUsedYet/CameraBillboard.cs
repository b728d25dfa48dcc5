namespace CameraSystem;

/// <summary>Turns a label or a bar towards the camera.</summary>
public sealed class CameraBillboard : Scenelet
{
    /// <summary>
    /// All stand in parallel, leaning back by 45 degrees, rather than each looking at the camera itself.
    /// </summary>
    public bool useStraightAngles;

    SceneObject? cameraTransform;
    float _rotationMultiplier;

    protected override void OnStart()
    {
        _rotationMultiplier = Math.Abs(CameraManager.Instance.CameraSetupRotation - 180) < 0.1f ? 1 : -1;
        cameraTransform = CameraManager.Instance.MainCamera?.Self;
    }

    protected override void OnLateUpdate()
    {
        if (useStraightAngles) Self.Rotation = Angles.Rotation(-45, _rotationMultiplier < 0 ? 180 : 0, 0);
        else if (cameraTransform.Exists()) Self.LookAt(cameraTransform.Position);
    }
}
