/*
 * Links the trigger, zoom and reload of its base class to three animators, of which the reticle's
 * and the recoil's may be missing.
 */
using static WeaponSystem.IWeapon;

namespace WeaponSystem;

/// <summary>The stout machine gun with the vented jacket.</summary>
public sealed class MG42 : AutomaticWeapon
{
    public Animator animator = null!;
    public Animator? reticleAnimator, recoilAnimator;

    protected override void PlayFireAnimation() => animator.SetTrigger("fire");

    protected override void PlayReloadAnimation(ReloadType type)
    {
        // The base looks up the reload clip in WeaponAnimator, so this comes first; MoveAtReload
        // then needs the speed that the base has worked out.
        WeaponAnimator = animator;
        base.PlayReloadAnimation(type);
        MoveAtReload(animator);
    }

    public override void ZoomIn()
    {
        base.ZoomIn();
        reticleAnimator.OrNone()?.SetBool("isZoomed", true);
    }

    public override void ZoomOut()
    {
        base.ZoomOut();
        reticleAnimator.OrNone()?.SetBool("isZoomed", false);
    }

    public override void PullTrigger()
    {
        base.PullTrigger();
        // From the hip only: the recoil stays still while zoomed, hot, cooling down or reloading.
        if (!OnCooldown && !Overheated && !IsReloading && !IsZoomedIn) recoilAnimator.OrNone()?.SetBool("isTriggered", true);
    }

    public override void ReleaseTrigger()
    {
        base.ReleaseTrigger();
        recoilAnimator.OrNone()?.SetBool("isTriggered", false);
    }
}
