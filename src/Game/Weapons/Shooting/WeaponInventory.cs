/*
 * Counts the rounds between zero and the clip size, starting full, and tells the WeaponManager of
 * changes.
 */
namespace WeaponSystem;

/// <summary>A weapon's magazine.</summary>
public sealed class WeaponInventory
{
    readonly int _clipSize;
    int _currentAmmoInClip;

    public WeaponInventory(int clipSize)
    {
        _clipSize = clipSize;
        ReloadMagazine();
        Tell();
    }

    public int CurrentAmmoInClip => _currentAmmoInClip;
    public int CurrentClipSize => _clipSize;
    public bool HasAmmo => _currentAmmoInClip > 0;

    public void ReloadMagazine()
    {
        _currentAmmoInClip = _clipSize;
        Tell();
    }

    public void UsedAmmo()
    {
        // An empty magazine stays at zero and tells nobody.
        if (!HasAmmo) return;
        _currentAmmoInClip--;
        Tell();
    }

    /// <summary>
    /// A refill tells even if the magazine was full.
    /// </summary>
    static void Tell() => WeaponManager.Instance.RaiseAmmoCountsChanged();
}
