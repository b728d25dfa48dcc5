using Engine.Sound;
using Game.Presentation;
using Vibration;

namespace WeaponSystem;

/// <summary>Fires on while the trigger is held, in bursts, or shot by shot. How hot it gets is in the file beside this one.</summary>
public partial class AutomaticWeapon : Weapon
{
    const double SecondsToReload = 1;

    /// <summary>Shots of a burst, and the fewest that a short touch fires in full automatic.</summary>
    public int burstCount = 3;
    public float burstSpeedMultiplier = 1.4f;
    public Effect? bulletCapsuleFx;
    public AudioClip? fullAutoLoop, fireTail, firetail2;
    public float _minFullAutoSoundTime = 0.5f, minFullAutoPitch = 0.85f, maxFullAutoPitch = 1;

    Beat fire, burst;
    Scheduled? soundEnd;
    bool bursts;
    protected int CurShootModeIndex;
    protected int maxPossibleFireRate;

    public bool OnCooldown { get; private set; }
    public bool FullAutoBurstQueued { get; private set; }
    public bool FullAutoShooting { get; private set; }

    float SecondsPerShot => RPMtoRate(FireRate);

    public override void Initialize(Action? initializedCallback = null)
    {
        base.Initialize();
        maxPossibleFireRate = FireRate;
        maxFullAutoPitch = (float)maxPossibleFireRate / FireRate;
        minFullAutoPitch = maxFullAutoPitch - 0.15f;
        InitializeHeat();
        initializedCallback?.Invoke();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // A shot may end the fire, or begin the cooling.
        while (FullAutoShooting && fire.IsDue(World.Time.RealNow)) FireOnce();
        while (bursts && burst.IsDue(World.Time.Now)) BurstFire();
        CoolDown();
    }

    public override void PullTrigger()
    {
        if (!OnCooldown && !TriggerPulled && !FullAutoShooting && !Overheated) Fire();
        if (Overheated) audioSourceTwo.PlayOnce(outOfAmmoSound);
    }

    void Fire()
    {
        base.PullTrigger();
        ShotsFired = 0;
        switch (currentShootingMode)
        {
            case ShootingMode.Single:
                AddCoolDown(SecondsPerShot);
                ShootBullet();
                ReleaseTrigger();
                break;
            case ShootingMode.Burst:
                if (Magazine.CurrentAmmoInClip >= burstCount)
                {
                    (bursts, burst) = (true, new(SecondsPerShot / burstSpeedMultiplier));
                    burst.Start(World.Time.Now);
                    if (burst.IsDue(World.Time.Now)) BurstFire();
                }
                AddCoolDown(SecondsPerShot * burstCount + 0.5f);
                break;
            default:
                (FullAutoShooting, fire) = (true, new(SecondsPerShot));
                fire.Start(World.Time.RealNow);
                if (fire.IsDue(World.Time.RealNow)) FireOnce(); // in the frame of the touch
                break;
        }
    }

    protected virtual void BurstFire()
    {
        if (ShotsFired < burstCount)
        {
            ShootBullet();
            ShotsFired++;
        }
        if (ShotsFired < burstCount) return;
        bursts = false;
        ShotsFired = 0;
    }

    void FireOnce()
    {
        if (Overheated || !ShootBullet())
        {
            ReleaseTrigger();
            return;
        }
        ShotsFired++;
        if (FullAutoBurstQueued && ShotsFired >= burstCount) ReleaseTrigger();
        HeatUp();
    }

    protected override bool ShootBullet()
    {
        if (!Magazine.HasAmmo && !_delayedReloadStarting)
        {
            Log.Info("RELOAD");
            _delayedReloadStarting = true;
            RealDelay(SecondsToReload, DelayedReload);
        }
        if (!IsReloading) VibrationManager.TriggerHaptic(VibrationType.Light);
        return base.ShootBullet();
    }

    public override void ReleaseTrigger()
    {
        base.ReleaseTrigger();
        var isAuto = currentShootingMode == ShootingMode.Auto;
        var isOver = (isAuto && ShotsFired >= burstCount) || (FullAutoShooting && (!Magazine.HasAmmo || Overheated))
            || (Magazine.CurrentAmmoInClip <= burstCount && FullAutoBurstQueued);
        if (isOver) EndFire();
        else if (isAuto && !OnCooldown && FullAutoShooting) FullAutoBurstQueued = true;
    }

    void EndFire()
    {
        FullAutoShooting = false;
        if (ShotsFired >= 1)
        {
            var rest = _minFullAutoSoundTime - audioSourceOne.Time;
            if (rest <= 0) StopFullAutoSound();
            else if (soundEnd is not { IsPending: true }) soundEnd = RealDelay(rest, StopFullAutoSound);
        }
        if (!Overheated) BeginCooling();
        ShotsFired = 0;
        FullAutoBurstQueued = false;
        AddCoolDown(SecondsPerShot + 0.05f);
    }

    protected virtual void AddCoolDown(float time)
    {
        OnCooldown = true;
        RealDelay(time, EndCooldown);
    }

    protected virtual void EndCooldown() => OnCooldown = false;

    public override void SwitchShootMode()
    {
        CurShootModeIndex = (CurShootModeIndex + 1) % availableShootingModes.Count;
        audioSourceOne.Stop();
        bursts = false;
        if (FullAutoShooting) EndFire(); // or it would fire on in a mode that nobody sees
        currentShootingMode = availableShootingModes[CurShootModeIndex];
    }

    // ---- Sounds and looks ----

    protected override void PlaySoundFx()
    {
        if (currentShootingMode != ShootingMode.Auto)
        {
            base.PlaySoundFx();
            return;
        }
        soundEnd?.Cancel();
        audioSourceOne.Pitch = CalculateFullAutoPitch();
        if (audioSourceOne.IsPlaying) return;
        (audioSourceOne.Clip, audioSourceOne.Loops) = (fullAutoLoop, true);
        audioSourceOne.Play();
    }

    void StopFullAutoSound()
    {
        audioSourceOne.Stop();
        audioSourceTwo.PlayOnce(fireTail);
        audioSourceTwo.PlayOnce(firetail2);
    }

    protected virtual float CalculateFullAutoPitch() => Math.Max(minFullAutoPitch,
        Extensions.Remap(ShotsFired, 0, 50, maxFullAutoPitch, minFullAutoPitch));

    protected override void PlayVisualFx()
    {
        base.PlayVisualFx();
        bulletCapsuleFx.OrNone()?.Play();
    }
}
