namespace Units.Brains.ActionScripts;

/// <summary>A unit that ends itself, and a blast when it dies, in whatever way.</summary>
public abstract class BlastController<T> : UnitActionController<T> where T : ActionObject
{
    bool isBlown;

    protected void BlowAtDeath() => _bub.OnDeath += () =>
    {
        if (isBlown) return;
        isBlown = true;
        DealDamage();
    };

    protected abstract void DealDamage();

    protected List<BasicUnitBehaviour> EnemiesTouched(float radius) =>
        ServerUnitManager.Instance.EnemiesTouched(Self.Position, Team, radius);

    protected void Blast(List<BasicUnitBehaviour> enemies, List<UnitTypes> spared, Func<BasicUnitBehaviour, float> damage)
    {
        foreach (var enemy in enemies)
            if (!spared.Contains(enemy.UnitType)) Hit(enemy, damage(enemy));
    }
}

public sealed class DealInstantChargeDamageNoEventActionObject : ActionObject<DealInstantChargeDamageNoEventController>
{
    public bool dealExplosionDamageAfterCharge;
    public float explosionRadius;
    public List<UnitTypes> unitTypeFilter = [];
}

/// <summary>Rams its target, once, with all that it has against buildings, and breaks.</summary>
public sealed class DealInstantChargeDamageNoEventController
    : BlastController<DealInstantChargeDamageNoEventActionObject>
{
    bool isUsed;

    public override void Initialize(ActionObject ao)
    {
        base.Initialize(ao);
        if (_ao.dealExplosionDamageAfterCharge) BlowAtDeath();
    }

    public override void OnActionStart()
    {
        if (!isUsed && Target is { } target)
            Hit(target, (_statController?.ObjectiveBuildingDamage ?? 0) * _bub.DamageMultiplier);
        isUsed = true;
    }

    public override void OnActionEnd() => SelfDestruct();

    /// <summary>For those about it: what it has rammed is too large to have its middle in range.</summary>
    public void DealAreaDamageOnExplosion() => Blast(EnemiesInRange(Self.Position, _ao.explosionRadius), _ao.unitTypeFilter,
        _ => (_statController?.StandardDamage ?? 0) * _bub.DamageMultiplier);

    protected override void DealDamage() => DealAreaDamageOnExplosion();
}

public sealed class ExplodeSelfActionObject : ActionObject<ExplodeSelfController>
{
    public float radius;
    public List<UnitTypes> unitTypeFilter = [];
}

public sealed class ExplodeSelfController : BlastController<ExplodeSelfActionObject>
{
    public override void Initialize(ActionObject ao)
    {
        base.Initialize(ao);
        BlowAtDeath();
    }

    public override void OnActionEnd() => SelfDestruct();

    public void DealAreaDamage() => Blast(EnemiesTouched(_ao.radius), _ao.unitTypeFilter, DamageAgainst);

    protected override void DealDamage() => DealAreaDamage();
}

public sealed class ExplodeSelfSpawnBombActionObject : ActionObject<ExplodeSelfSpawnBombController>
{
    /// <summary>The template of what stays behind.</summary>
    public string bomb = "";
    public float radius;
    public List<UnitTypes> unitTypeFilter = [];

    public override IEnumerable<string> Needs => [bomb];
}

/// <summary>Explodes where it has come to, and leaves a bomb there. Killed on its way it does neither.</summary>
public sealed class ExplodeSelfSpawnBombController : BlastController<ExplodeSelfSpawnBombActionObject>
{
    bool isAtGoal;

    public override void Initialize(ActionObject ao)
    {
        base.Initialize(ao);
        BlowAtDeath();
    }

    public override void OnActionEnd()
    {
        isAtGoal = true;
        SelfDestruct();
    }

    public override void OnActionInterrupt() => OnActionEnd();

    public void DealAreaDamage()
    {
        if (!isAtGoal) return;
        var enemies = EnemiesTouched(_ao.radius);
        var template = World.Content.Get<Template>(_ao.bomb);
        ServerUnitManager.Instance.Summon(template, Self.Position).Require<TimedBombController>()
            .SetupTimedBomb(Self, Team, _bub.DamageTypes, _bub.DamageSourceTypeTag);
        var stats = Get<JeepStatController>();
        Blast(enemies, _ao.unitTypeFilter, enemy => (stats?.GetCorrectDamage(enemy) ?? 0) * _bub.DamageMultiplier);
    }

    protected override void DealDamage() => DealAreaDamage();
}
