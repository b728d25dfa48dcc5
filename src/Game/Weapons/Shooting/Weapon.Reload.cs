/*
 * Runs a reload from request to full magazine. Reload leaves the zoom, hands the view to the
 * reload camera if there is one, sets IsReloading and starts sound and animation; a delay then
 * calls OnReloadComplete, which fills the magazine and gives back view, zoom and trigger.
 * IsReloading is the lock for the whole span: it stops a second reload and makes ShootBullet
 * refuse.
 */
using CameraSystem;
using Engine.Graphics;
using ReloadType = WeaponSystem.IWeapon.ReloadType;

namespace WeaponSystem;

/// <summary>Filling the magazine, with a camera that may watch it.</summary>
public abstract partial class Weapon
{
    const float ClipLengthWithoutClip = 3;

    public VirtualCamera? reloadCamera;
    public ImpulseSource? reloadImpulseSource;
    public float reloadImpulseDelay;

    bool isReloading;
    protected bool _delayedReloadStarting;

    public Animator? WeaponAnimator { get; protected set; }
    public float EffectiveReloadTime { get; private set; }
    public float ReloadAnimationDuration { get; private set; }
    public float ReloadAnimationSpeedMultiplier { get; protected set; } = 1;

    public bool IsReloading
    {
        get => isReloading;
        protected set
        {
            // Stored before the event, so a listener that reads the property sees the new value.
            // The event also fires when the value stays the same.
            isReloading = value;
            Shared.WeaponReloading?.Invoke(value);
        }
    }

    public virtual void Reload(ReloadType type)
    {
        if (IsReloading) return;
        // Before the swap below, since ZoomOut may bring back the main view and would take it from
        // the reload camera.
        if (IsZoomedIn) ZoomOut();
        if (reloadCamera.Exists())
        {
            if (reloadImpulseSource.Exists()) RealDelay(reloadImpulseDelay, OnReloadCameraShake);
            CameraManager.Instance.SwapCamera(reloadCamera);
            LookTowards(reloadCamera.Self);
        }
        IsReloading = true;
        ReleaseTrigger();
        PlayReloadFx();
        // A reload that the player asks for takes half the time: 3 seconds become 1.5. It is set
        // before PlayReloadAnimation, which divides by it.
        EffectiveReloadTime = UsedWeaponStatTemplate.ReloadTime * (type == ReloadType.Self ? 0.5f : 1);
        Count(type == ReloadType.Self ? "LevelManuelReloadCount" : "LevelAutoReloadCount");
        PlayReloadAnimation(type);
        RealDelay(EffectiveReloadTime, OnReloadComplete);
        WeaponManager.Instance.RaiseReloadStart();
    }

    void OnReloadCameraShake()
    {
        if (reloadImpulseSource.Exists()) reloadImpulseSource.Generate(0.1f);
    }

    protected virtual void PlayReloadFx() => audioSourceOne.PlayOnce(reloadSound);

    /// <summary>Fits the clip of the reload to the time that it takes.</summary>
    protected virtual void PlayReloadAnimation(ReloadType type)
    {
        ReloadAnimationDuration = WeaponAnimator.OrNone()?.Controller.Clips
            .FirstOrDefault(static clip => clip.Name.Contains("reload", StringComparison.OrdinalIgnoreCase))?.Length
            ?? ClipLengthWithoutClip;
        // In the scaled case a clip of 3 seconds for a reload of 1.5 plays at speed 2.
        ReloadAnimationSpeedMultiplier = _pc.UpdateMode == PlayerController.TimeMode.Unscaled
            ? ReloadAnimationDuration : ReloadAnimationDuration / EffectiveReloadTime;
        if (reloadCamera.Exists()) StartRoutine(PauseWithGame());
    }

    /// <summary>Plays the clip of a weapon that has one.</summary>
    protected void MoveAtReload(Animator animator)
    {
        // Halves the stored value itself, so call it once after each PlayReloadAnimation, which
        // sets it anew.
        if (PlayerController.TimeFlow == PlayerController.TimeSpeed.SlowMotion) ReloadAnimationSpeedMultiplier /= 2;
        animator.SetFloat("reloadSpeed", ReloadAnimationSpeedMultiplier);
        animator.SetTrigger("reload");
    }

    /// <summary>While the game stands still, so does the reload, and the main view returns.</summary>
    IEnumerator<Wait> PauseWithGame()
    {
        var parts = Self.GetAll<Animator>();
        while (IsReloading)
        {
            yield return Wait.Frame;
            if (World.Time.Scale > 0) continue;
            foreach (var part in parts) part.Speed = 0;
            reloadCamera!.Enabled = false;
            yield return Wait.Until(() => World.Time.Scale > 0);
            reloadCamera.Enabled = true;
            // Speed returns to 1, not to what it was before the pause.
            foreach (var part in parts) part.Speed = 1;
        }
    }

    protected virtual void OnReloadComplete()
    {
        if (_pc.WantsZoom) ZoomIn();
        else if (reloadCamera.Exists()) ShowMainView();
        Magazine.ReloadMagazine();
        IsReloading = false;
        // Comes after the magazine is full and IsReloading is false, or a trigger still held would
        // be refused its shot.
        if (_pc.IsTriggerBeingPulled) _pc.PullTrig();
        RaiseAmmoCountChanged();
        WeaponManager.Instance.RaiseReloadEnd();
    }

    protected virtual void DelayedReload()
    {
        Reload(ReloadType.Automatic);
        _delayedReloadStarting = false;
    }
}
