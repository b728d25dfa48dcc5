using Engine.Graphics;

namespace WeaponSystem;

/// <summary>How strong a weapon is at a level.</summary>
public sealed class WeaponStatTemplate : Asset
{
    public float Damage;

    /// <summary>Shots a minute.</summary>
    public int FireRate = 60;

    /// <summary>Degrees that a shot throws it up.</summary>
    public float Recoil;

    public float ReloadTime;
    public int MagazineSize;
    public Vector2 Spread;

    /// <summary>Seconds of fire until it is too hot, and seconds until it is cold again.</summary>
    public float OverheatTime, CoolDownTime = 1;

    public Material? UpgradeMaterial;
    public int level;
}
