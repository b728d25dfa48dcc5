/*
 * Places the chosen weapon on a tripod, points the camera at it and passes trigger, zoom and
 * reload on to it. WeaponManager picks a template and calls Initialize, which leads through
 * OnWeaponManagerLoaded to SetActiveWeaponVars; later switches go through OnWeaponChange, which
 * hands the old weapon's pose to the new one. Until SetActiveWeaponVars has run, CurrentWeapon is
 * null, and apart from ReleaseTrig the requests rely on it being set. CanUseWeapon gates firing,
 * reloading and zooming, while WantsZoom keeps the wish that FollowZoom carries out.
 */
using CameraSystem;
using Engine.Graphics;
using Engine.Interface;
using static WeaponSystem.IWeapon;

namespace WeaponSystem;

/// <summary>
/// The player behind the weapon: puts it on its tripod, turns it by finger or mouse and passes on what he asks of it.
/// </summary>
public sealed partial class PlayerController : AutoSingleton<PlayerController>
{
    public enum ControlMode { MobilePan, MobileJoystick, Mouse }
    public enum TimeMode { Scaled, Unscaled }
    public enum TimeSpeed { Normal, SlowMotion }

    /// <summary>
    /// Kept in a slot of the current world rather than in a static field, so the setting belongs to
    /// that world.
    /// </summary>
    sealed class State { public TimeSpeed TimeFlow; }

    /// <summary>Whether the game as a whole runs slowly, apart from the ride on a bullet.</summary>
    public static TimeSpeed TimeFlow
    {
        get => World.Current.Slot<State>().TimeFlow;
        set => World.Current.Slot<State>().TimeFlow = value;
    }

    public Template defaultTripod = null!, cameraRotationDampener = null!;
    public SceneObject gimball = null!;
    public Canvas? canvasToAvoid;

    SceneObject? tripod, _weaponSpot, _activeWeaponInstance, _weaponTransform;
    VirtualCamera? _mainVcam;
    SceneObject _playerCameraTransform = null!;
    /// <summary>
    /// The pose for the next weapon: zero and identity for the first, afterwards that of the weapon
    /// just replaced.
    /// </summary>
    Vector3 _lastPosition;
    Quaternion _lastRotation = Quaternion.Identity;
    bool _canUseWeapon = true;
    ControlMode _controlMode;

    public IWeapon CurrentWeapon { get; private set; } = null!;
    public Weapon CurrentWeaponComponent { get; private set; } = null!;
    public SceneObject? ActiveWeaponTransform => _activeWeaponInstance.OrNone();
    public bool IsTriggerBeingPulled { get; private set; }
    public TimeMode UpdateMode { get; set; }

    /// <summary>Whether he wants to look closer. The weapon follows as soon as it can.</summary>
    public bool WantsZoom { get; private set; }

    /// <summary>While it is false, the weapon neither turns nor fires.</summary>
    public bool CanUseWeapon
    {
        get => _canUseWeapon;
        // The trigger is released whichever value is set, so a shot held through a pause needs a
        // new pull.
        set
        {
            _canUseWeapon = value;
            ReleaseTrig();
        }
    }

    public ControlMode CurrentControlMode
    {
        get => _controlMode;
        set
        {
            _controlMode = value;
            UpdateSettings();
        }
    }

    public void Initialize()
    {
        _screenSize = Screen.Current.Size;
        // In pixels and cut to a whole number: 0.72 of a width of 1920 is 1382. PanControls takes
        // no turn from a finger beyond it.
        maxXdragPos = (int)(screenDragablePercentage * _screenSize.X);
        canvasToAvoid = WeaponButtons.Instance.ScreenDragCanvasToAvoid;
        _mainVcam = CameraManager.Instance.ActiveVirtualCamera;
        _playerCameraTransform = CameraManager.Instance.MainCamera!.Self;
        if (WeaponManager.Instance.CurrentWeaponPrefab is { } template) OnWeaponManagerLoaded(template);
    }

    // ---- Placing ----

    public void OnWeaponManagerLoaded(Template template)
    {
        UpdateSettings();
        SpawnTripod();
        Place(template);
        _activeWeaponInstance!.LocalAngles = tripod!.LocalAngles + new Vector3(_starterXeuler, 0, 0);
        CalculateAngleLimits();
        SetActiveWeaponVars();
    }

    public void SpawnTripod()
    {
        tripod.OrNone()?.Destroy();
        tripod = defaultTripod.InstantiateIn(gimball);
        // The first child is where the weapon sits, so a tripod template must have one.
        _weaponSpot = tripod.Children[0];
    }

    void Place(Template template)
    {
        _activeWeaponInstance = template.InstantiateIn(_weaponSpot);
        (_activeWeaponInstance.LocalPosition, _activeWeaponInstance.LocalRotation) = (_lastPosition, _lastRotation);
    }

    public void SetActiveWeaponVars()
    {
        _weaponTransform = _activeWeaponInstance!;
        // Both properties hold the same object, one as the interface and one as the component. The
        // template's root has to carry a Weapon.
        CurrentWeapon = CurrentWeaponComponent = _weaponTransform.Require<Weapon>();
        // Set before Initialize, so that code run from there already finds the new weapon in the
        // manager.
        WeaponManager.Instance.CurrentWeapon = CurrentWeaponComponent;
        CurrentWeaponComponent.Initialize();
        SetFollowPoint();
        zoomMultiplier = CurrentWeaponComponent.ZoomMultiplier;
        // A zoom button still held with the mouse carries the zoom over to the new weapon; in the
        // other modes the wish ends with the old one.
        WantsZoom = _controlMode == ControlMode.Mouse && Input.Current.IsHeld(MouseButton.Secondary);
    }

    public void SetLookPointsBack() => SetFollowPoint();

    public void SetFollowPoint()
    {
        var muzzle = GetMuzzlePosition(out var rotation);
        // The point sits 0.1 above the muzzle in the muzzle's own rotation and hangs on the
        // weapon, so the camera's aim moves along with it.
        var point = cameraRotationDampener.Instantiate();
        (point.Position, point.Rotation) = (muzzle + Vector3.Transform(new(0, 0.1f, 0), rotation), rotation);
        point.SetParent(_weaponTransform);
        if (_mainVcam.OrNone() is { } view) (view.Follow, view.LookAt) = (_weaponTransform, point);
    }

    public Vector3 GetMuzzlePosition(out Quaternion rotation)
    {
        var pivot = CurrentWeaponComponent.cameraRotationDampenerPivot.OrNone();
        rotation = pivot?.Rotation ?? _weaponTransform!.Rotation;
        // Without a pivot the whole sum applies: a point one forward vector ahead of the weapon.
        return pivot?.Position ?? _weaponTransform!.Position + _weaponTransform.Forward;
    }

    public void OnWeaponChange()
    {
        if (WeaponManager.Instance.CurrentWeaponPrefab is not { } template) return; // the one in hand stays
        // The pose must be read before SpawnTripod, which destroys the tripod that the old weapon
        // sits on.
        if (_activeWeaponInstance.Exists())
            (_lastRotation, _lastPosition) = (_activeWeaponInstance.LocalRotation, _activeWeaponInstance.LocalPosition);
        SpawnTripod();
        Place(template);
        SetActiveWeaponVars();
    }

    public void HideWeapon() => _activeWeaponInstance!.Active = false;
    public void ShowWeapon() => _activeWeaponInstance!.Active = true;

    // ---- What he asks ----

    public void PullTrig()
    {
        IsTriggerBeingPulled = true;
        if (CanUseWeapon) CurrentWeapon.PullTrigger();
    }

    /// <summary>
    /// Works without CanUseWeapon, or fire could not be stopped once the weapon is barred. The null
    /// check covers a CanUseWeapon set before any weapon exists.
    /// </summary>
    public void ReleaseTrig()
    {
        IsTriggerBeingPulled = false;
        CurrentWeapon?.ReleaseTrigger();
    }

    public void ToggleZoom()
    {
        if (!CanUseWeapon) return;
        WantsZoom = !WantsZoom;
        FollowZoom();
    }

    /// <summary>
    /// Toggles only when wish and state differ. OnUpdate calls it each frame, so a wish that could
    /// not be met is tried again.
    /// </summary>
    void FollowZoom()
    {
        if (CanUseWeapon && _weaponTransform.Exists() && WantsZoom != Weapon.IsZoomedIn) CurrentWeapon.ToggleZoom();
    }

    public void Reload()
    {
        if (CanUseWeapon) CurrentWeapon.Reload(ReloadType.Self);
    }

    public void SwitchShootMode() => CurrentWeapon.SwitchShootMode();

    public void SwapToQueuedWeapon()
    {
        WeaponManager.Instance.NextWeapon();
        OnWeaponChange();
        if (_mainVcam.OrNone() is { } view) view.Follow = _weaponTransform;
    }
}
