using PoolSystem;
using TagSystem;

namespace Buffs;

/// <summary>Own units walk and strike faster while they are in the circle.</summary>
public sealed class Adrenaline : BuffBase
{
    const float Interval = 0.5f;

    public float moveSpeedBuffPercent = 35, attackSpeedBuffPercent = 35, lifeTimeInSeconds = 8.5f;

    public Adrenaline() => circleRadius = 6;

    public override void SetupBuffStats() => (moveSpeedBuffPercent, attackSpeedBuffPercent, circleRadius) =
        (Stats.MovementSpeedPercent, Stats.AttackSpeedPercent, Stats.ExplosionRange);

    public override void SetupBuffServer(string cardName, int team, Vector3 position)
    {
        SetupBuffStats();
        Repeat(GoesOn, Interval, () =>
        {
            foreach (var unit in Allies(position, team))
            {
                unit.ApplyAttackSpeedBuff(attackSpeedBuffPercent);
                unit.Get<AgentMovementModule>()?.ApplySpeedBuff(moveSpeedBuffPercent);
            }
        });
        SendBuffEvent(cardName, team, position);
    }

    bool GoesOn(int i) => i < 2 * lifeTimeInSeconds;

    public override void SetupBuffClient(int team, Vector3 position)
    {
        SetupBuffStats();
        ShowArea(position);
        Repeat(GoesOn, Interval, () =>
            ShowStatus(ClientUnitManager.Instance.AlliesInRange(position, team, circleRadius / 2), 1));
    }
}

/// <summary>Own units in the circle bleed, and strike much harder.</summary>
public sealed class Fury : BuffBase
{
    public float healthBleed = 60, damageBuffPercent = 100;
    public int lifeTimeInSeconds = 8;

    public Fury() => circleRadius = 5;

    public override void SetupBuffStats() =>
        (healthBleed, damageBuffPercent, circleRadius) =
            (Stats.HealBleed, Stats.DamageBuffPercent, Stats.ExplosionRange);

    public override void SetupBuffServer(string cardName, int team, Vector3 position)
    {
        SetupBuffStats();
        Repeat(i => i < lifeTimeInSeconds, 1, () =>
        {
            var bleeding = new DamageInfo(healthBleed, DamageType.Spell, Self, new DamageSourceTypeTag());
            foreach (var unit in Allies(position, team))
            {
                unit.TakeDamage(bleeding, false);
                unit.ApplyDamageBuff(damageBuffPercent);
            }
        });
        SendBuffEvent(cardName, team, position);
    }

    public override void SetupBuffClient(int team, Vector3 position)
    {
        SetupBuffStats();
        ShowArea(position);
        Repeat(i => i < lifeTimeInSeconds, 1, () =>
            ShowStatus(ClientUnitManager.Instance.AlliesInRange(position, team, circleRadius / 2), 1));
    }
}

/// <summary>Heals own units.</summary>
public sealed class MedKit : BuffBase
{
    public float healAmount = 200;

    public override void SetupBuffStats() => (healAmount, circleRadius) = (Stats.HealAmount, Stats.ExplosionRange);

    public override void SetupBuffServer(string cardName, int team, Vector3 position)
    {
        SetupBuffStats();
        foreach (var unit in ServerUnitManager.Instance.AlliesInRange(position, team, circleRadius / 2)) unit.AddHP(healAmount);
        SendBuffEvent(cardName, team, position);
        Self.DestroyAfter(1);
    }

    public override void SetupBuffClient(int team, Vector3 position)
    {
        SetupBuffStats();
        var healed = ClientUnitManager.Instance.AlliesInRange(position, team, circleRadius / 2);
        if (buffParticle is not null)
            foreach (var unit in healed) ObjectPooler.Instance.Spawn(buffParticle, unit.Self.Position,
                Quaternion.Identity);
        ShowStatus(healed, 3);
        Self.DestroyAfter(1);
    }
}

/// <summary>Hurts and stuns enemies at once.</summary>
public sealed class Zap : BuffBase
{
    public float stunDuration = 0.5f, damage = 117;

    public Zap() => circleRadius = 5;

    public override void SetupBuffStats() => (circleRadius, damage) = (Stats.ExplosionRange, Stats.StandardDamage);

    public override void SetupBuffServer(string cardName, int team, Vector3 position)
    {
        SetupBuffStats();
        var bolt = new DamageInfo(damage, DamageType.Spell, Self, new DamageSourceTypeTag());
        foreach (var unit in ServerUnitManager.Instance.EnemiesInRange(position, team, circleRadius / 2))
        {
            unit.TakeDamage(bolt, false);
            if (unit.Get<AgentMovementModule>() is not null) unit.Stun(stunDuration);
        }
        SendBuffEvent(cardName, team, position);
        Self.DestroyAfter(1);
    }

    public override void SetupBuffClient(int team, Vector3 position)
    {
        ShowArea(position);
        ShowStatus(ClientUnitManager.Instance.EnemiesInRange(position, team, circleRadius / 2), 1);
        Self.DestroyAfter(1);
    }
}
