namespace Units.Brains.ActionScripts;

/// <summary>What all actions need of their unit, and what many of them do.</summary>
public abstract class UnitActionController<T> : ActionController where T : ActionObject
{
    const int HopEvery = 3;
    const float HopLength = 2, HopSeconds = 0.5f;

    protected T _ao = null!;
    protected BasicUnitBehaviour _bub = null!;
    protected TargetController? _targetController;
    protected ServerStatController? _statController;
    MrsBlasterAttackController? attackCounter;
    DamageInfo? hit;

    /// <summary>The unit's target, while it lives.</summary>
    protected BasicUnitBehaviour? Target => _targetController?.Target;
    protected int Team => _bub.State.Team;

    public override void Initialize(ActionObject ao)
    {
        _ao = (T)ao;
        _bub = Self.Require<BasicUnitBehaviour>();
        (_targetController, _statController) = (Get<TargetController>(), Get<ServerStatController>());
        attackCounter = Get<MrsBlasterAttackController>();
    }

    protected float DamageAgainst(BasicUnitBehaviour? victim) =>
        (_statController?.GetCorrectDamage(victim) ?? 0) * _bub.DamageMultiplier;

    protected void Hit(BasicUnitBehaviour victim, float damage)
    {
        hit ??= new(0, _bub.DamageTypes, Self, _bub.DamageSourceTypeTag);
        hit.Damage = damage;
        victim.TakeDamage(hit, false);
    }

    protected void Hit(BasicUnitBehaviour victim) => Hit(victim, DamageAgainst(victim));

    protected List<BasicUnitBehaviour> EnemiesInRange(Vector3 point, float range) =>
        ServerUnitManager.Instance.EnemiesInRange(point, Team, range);

    /// <summary>Lets clients play the shot.</summary>
    protected void SendShot(BasicUnitBehaviour target) =>
        Action.SendAnimationEvent(_bub, target, Action.EventTypes.AttackTarget);

    /// <summary>The unit kills itself. It has to suffer a kind of its own damage.</summary>
    protected void SelfDestruct() =>
        _bub.TakeDamage(new(_bub.CurrentHp, _bub.DamageTypes, null, _bub.DamageSourceTypeTag), false);

    /// <summary>A unit that counts its attacks leaps back after every third.</summary>
    protected void HopBack()
    {
        if (attackCounter is null) return;
        if (attackCounter.AttackCounter % HopEvery == HopEvery - 1)
            Self.MoveTo(Self.Position - Self.Forward * HopLength, HopSeconds);
        attackCounter.AttackCounter++;
    }
}
