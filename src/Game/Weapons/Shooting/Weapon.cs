/*
 * Carries a weapon from setup to shot. Initialize must come first: it fills the magazine and
 * fetches the camera and player that shooting, recoil and zoom read. PullTrigger here only marks
 * the pull, with its sound and shake; a derived class decides when to call ShootBullet, which
 * spends a round, spawns and arms the bullet and then starts the recoil. ReleaseTrigger ends the
 * pull and takes recoil back. Zoom state and the ammo and reload events hang on the current world,
 * so its weapons share them.
 */
using CameraSystem;
using Engine.Graphics;
using TagSystem;
using Vibration;

namespace WeaponSystem;

/// <summary>
/// What all weapons share: a magazine, shots with all that they shake, and the way that a player handles them. Reloading
/// and zooming, recoil and looks are in files of their own beside this one.
/// </summary>
public abstract partial class Weapon : Scenelet, IWeapon
{
    public enum ShootingMode { Auto, Burst, Single }

    public string weaponName = "", weaponItemName = "";
    public Sprite? weaponIcon;
    public List<SceneObject> partsToHideInPreview = [];
    public Scope? Scope;

    /// <summary>The field of view without zoom.</summary>
    public int FOV = 55;

    public List<DamageType> damageTypes = [DamageType.Melee];
    public DamageSourceTypeTag? damageSourceType;
    public WeaponStatTemplate UsedWeaponStatTemplate = new();
    public NoiseProfile noiseProfile = NoiseProfile.Tremble;

    /// <summary>How much a shot shakes the camera.</summary>
    public float maxShakeGain = 0.5f;

    public Vector2 turningAngleLimits = new(120, 60);
    public List<ShootingMode> availableShootingModes = [ShootingMode.Single];
    public ShootingMode currentShootingMode;

    /// <summary>Where the eye is, and what it looks at, as the weapon sees it.</summary>
    public Vector3 followOffset, aimOffset;

    public SceneObject? cameraRotationDampenerPivot;
    public List<Template> availableAmmunition = [];
    public SceneObject bulletSpawnPoint = null!;

    public WeaponInventory Magazine { get; protected set; } = null!;
    public Template? CurrentAmmunition { get; protected set; }
    /// <summary>
    /// The last bullet spawned, or null if the pool gave none. SniperRifle reads it right after the
    /// shot to follow the bullet.
    /// </summary>
    public SceneObject? CurrentBullet { get; private set; }
    public bool TriggerPulled { get; protected set; }
    public int ShotsFired { get; protected set; }
    protected Camera? MainCamera { get; private set; }
    protected PlayerController _pc = null!;
    Vector2 _effectiveSpread;
    bool IsAppClosing;

    public Sprite? WeaponIcon => weaponIcon;
    public List<SceneObject> PartsToHideInPreview => partsToHideInPreview;
    public bool ArmoryListingMode { get; set; }
    public List<DamageType> DamageTypes => damageTypes;
    public WeaponInventory MagazineInventory => Magazine;

    public virtual Vector2 TurningAngleLimits
    {
        get => turningAngleLimits;
        set => turningAngleLimits = value;
    }

    public float Damage => UsedWeaponStatTemplate.Damage;
    public float RecoilForce => Recoil;
    public float Recoil => UsedWeaponStatTemplate.Recoil;
    public int FireRate => UsedWeaponStatTemplate.FireRate;
    public int MagazineSize => UsedWeaponStatTemplate.MagazineSize;
    /// <summary>
    /// Rounds a minute become rounds a second: 50 damage at 600 a minute is 500. Reloads are not
    /// counted in.
    /// </summary>
    public float DPS => Damage * FireRate / 60;

    /// <summary>Seconds from one shot to the next.</summary>
    public static float RPMtoRate(float rpm) => 1 / (rpm / 60);

    // ---- What all weapons of a world share ----

    public delegate void WeaponReloadHandler(bool currentlyReloading);

    /// <summary>
    /// Kept in a slot of the world instead of static fields, so that another world starts with its
    /// own zoom state and listeners.
    /// </summary>
    sealed class State
    {
        public bool IsZoomedIn;
        public Action? AmmoCountChanged;
        public WeaponReloadHandler? WeaponReloading;
    }

    static State Shared => World.Current.Slot<State>();

    public static bool IsZoomedIn
    {
        get => Shared.IsZoomedIn;
        protected set => Shared.IsZoomedIn = value;
    }

    public static event Action AmmoCountChanged
    {
        add => Shared.AmmoCountChanged += value;
        remove => Shared.AmmoCountChanged -= value;
    }

    public static event WeaponReloadHandler WeaponReloading
    {
        add => Shared.WeaponReloading += value;
        remove => Shared.WeaponReloading -= value;
    }

    protected static void RaiseAmmoCountChanged() => Shared.AmmoCountChanged?.Invoke();

    // ---- Life ----

    public virtual void Initialize(Action? initializedCallback = null)
    {
        // The list needs at least one mode, or this throws. Ammunition may be missing: shots then
        // spend rounds but spawn no bullet.
        currentShootingMode = availableShootingModes[0];
        CurrentAmmunition = availableAmmunition.FirstOrDefault();
        var rig = CameraManager.Instance;
        MainCamera = rig.MainCamera;
        Magazine = new(MagazineSize);
        RaiseAmmoCountChanged();
        // Recoil and spread are copied here, while Damage and FireRate are read from the template
        // at each use. After a change of template, these two and the magazine size need another
        // Initialize.
        _effectiveRecoil = Recoil;
        ZoomMultiplier = 1;
        _effectiveSpread = UsedWeaponStatTemplate.Spread;
        if (rig.MainVirtualCamera is { } view)
        {
            view.FollowOffset = followOffset;
            view.LookAtOffset = aimOffset;
        }
        if (rig.ActiveMultiChannelPerlin is { } shake) shake.Profile = noiseProfile;
        _pc = PlayerController.Instance;
        if (usesIronSightsInZoom && IronsightShake is { } sights) sights.AmplitudeGain = 0;
        RecoilDuration = RPMtoRate(FireRate) / 3;
        ApplySkin();
        initializedCallback?.Invoke();
    }

    protected override void OnUpdate()
    {
        // Fades the shake by twice maxShakeGain per second of real time, so a full shake is gone
        // after half a second, whatever its strength.
        if (CameraManager.Instance.ActiveMultiChannelPerlin is { AmplitudeGain: not 0 } shake)
            shake.AmplitudeGain = Math.Max(0, shake.AmplitudeGain - maxShakeGain * 2 * World.Time.RealDelta);
    }

    protected override void OnQuit() => IsAppClosing = true;

    protected override void OnDisabled()
    {
        // Gives the normal view back when the weapon is put away, but not while quitting,
        // unloading the scene or showing it in the armoury, nor without a camera.
        if (!IsAppClosing && !ArmoryListingMode && !Self.Scene!.IsUnloading && MainCamera.Exists()) ZoomOut();
    }

    // ---- Trigger and shots ----

    public virtual void PullTrigger()
    {
        RaiseAmmoCountChanged();
        TriggerPulled = true;
        if (!Magazine.HasAmmo) audioSourceTwo.PlayOnce(outOfAmmoSound);
        if (usesIronSightsInZoom && IronsightShake is { } shake) shake.AmplitudeGain = 0.3f;
    }

    public virtual void ReleaseTrigger()
    {
        TriggerPulled = false;
        if (usesIronSightsInZoom && IronsightShake is { } shake) shake.AmplitudeGain = 0;
        if (ShotsFired > 0) RemoveAllRecoil();
    }

    public virtual void PlayHaptic() => VibrationManager.TriggerHaptic(VibrationType.Light);
    public virtual void SwitchShootMode() { }
    public virtual void WeaponTurned(Quaternion quar) { }
    protected virtual void OnAmmoDestroyed() { }

    /// <summary>Whether a shot has left the weapon.</summary>
    protected virtual bool ShootBullet()
    {
        // A refused shot also lets go of the trigger, which stops the sight shake and may return
        // recoil.
        if (!Magazine.HasAmmo || IsReloading)
        {
            ReleaseTrigger();
            return false;
        }
        if (CameraManager.Instance.ActiveMultiChannelPerlin is { } shake) shake.AmplitudeGain = maxShakeGain;
        ConsumeAmmo();
        PlayFireAnimation();
        SpawnBullet();
        PlaySoundFx();
        // In Auto the flash comes only when ShotsFired is even, so at 2 and 4 but not at 3; Burst
        // has none here.
        if (currentShootingMode == ShootingMode.Single || (currentShootingMode == ShootingMode.Auto && ShotsFired % 2 == 0))
            PlayVisualFx();
        // After SpawnBullet, so that the bullet takes its direction from the camera before this
        // shot's kick begins to turn the weapon.
        ApplyRecoil();
        if (!IsReloading) PlayHaptic();
        return true;
    }

    protected virtual void ConsumeAmmo()
    {
        Magazine.UsedAmmo();
        Count("CurrentAmmoSpent");
        RaiseAmmoCountChanged();
    }

    protected virtual void SpawnBullet()
    {
        if (CurrentAmmunition is not { } kind) return;
        // Spawned unturned: the aim is handed over in ActivateAmmo, as the camera's forward
        // direction and a spread.
        CurrentBullet = PoolSystem.ObjectPooler.Instance.Spawn(kind.Name, bulletSpawnPoint.Position, Quaternion.Identity);
        if (CurrentBullet is not null) ActivateAmmo(CurrentBullet);
    }

    protected virtual void ActivateAmmo(SceneObject ammo)
    {
        // What has no Ammunition part stays in the scene as spawned, without damage or direction
        // from here.
        if (ammo.Get<Ammunition>() is not { } bullet) return;
        bullet.ParentWeapon = this;
        bullet.SpreadDirection = RandomSpread();
        bullet.DamageInfo = new(Damage, damageTypes, Self, damageSourceType);
        bullet.ZeroedDirection = MainCamera!.Self.Forward;
        // Owner, spread, damage and direction are filled in before this call, since a bullet from
        // the pool may still hold those of an earlier shot.
        bullet.GoLive();
        bullet.OnAmmoDestroyed = OnAmmoDestroyed;
    }

    Vector3 RandomSpread()
    {
        var dice = World.Random;
        // The axes are drawn apart, so a spread of (2, 1) fills a rectangle from -2 to 2 sideways
        // and -1 to 1 upwards.
        return new(dice.Range(-_effectiveSpread.X, _effectiveSpread.X), dice.Range(-_effectiveSpread.Y, _effectiveSpread.Y), 0);
    }

    protected static void Count(string statistic) => StatisticsSystem.StatisticsManager.Instance.ChangeDeltaInteger(statistic, 1);
}
