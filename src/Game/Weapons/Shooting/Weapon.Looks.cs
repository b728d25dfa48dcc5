/*
 * Plays the sounds and the flash of a shot and dresses the weapon's parts in materials. ApplySkin
 * lays down the skin of the level as the only material, and effect materials are then added behind
 * it, so the skin must be applied first.
 */
using Engine.Graphics;
using Engine.Sound;

namespace WeaponSystem;

/// <summary>What one sees and hears of a weapon.</summary>
public abstract partial class Weapon
{
    public AudioSource audioSourceOne = null!, audioSourceTwo = null!;
    public AudioClip? reloadSound, outOfAmmoSound;
    public List<AudioClip> singleShotSounds = [];
    public Game.Presentation.Effect? muzzleFlashFx;
    public List<MeshRenderer> skinMaterialAppliesTo = [];

    protected virtual void PlayFireAnimation() { }

    protected virtual void PlaySoundFx()
    {
        if (singleShotSounds.Count == 0) return;
        audioSourceOne.Pitch = World.ShowRandom.Range(0.9f, 1f);
        audioSourceOne.PlayOnce(singleShotSounds[World.ShowRandom.Range(0, singleShotSounds.Count)]);
    }

    protected virtual void PlayVisualFx() => muzzleFlashFx.OrNone()?.Play();

    void ApplySkin()
    {
        // Without an upgrade material the parts keep what they wear, but the scope is still
        // painted by level.
        if (UsedWeaponStatTemplate.UpgradeMaterial is { } skin)
            foreach (var part in skinMaterialAppliesTo) part.Materials = [skin];
        Scope.OrNone()?.SetScopeMaterial(UsedWeaponStatTemplate.level);
    }

    public void ApplyEffectMaterial(Material material)
    {
        foreach (var part in skinMaterialAppliesTo) part.Materials = [.. part.Materials, material];
    }

    /// <summary>Takes back what was put over the skin, whichever it was.</summary>
    public void RemoveEffectMaterial(Material material)
    {
        // Goes by place, not by the argument: [skin, a, b] becomes [skin, b], and a part with one
        // material is left alone.
        foreach (var part in skinMaterialAppliesTo)
            if (part.Materials.Count > 1) part.Materials = [.. part.Materials.Where(static (_, i) => i != 1)];
    }
}
