using PoolSystem;

namespace Units;

/// <summary>One blast that throws light units back.</summary>
public sealed class FireballController : LobbedSpell
{
    public float knockbackAmount = 2;

    protected override void ExplodeServer()
    {
        DamagePass();
        Self.Destroy();
    }

    protected override void Hit(BasicUnitBehaviour unit)
    {
        unit.Get<EntityKnockBackController>()?.StartKnockback(Self.Position, knockbackAmount, KnockbackLevel.Normal);
        base.Hit(unit);
    }
}

/// <summary>Poisons the ground where it lands for some seconds.</summary>
public sealed class DOTBombController : LobbedSpell
{
    const float Interval = 1;

    public int damageTickCount = 4;
    public StatusEffect? statusEffect;

    protected override void ExplodeServer() => StartRoutine(Ticks(damageTickCount, Interval, Self.Destroy));

    protected override void ExplodeClient()
    {
        ShowStatus(statusEffect, 3, _targetPosition);
        base.ExplodeClient();
    }
}

/// <summary>One blast that stuns.</summary>
public sealed class EMPBombController : LobbedSpell
{
    public float stunDuration = 2;
    public StatusEffect? statusEffect;

    protected override void ExplodeServer()
    {
        DamagePass();
        Self.Destroy();
    }

    protected override void Hit(BasicUnitBehaviour unit)
    {
        if (unit.Get<AgentMovementModule>() is not null || unit.UnitType == UnitTypes.Building) unit.Stun(stunDuration);
        base.Hit(unit);
    }

    protected override void ExplodeClient()
    {
        ShowStatus(statusEffect, stunDuration, _targetPosition);
        foreach (var unit in Struck(_targetPosition)) unit.Get<IAnimationController>()?.OnIdle();
        base.ExplodeClient();
    }
}

/// <summary>Units that climb out where a spell ends, about its place.</summary>
public sealed record Passengers(string Unit, int Count, params Vector3[] Offsets)
{
    /// <summary>They are as strong as the card that has brought them.</summary>
    public void ClimbOut(Vector3 place, int team, string cardName)
    {
        for (var i = 0; i < Count; i++)
            ServerUnitManager.Instance.SummonUnit(UnitTemplates.IdOf(Unit),
                place with { Y = 0 } + Offsets[i % Offsets.Length],
                Quaternion.Identity, team, cardName);
    }
}

/// <summary>A bomb so heavy that the ground shows it for a while.</summary>
public abstract class CraterSpell : LobbedSpell
{
    /// <summary>The name of the crater's pool, and where it appears; the second is a part of the spell.</summary>
    public string? craterObject;
    public SceneObject? craterSpot;

    protected override void ExplodeClient()
    {
        if (craterObject is not null && craterSpot is not null) // the server's half may have ended it already
            ObjectPooler.Instance.Spawn(craterObject, Self.ToWorld(craterSpot.LocalPosition) with { Y = 0 }, Quaternion.Identity);
        base.ExplodeClient();
    }
}

/// <summary>Hurts nobody, but brings units.</summary>
public sealed class GiantBombController : CraterSpell
{
    public required Passengers passengers;

    protected override void ExplodeServer()
    {
        passengers.ClimbOut(Self.Position, _myTeam, _cardName);
        Self.Destroy();
    }
}

/// <summary>One heavy blast.</summary>
public sealed class RocketBarrageController : CraterSpell
{
    protected override void ExplodeServer()
    {
        DamagePass();
        Self.Destroy();
    }
}

/// <summary>
/// A volley of arrows that go on hurting where they stick. Each arrow flies for itself, to be looked at.
/// </summary>
public sealed class DOTArrowsController : LobbedSpell
{
    public int damageTickCount = 3;
    public float timeBetweenTicks = 1, outerCircleOffset = 0.5f;
    public SingleArrowController[] borderArrows = [], insideRandomizedArrows = [];

    protected override void OnThrown()
    {
        var ring = new List<Vector3>();
        PlacementRules.GenerateCircleAreaPoints(borderArrows.Length, explosionRange / 2 - outerCircleOffset, 0, 0,
            false, ring);
        for (var i = 0; i < borderArrows.Length; i++) Shoot(borderArrows[i], ring[i]);
        foreach (var arrow in insideRandomizedArrows)
        {
            var at = World.ShowRandom.InsideCircle() * (explosionRange / 2 - outerCircleOffset);
            Shoot(arrow, new(at.X, 0, at.Y));
        }
    }

    void Shoot(SingleArrowController arrow, Vector3 offset) =>
        arrow.SetupArrow(_startPosition, _targetPosition + offset, _travelDuration, _maxHeight,
            timeBetweenTicks, damageTickCount);

    /// <summary>The volley itself is where it will land.</summary>
    protected override void Fly(float share) => Self.Position = _targetPosition;

    protected override void ExplodeServer() => StartRoutine(Ticks(damageTickCount, timeBetweenTicks, Self.Destroy));

    /// <summary>The arrows are there for as long as they hurt.</summary>
    protected override void ExplodeClient()
    {
        ShowBlast(Self.Position);
        if (!Architecture.IsSingleplayer) Self.DestroyAfter(damageTickCount * timeBetweenTicks);
    }
}
