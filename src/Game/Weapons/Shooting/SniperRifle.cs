/*
 * Fires one round per pull and then locks the rifle while the bolt works. PullTrigger calls
 * ShootBullet, sets the lock flags and lets timers clear them; an empty magazine also schedules an
 * automatic reload. IsReloading is true for the bolt as well as for a real reload, and
 * _isUsingChamberCycle tells the two apart for HindersZoom. If the bullet takes the camera,
 * _inBulletCamera blocks trigger and zoom until one of the bullet's callbacks clears it.
 */
using CameraSystem;
using Engine.Sound;
using Vibration;
using static WeaponSystem.IWeapon;

namespace WeaponSystem;

/// <summary>One shot, then the bolt. It is aimed through a scope, which has a camera and a picture of its own.</summary>
public partial class SniperRifle : Weapon
{
    const float SecondsUntilZoom = 0.4f, SecondsUntilChamberSound = 1;

    /// <summary>Seconds that the bolt takes.</summary>
    public float chamberSpeed = 3;
    public int fireAnimationCount = 1;
    public Animator animator = null!;
    public SceneObject weaponPivot = null!;
    public AudioClip? sniperTailSound, chamberSound;

    bool _isOnShootCooldown, _isOnZoomCoolDown, _inBulletCamera, _isUsingChamberCycle;

    /// <summary>Whether the bolt is on its way.</summary>
    public bool IsUsingChamberCycle => _isUsingChamberCycle;

    /// <summary>Whether the view rides on its bullet.</summary>
    public bool IsInBulletCamera => _inBulletCamera;

    public override void Initialize(Action? initializedCallback = null)
    {
        weaponPivot ??= animator.Self.Parent!;
        _vCam = CameraManager.Instance.MainVirtualCamera!;
        base.Initialize(initializedCallback);
    }

    public override void PullTrigger()
    {
        if (TriggerPulled || IsReloading || _isOnShootCooldown || _inBulletCamera) return;
        base.PullTrigger();
        if (!ShootBullet()) return; // an empty rifle has no bolt to work
        // Set only after the shot, because ShootBullet refuses while IsReloading is true. Zoom is
        // barred for 0.4 seconds, the trigger for all of chamberSpeed.
        _isOnShootCooldown = _isOnZoomCoolDown = _isUsingChamberCycle = IsReloading = true;
        RealDelay(chamberSpeed, EndShootCooldown);
        RealDelay(SecondsUntilZoom, () => _isOnZoomCoolDown = false);
        ReleaseTrigger();
    }

    void EndShootCooldown() => _isUsingChamberCycle = _isOnShootCooldown = IsReloading = false;

    protected override bool ShootBullet()
    {
        if (Magazine.HasAmmo && !IsReloading)
        {
            // A lone animation has the plain trigger "fire"; with more, a number from 0 up is
            // added, as in "fire0".
            animator.SetTrigger(fireAnimationCount == 1 ? "fire" : $"fire{World.ShowRandom.Range(0, fireAnimationCount)}");
            PlayRecoilAnimation();
            Delay(SecondsUntilChamberSound, () => audioSourceOne.PlayOnce(chamberSound));
        }
        var hasShot = base.ShootBullet();
        // Reload does nothing while IsReloading is true, so it has to wait for EndShootCooldown:
        // with a bolt of 3 seconds, it comes at 3.1.
        if (!Magazine.HasAmmo && !IsReloading) RealDelay(chamberSpeed + 0.1f, DoDelayedReload);
        if (hasShot && CurrentBullet.OrNone()?.Get<FiftyCaliberSniper>() is { } bullet)
        {
            bullet.zoomCallback = EndRide;
            bullet.destroyCallback = () => _inBulletCamera = false;
            // The assignment is meant: it keeps whether the view rides along, and if so leaves the
            // scope.
            if (_inBulletCamera = bullet.IsBulletCameraActive) ZoomOut();
        }
        return hasShot;
    }

    void EndRide()
    {
        // Cleared first, since both HindersZoom and ZoomIn refuse while it is set.
        _inBulletCamera = false;
        if (_pc.WantsZoom && !HindersZoom) ZoomIn();
    }

    /// <summary>Who takes another weapon meanwhile doesn't ride to the end.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        CurrentBullet.OrNone()?.Get<FiftyCaliberSniper>()?.GoOnAlone();
    }

    protected virtual void DoDelayedReload() => Reload(ReloadType.Automatic);

    protected override void PlaySoundFx()
    {
        base.PlaySoundFx();
        audioSourceTwo.PlayOnce(sniperTailSound);
    }

    public override void PlayHaptic() => VibrationManager.TriggerHaptic(VibrationType.Medium);

    protected virtual void PlayRecoilAnimation() => weaponPivot.PunchPosition(new(0, 0, -0.3f), 1, vibrato: 1);

    protected override void PlayReloadAnimation(ReloadType type)
    {
        WeaponAnimator = animator;
        base.PlayReloadAnimation(type);
        MoveAtReload(animator);
    }
}

/// <summary>The long wooden rifle.</summary>
public sealed class MosinNagantSniper : SniperRifle
{
    public Animator? recoilAnimator;

    protected override void PlayRecoilAnimation()
    {
        base.PlayRecoilAnimation();
        if (!IsZoomedIn) recoilAnimator.OrNone()?.SetTrigger("shoot");
    }
}
