/*
 * Switches between the normal and the closer view. ToggleZoom asks HindersZoom and then calls
 * ZoomIn or ZoomOut, which derived weapons override. With iron sights the zoom is a swap to
 * another camera; otherwise the main camera's field of view narrows. Both ways also set the rig's
 * look direction and tell the WeaponManager. IsZoomedIn belongs to the world, not to one weapon.
 */
using CameraSystem;
using Engine.Graphics;

namespace WeaponSystem;

/// <summary>Looking closer: through the main view, or along the iron sights.</summary>
public abstract partial class Weapon
{
    public bool usesIronSightsInZoom;

    /// <summary>How many times closer the zoomed view shows things.</summary>
    public float magnification = 1.5f;
    public SceneObject? ironSight;
    public VirtualCamera? ironSightCamera;

    /// <summary>Keeps it from zooming in.</summary>
    public bool LockZoom { get; set; }

    public float ZoomMultiplier { get; protected set; } = 1;
    public float ActiveZoomMultiplier => ZoomMultiplier;
    /// <summary>
    /// A field of view of 55 at magnification 1.5 and multiplier 1 gives about 36.7 degrees.
    /// </summary>
    protected float ZoomedView => FOV / magnification / ZoomMultiplier;

    CameraNoise? IronsightShake => ironSightCamera.OrNone()?.Get<CameraNoise>();

    /// <summary>While it is so, the view stays as it is.</summary>
    protected virtual bool HindersZoom => IsReloading;

    public bool ToggleZoom()
    {
        if (HindersZoom) return IsZoomedIn;
        if (IsZoomedIn)
        {
            ZoomOut();
            return false;
        }
        ZoomIn();
        // Asked again because ZoomIn may refuse, for instance under LockZoom; only a zoom that
        // took place is counted.
        if (IsZoomedIn) Count("LevelZoomOpenedCount");
        return IsZoomedIn;
    }

    public virtual void ZoomIn()
    {
        if (LockZoom) return;
        IsZoomedIn = true;
        var rig = CameraManager.Instance;
        if (usesIronSightsInZoom && ironSightCamera.Exists())
        {
            ironSightCamera.FieldOfView = ZoomedView;
            rig.SwapCamera(ironSightCamera);
            if (ironSight.Exists()) LookTowards(ironSight);
        }
        else if (rig.MainVirtualCamera is { } view)
        {
            view.FieldOfView = ZoomedView;
            rig.CurrentLookDirection = view.Self.Forward;
        }
        WeaponManager.Instance.RaiseZoomEnter();
    }

    public virtual void ZoomOut()
    {
        IsZoomedIn = false;
        // The iron sights narrowed their own camera, so going back to the main one is enough and
        // its field of view needs no reset.
        if (usesIronSightsInZoom) ShowMainView();
        else if (CameraManager.Instance.MainVirtualCamera is { } view)
        {
            view.FieldOfView = FOV;
            CameraManager.Instance.CurrentLookDirection = view.Self.Forward;
        }
        WeaponManager.Instance.RaiseZoomExit();
    }

    public void ChangeZoom(bool zoom)
    {
        if (zoom && !IsZoomedIn) ZoomIn();
        else if (IsZoomedIn) ZoomOut();
    }

    public void GetSettings() => ZoomMultiplier = 1;

    protected static void ShowMainView()
    {
        // Without a rig or a main camera the view stays as it is.
        if (CameraManager.Instance is not { MainVirtualCamera: { } view } rig) return;
        rig.SwapCamera(view);
        rig.CurrentLookDirection = view.Self.Forward;
    }

    static void LookTowards(SceneObject target)
    {
        if (CameraManager.Instance is not { ActiveVirtualCamera: { } view } rig) return;
        var way = target.Position - view.Self.Position;
        // Too short a way has no direction, and normalizing it would divide by zero or nearly so;
        // the look direction becomes the zero vector instead.
        rig.CurrentLookDirection = way.Length() < 1e-5f ? default : Vector3.Normalize(way);
    }
}
