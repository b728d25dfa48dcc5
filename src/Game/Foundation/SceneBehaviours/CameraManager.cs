using Engine.Graphics;

namespace CameraSystem;

/// <summary>The camera of a battlefield: fits it to the screen and decides which virtual camera is live.</summary>
public sealed class CameraManager : AutoSingleton<CameraManager>
{
    static readonly Vector3 tabletTrack = new(-1, 25, -15);

    public Camera? mainCamera;
    public VirtualCamera? mainVirtualCamera;

    // Given to every virtual camera that goes live.
    public float nearClippingOverride = 0.1f;
    public float farClippingOverride = 10000;

    /// <summary>The track that the main virtual camera moves along.</summary>
    public SceneObject? dollyTrackTransform;

    public List<FOVSelection> fovSelectionList = [];

    public Camera? MainCamera
    {
        get => field.OrNone() ?? (field = Camera.Main);
        private set;
    }

    public VirtualCamera? MainVirtualCamera
    {
        get => field.OrNone();
        set => ActiveMultiChannelPerlin = (field = value)?.Get<CameraNoise>();
    }

    public VirtualCamera? ActiveVirtualCamera
    {
        get => field.OrNone();
        set => ActiveMultiChannelPerlin = (field = value)?.Get<CameraNoise>();
    }

    /// <summary>What shakes the live virtual camera.</summary>
    public CameraNoise? ActiveMultiChannelPerlin { get; private set; }

    /// <summary>Where the live view looks, as those who change it say.</summary>
    public Vector3 CurrentLookDirection { get; set; }

    /// <summary>Where the rig looks, in degrees: the second player's is turned by 180.</summary>
    public float CameraSetupRotation => Self.Parent is { } rig ? Angles.Of(rig.Rotation).Y : 0;

    public void SetupCameraManager()
    {
        MainCamera = mainCamera;
        if (mainVirtualCamera.Exists())
        {
            MainVirtualCamera = ActiveVirtualCamera = mainVirtualCamera;
            OverrideClipping(mainVirtualCamera);
            SetVistrelFOV();
        }
        if (DeviceManager.Instance.IsTablet && dollyTrackTransform.Exists())
            dollyTrackTransform.LocalPosition = tabletTrack;
    }

    /// <summary>
    /// Takes the widest entry that is no wider than the screen, or the first for a screen narrower than all.
    /// </summary>
    public void SetVistrelFOV()
    {
        var screen = Screen.Current.Size;
        var ratio = screen.X / screen.Y;
        var fitting = fovSelectionList.Where(entry => entry.AspectRatio <= ratio).MaxBy(entry => entry.AspectRatio)
            ?? fovSelectionList.FirstOrDefault();
        if (fitting is not null) mainVirtualCamera!.FieldOfView = fitting.Fov;
    }

    /// <summary>Looks straight down on the battlefield.</summary>
    public void SetCameraForServer()
    {
        if (mainVirtualCamera.Exists()) mainVirtualCamera.Enabled = false;
        if (MainCamera is not { } camera) return;
        camera.Self.LocalPosition = new(0, 32, 0);
        camera.Self.LocalAngles = new(90, 0, 0);
    }

    public void SwapCamera(VirtualCamera newCamera)
    {
        if (ActiveVirtualCamera is { } old) old.Enabled = false;
        OverrideClipping(newCamera);
        newCamera.Enabled = true;
        ActiveVirtualCamera = newCamera;
    }

    void OverrideClipping(VirtualCamera camera) =>
        (camera.NearClip, camera.FarClip) = (nearClippingOverride, farClippingOverride);

    public void FollowObject(SceneObject? target)
    {
        if (MainVirtualCamera is { } camera) camera.Follow = target;
    }

    public void FreeVirtualCamera() => FollowObject(null);

    public void ChangeCameraBackground(ClearMode clearMode, Color colour)
    {
        if (MainCamera is { } camera) (camera.Clear, camera.Background) = (clearMode, colour);
    }
}

/// <summary>The vertical field of view, in degrees, for screens of a shape: width divided by height.</summary>
public sealed record FOVSelection(float AspectRatio, float Fov);
