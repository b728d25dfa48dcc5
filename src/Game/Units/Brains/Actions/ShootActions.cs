using Units.ActionSystemRelativeScripts;

namespace Units.Brains.ActionScripts;

public sealed class CurvedProjectileActionObject : ActionObject<CurvedProjectileController>
{
    /// <summary>The projectile's template.</summary>
    public string prefab = "";

    /// <summary>Units a second.</summary>
    public float speed = 10;
    public float heightByLengthMultiplier = 0.5f;
    public bool dealsAreaDamge;
    public float areaDamageRadius;

    public override IEnumerable<string> Needs => [prefab];
}

/// <summary>Lobs a shot at the target.</summary>
public sealed class CurvedProjectileController : UnitActionController<CurvedProjectileActionObject>
{
    public override void OnActionStart()
    {
        if (Target is not { } target || Get<CurvedProjectileSpawner>() is not { } spawner) return;
        var distance = Vector3.Distance(Self.Position, target.Self.Position);
        spawner.SummonProjectile(World.Content.Get<Template>(_ao.prefab), target,
            distance * _ao.heightByLengthMultiplier, distance / _ao.speed, DamageAgainst(target),
            _ao.dealsAreaDamge, _ao.areaDamageRadius, target.RandomPositionToGetAttacked,
            _bub.Entity?.Id ?? default, _bub);
    }
}

public sealed class FireCannonActionObject : ActionObject<FireCannonController>
{
    /// <summary>The shot's template.</summary>
    public string cannonPrefab = "";

    /// <summary>Units a second.</summary>
    public float cannonSpeed = 15;
    public bool dealsAreaDamage;
    public float areaDamageRadius;

    public override IEnumerable<string> Needs => [cannonPrefab];
}

/// <summary>Fires a shot straight at the target.</summary>
public sealed class FireCannonController : UnitActionController<FireCannonActionObject>
{
    public override void OnActionStart()
    {
        if (Target is { } target)
            Get<CannonSpawner>()?.SummonCannon(DamageAgainst(target), _ao.cannonSpeed, target,
                World.Content.Get<Template>(_ao.cannonPrefab), _bub.Entity?.Id ?? default, _ao.dealsAreaDamage,
                _ao.areaDamageRadius);
    }

    public override void OnActionEnd() => HopBack();
}
