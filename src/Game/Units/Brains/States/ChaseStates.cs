using Engine.Navigation;

namespace Units.Brains.StateScripts;

/// <summary>Distances count from edge to edge.</summary>
public interface IChase
{
    float chaseEnterRange { get; }
    float chaseExitRange { get; }
}

public sealed class ChaseClosestUnitStateObject : StateObject<ChaseClosestUnitStateController>, IChase
{
    public float chaseEnterRange { get; set; }
    public float chaseExitRange { get; set; }
}

public sealed class ChaseClosestSoldierStateObject : StateObject<ChaseClosestSoldierStateController>, IChase
{
    public float chaseEnterRange { get; set; }
    public float chaseExitRange { get; set; }
}

public sealed class ChaseClosestBuildingStateObject : StateObject<ChaseClosestBuildingStateController>, IChase
{
    public float chaseEnterRange { get; set; }
    public float chaseExitRange { get; set; }

    /// <summary>The unit storms at its target, faster than it walks otherwise.</summary>
    public bool isCharging;
    public float chargeSpeed;
}

/// <summary>Keeps the closest enemy of some kind as the target. The state's actions walk there.</summary>
public abstract class ChaseStateController : StateController
{
    IChase _aso = null!;
    BasicUnitBehaviour? foundTarget;
    bool isFound;
    long lookedAt = -1;

    protected abstract BasicUnitBehaviour? Find(IObjectiveTargetManager targets);

    public override void InitalizeState(StateObject so, State state)
    {
        _aso = (IChase)so;
        base.InitalizeState(so, state);
    }

    /// <summary>The brain asks several times in a tick; nobody has moved meanwhile.</summary>
    bool IsFound()
    {
        if (lookedAt == World.Time.FixedSteps && foundTarget is not { IsDead: true }) return isFound;
        lookedAt = World.Time.FixedSteps;
        foundTarget = Find(ObjectiveTargetManager.Instance);
        return isFound = foundTarget.Exists()
            && ServerUnitManager.Instance.IsInRange(foundTarget, _bub, _aso.chaseEnterRange);
    }

    public override bool CheckStateEnterCondition() => IsFound();

    public override bool CheckStateExitCondition() =>
        Target is not { } target || !ServerUnitManager.Instance.IsInRange(target, _bub, _aso.chaseExitRange);

    public override void OnStateEnter() => _tc.Target = foundTarget;

    public override void OnStateStay()
    {
        if (IsFound()) _tc.Target = foundTarget;
    }
}

public sealed class ChaseClosestUnitStateController : ChaseStateController
{
    protected override BasicUnitBehaviour? Find(IObjectiveTargetManager targets) =>
        targets.ClosestEnemyUnit(Self.Position, _bub.State.Team, _bub.CanAttackFlying, _bub.CanAttackHiddenGround,
            Name, includeObjectives: !_bub.IsObjective);
}

public sealed class ChaseClosestSoldierStateController : ChaseStateController
{
    protected override BasicUnitBehaviour? Find(IObjectiveTargetManager targets) => targets.ClosestEnemySoldier(
        Self.Position, _bub.State.Team, _bub.CanAttackFlying, _bub.CanAttackHiddenGround);
}

public sealed class ChaseClosestBuildingStateController : ChaseStateController
{
    NavigationAgent? _agent;
    bool _isCharging;
    float chargeSpeed;

    protected override BasicUnitBehaviour? Find(IObjectiveTargetManager targets) =>
        targets.ClosestEnemyBuilding(Self.Position, _bub.State.Team);

    public override void InitalizeState(StateObject so, State state)
    {
        var settings = (ChaseClosestBuildingStateObject)so;
        (_isCharging, chargeSpeed, _agent) = (settings.isCharging, settings.chargeSpeed, Get<NavigationAgent>());
        base.InitalizeState(so, state);
    }

    /// <summary>Whoever has seen his target never slows down again by himself.</summary>
    public override bool CheckStateEnterCondition()
    {
        if (!base.CheckStateEnterCondition()) return false;
        if (_isCharging && _agent.Exists()) _agent.Speed = chargeSpeed;
        return true;
    }
}
