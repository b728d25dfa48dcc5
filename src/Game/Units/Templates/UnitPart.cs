using System.Text.Json.Serialization;

namespace Units;

/// <summary>Something that only some units have.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "Kind")]
[JsonDerivedType(typeof(KnockBackPart), "KnockBack")]
[JsonDerivedType(typeof(AttackCounterPart), "AttackCounter")]
[JsonDerivedType(typeof(AbdomenPart), "Abdomen")]
[JsonDerivedType(typeof(ChainPart), "Chain")]
[JsonDerivedType(typeof(LeftBehindPart), "LeftBehind")]
public abstract record UnitPart
{
    [JsonIgnore] public virtual IEnumerable<string> Needs => [];

    public abstract void AddTo(SceneObject unit, UnitRecord record);
}

/// <summary>It can be thrown away by a blast.</summary>
public sealed record KnockBackPart(KnockbackLevel Stands) : UnitPart
{
    public override void AddTo(SceneObject unit, UnitRecord record) =>
        unit.Add(new EntityKnockBackController { knockbackLevel = Stands });
}

/// <summary>It leaps back after every third attack.</summary>
public sealed record AttackCounterPart : UnitPart
{
    public override void AddTo(SceneObject unit, UnitRecord record) => unit.Add(new MrsBlasterAttackController());
}

/// <summary>It explodes by itself after some seconds.</summary>
public sealed record AbdomenPart(float LifeTime, string? Effect = null) : UnitPart
{
    public override void AddTo(SceneObject unit, UnitRecord record) =>
        unit.Add(new AbdomenController { lifeTime = LifeTime, particleOnExplode = Effect, damageTypes = record.Deals });
}

/// <summary>It is a bolt that leaps from enemy to enemy.</summary>
public sealed record ChainPart(float Range, float Stun = 1) : UnitPart
{
    public override void AddTo(SceneObject unit, UnitRecord record) =>
        unit.Add(new UfoChainController { range = Range, _stunDuration = Stun });
}

/// <summary>
/// Something stays behind when it dies: on clients an effect, or for everybody a unit of the same team.
/// </summary>
public sealed record LeftBehindPart(string What, bool IsUnit = false) : UnitPart
{
    public override IEnumerable<string> Needs => IsUnit ? [UnitTemplates.KeyOf(What)] : [];

    public override void AddTo(SceneObject unit, UnitRecord record) =>
        unit.Get<BasicUnitBehaviour>()?.spawnedObjectsOnDeath.Add(new(What) { isDeathDamage = IsUnit });
}
