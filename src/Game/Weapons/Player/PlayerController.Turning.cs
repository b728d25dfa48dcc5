/*
 * Turns the weapon once per frame within set angles. OnUpdate reads the mouse buttons, brings the
 * zoom into line and calls TurnWeapon, which takes the weapon's present angles, lets the control
 * mode's method add to them, refuses what lies beyond the limits and smooths the rest. These
 * methods share _rotXAxis (pitch) and _rotYAxis (yaw), in degrees. CalculateAngleLimits must run
 * before the first turn, after UpdateSettings and once the tripod's spot exists; until then the
 * limits are all zero and Within accepts no angle.
 */
using Engine.Interface;

namespace WeaponSystem;

/// <summary>How fingers, sticks and the mouse turn the weapon, and how far.</summary>
public sealed partial class PlayerController
{
    /// <summary>
    /// A zoom of 2 leaves the sensitivity as it is; 2.5 divides it by 1.25.
    /// </summary>
    const int ZoomSensitivityDivider = 2;

    /// <summary>The mouse's way is a way of the hand: it must depend neither on how many frames it took nor on how fast time runs.</summary>
    const float MouseFrame = 1 / 60f, PixelsPerMouseUnit = 20;

    static readonly Vector2 AccelerationMinMax = new(0.3f, 1.3f);

    /// <summary>The share of the screen, from the left, where a drag turns the weapon.</summary>
    public float screenDragablePercentage = 0.72f;

    public float sensitivity;
    /// <summary>
    /// Full widths in degrees, X for yaw and Y for pitch; half goes to each side of the rest angle.
    /// </summary>
    public Vector2 turningAngleLimits;
    public float zoomMultiplier;
    float _starterXeuler, _angleLimitXoffset;
    bool _lockCursor, _cursorLocked = true, _pressedField, cantDrag;

    Vector2 _screenSize;
    int maxXdragPos;
    float _rotYAxis, _rotXAxis, lastRotX, lastRotY;
    float _rotationYaxisMin, _rotationYaxisMax, _rotationXaxisMin, _rotationXaxisMax;
    Quaternion oldWeaponRot = Quaternion.Identity;

    /// <summary>
    /// Replaces limits given through SetAngleLimits with 180 by 90, but the ranges in use change
    /// only with the next CalculateAngleLimits.
    /// </summary>
    void UpdateSettings()
    {
        _angleLimitXoffset = _starterXeuler = 0;
        zoomMultiplier = 2.5f;
        turningAngleLimits = new(180, 90);
        sensitivity = Extensions.Remap(3.5f, 1, 7, 0.35f, 10) * 1.62f;
        _lockCursor = _controlMode == ControlMode.Mouse;
        if (_lockCursor) sensitivity *= 10;
        else Input.Current.IsPointerLocked = false;
    }

    public void SetAngleLimits(Vector2 limits)
    {
        turningAngleLimits = limits;
        CalculateAngleLimits();
    }

    /// <summary>
    /// With a rest angle of zero and limits of (180, 90), yaw runs from -90 to 90 and pitch from
    /// -45 to 45. The last accepted angles start from the camera's view, so a refused first step
    /// falls back to that.
    /// </summary>
    void CalculateAngleLimits()
    {
        if (_weaponSpot.OrNone() is not { } spot) return;
        var (rest, view) = (Angles.Of(spot.LocalRotation), Angles.Of(_playerCameraTransform.Rotation));
        var (pitch, half) = (rest.X + _starterXeuler + _angleLimitXoffset, turningAngleLimits / 2);
        (_rotationYaxisMin, _rotationYaxisMax) = (rest.Y - half.X, rest.Y + half.X);
        (_rotationXaxisMin, _rotationXaxisMax) = (pitch - half.Y, pitch + half.Y);
        (_rotXAxis, _rotYAxis) = (lastRotX, lastRotY) = (view.X, view.Y);
    }

    /// <summary>
    /// At a quarter of normal speed this gives 4. At a scale of zero it would be infinite, but
    /// OnUpdate does not turn the weapon then.
    /// </summary>
    public float GetSensitivityMultiplier() => 1 / (float)World.Time.Scale;

    protected override void OnUpdate()
    {
        if (_controlMode == ControlMode.Mouse) ReadMouseButtons();
        FollowZoom();
        if (CanUseWeapon && World.Time.Scale > 0 && _weaponTransform.Exists()) TurnWeapon(_weaponTransform);
    }

    void TurnWeapon(SceneObject weapon)
    {
        var angles = Angles.Of(weapon.LocalRotation);
        (_rotXAxis, _rotYAxis) = (angles.X, angles.Y);
        switch (_controlMode)
        {
            case ControlMode.MobilePan: PanControls(); break;
            case ControlMode.MobileJoystick: StickControls(); break;
            default: MouseControls(); break;
        }
        _rotXAxis = Within(_rotXAxis, _rotationXaxisMin, _rotationXaxisMax, lastRotX);
        _rotYAxis = Within(_rotYAxis, _rotationYaxisMin, _rotationYaxisMax, lastRotY);

        // The weapon follows the hand with half a step's lag.
        var wanted = Angles.Rotation(_rotXAxis, _rotYAxis, 0);
        // Identity stands for "nothing stored yet": the first turn then starts at the wanted angle
        // instead of halfway to it. The threshold takes in rotations of up to about 0.16 degrees.
        if (Math.Abs(Quaternion.Dot(oldWeaponRot, Quaternion.Identity)) > 0.999999f) oldWeaponRot = wanted;
        // Since the wanted rotation is built on the weapon's own, an input of 2 degrees turns it
        // by 1; the other half is not caught up later.
        oldWeaponRot = weapon.LocalRotation = Quaternion.Slerp(wanted, oldWeaponRot, 0.5f);
        CurrentWeapon.WeaponTurned(oldWeaponRot);
        (lastRotX, lastRotY) = (_rotXAxis, _rotYAxis);
    }

    /// <summary>An angle that would go too far stays where it was.</summary>
    static float Within(float angle, float min, float max, float last)
    {
        // 350 is compared as -10 and so passes limits of -45 and 45, yet 350 is what returns. An
        // angle exactly on a limit is refused.
        var turned = Angles.Wrap(angle);
        var signed = turned > 180 ? turned - 360 : turned;
        return signed > min && signed < max ? turned : last;
    }

    void PanControls()
    {
        var touches = Input.Current.Touches;
        if (touches.Count == 0) return;
        var touch = touches[0];
        // The leftmost finger turns the weapon, so a second one further right does not take over.
        foreach (var other in touches)
            if (other.Position.X < touch.Position.X) touch = other;
        var speed = Extensions.Remap(touch.Delta.Length() / World.Time.RealDelta, 0, 60000, AccelerationMinMax.X, AccelerationMinMax.Y);
        if (touch.Position.X > maxXdragPos)
        {
            cantDrag = true;
            return;
        }
        var isOverButtons = canvasToAvoid is not null && Extensions.IsPointerOverUIObject(canvasToAvoid, touch.Position);
        // A drag that began on free screen goes on even across the canvas; one that is blocked
        // comes free as soon as the finger leaves the canvas.
        if (touch.Phase == TouchPhase.Began) cantDrag = isOverButtons;
        else if (cantDrag) cantDrag = isOverButtons;
        if (cantDrag || touch.Phase != TouchPhase.Moved) return;

        var screen = Screen.Current;
        var way = touch.Delta * screen.Dpi / screen.Size;
        var strength = speed * ZoomedSensitivity * Clock.FixedStep * GetSensitivityMultiplier() * 12;
        _rotYAxis += strength * way.X * 1.6f;
        // The height cancels out the division above, so both directions are measured against the
        // screen's width.
        _rotXAxis -= strength * way.Y * screen.Size.Y / screen.Size.X;
    }

    float ZoomedSensitivity
    {
        get
        {
            if (!Weapon.IsZoomedIn) return sensitivity;
            var zoom = CurrentWeaponComponent.ZoomMultiplier is not 0 and var own ? own : zoomMultiplier;
            return sensitivity / (zoom / ZoomSensitivityDivider);
        }
    }

    void StickControls()
    {
        var rate = Extensions.Remap(1, 0.6f, 1, 50, 75) / (Weapon.IsZoomedIn ? zoomMultiplier : 1);
        var turn = rate * Clock.FixedStep * sensitivity / 2.4f;
        _rotYAxis += turn;
        _rotXAxis -= turn;
    }

    void MouseControls()
    {
        if (_lockCursor && !Input.Current.IsPointerLocked) return; // it is on its way to a button
        var way = Input.Current.MouseMotion / PixelsPerMouseUnit / Screen.Current.Zoom;
        // At a screen zoom of 1, twenty pixels turn the wanted angle by a twentieth of the
        // sensitivity, and by 0.3 of that when zoomed in.
        var strength = MouseFrame * sensitivity * 3 * (Weapon.IsZoomedIn ? 0.3f : 1);
        _rotYAxis += strength * way.X;
        _rotXAxis -= strength * way.Y;
    }

    void ReadMouseButtons()
    {
        var input = Input.Current;
        // Presses count only while the pointer is locked, so the click that captures it does not
        // fire. Releases count regardless, or the trigger could stay pulled after the pointer is
        // set free.
        if (input.IsPointerLocked)
        {
            if (input.WentDown(MouseButton.Primary)) PullTrig();
            if (input.WentDown(MouseButton.Secondary)) WantsZoom = true;
        }
        if (input.WentUp(MouseButton.Primary) && IsTriggerBeingPulled) ReleaseTrig();
        if (input.WentUp(MouseButton.Secondary)) WantsZoom = false;
        foreach (var key in input.Keys)
            switch (key.Key)
            {
                case KeyCode.R: Reload(); break;
                case KeyCode.E: SwitchShootMode(); break;
                case KeyCode.Q: SwapToQueuedWeapon(); break;
            }
        if (!_lockCursor) return;
        if (input.WentDown(MouseButton.Primary)) _pressedField = Canvases.Current.Hit(input.Pointer) is null;
        if (input.ReleasedKeys.Contains(KeyCode.Escape)) _cursorLocked = false;
        else if (input.WentUp(MouseButton.Primary) && _pressedField) _cursorLocked = true; // a click on a button belongs to that
        input.IsPointerLocked = _cursorLocked;
    }

    /// <summary>
    /// Freeing works at once; locking waits for the next ReadMouseButtons in mouse mode.
    /// </summary>
    public void SetCursorLock(bool value)
    {
        _cursorLocked = value;
        if (!value) Input.Current.IsPointerLocked = false;
    }

    /// <summary>
    /// _cursorLocked is left alone, so mouse mode can capture the pointer again after enabling.
    /// </summary>
    protected override void OnDisabled() => Input.Current.IsPointerLocked = false;
}
