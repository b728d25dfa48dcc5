using TagSystem;

namespace Units;

/// <summary>What a hit is made of. It hurts only those who suffer one of its kinds.</summary>
public enum DamageType { Melee, Ranged, Building, Spell }

/// <summary>A hit.</summary>
public sealed class DamageInfo(float damage, List<DamageType> dealsDamageTo, SceneObject? damageDealer,
    DamageSourceTypeTag? damageSourceType)
{
    public float Damage { get; set; } = damage;
    public List<DamageType> DealsDamageTo => dealsDamageTo;
    public SceneObject? DamageDealerTransform => damageDealer;
    public DamageSourceTypeTag? DamageSourceType => damageSourceType;

    public DamageInfo(float damage, DamageType type, SceneObject? damageDealer, DamageSourceTypeTag? damageSourceType)
        : this(damage, [type], damageDealer, damageSourceType) { }

    /// <summary>A spell that nobody on the field has cast.</summary>
    public DamageInfo(float damage) : this(damage, DamageType.Spell, new SceneObject(), null) { }

    /// <summary>Whether somebody who suffers some kinds is hurt by it.</summary>
    public bool Hurts(List<DamageType> suffered)
    {
        foreach (var type in suffered)
            if (dealsDamageTo.Contains(type)) return true;
        return false;
    }
}

/// <summary>What came of a hit. What it dealt counts whole, also when less health was left.</summary>
public readonly record struct DamageResult(float DamageDealt, bool DidDamageKillTarget)
{
    public static DamageResult NoDamage => default;
}

/// <summary>Anything that can be hurt.</summary>
public interface IDamageable
{
    List<DamageType> DamageTypesEffected { get; }
    bool IsDead { get; }

    /// <summary>A point to aim at.</summary>
    SceneObject RandomPositionToGetAttacked { get; }
    event Action? OnDeath;
    DamageResult TakeDamage(DamageInfo damageInfo, bool isBurnDamage);
}
