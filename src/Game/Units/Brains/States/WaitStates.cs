namespace Units.Brains.StateScripts;

/// <summary>A state that is left once all its actions have been played.</summary>
public abstract class LoopStateController : StateController
{
    readonly System.Action whenCompleted;

    protected bool actionLoopCompleted;

    protected LoopStateController() => whenCompleted = ActionLoopCompleted;

    public override void OnStateEnter()
    {
        actionLoopCompleted = false;
        _state.OnActionPackLoopCompleted += whenCompleted;
    }

    public override void OnStateExit() => _state.OnActionPackLoopCompleted -= whenCompleted;

    public void ActionLoopCompleted() => actionLoopCompleted = true;
}

public sealed class WaitingToAttackStateObject : StateObject<WaitingToAttackStateController>
{
    /// <summary>From edge to edge.</summary>
    public float attackMaxRange;
}

/// <summary>Holds a unit by its target between two attacks.</summary>
public sealed class WaitingToAttackStateController : LoopStateController
{
    WaitingToAttackStateObject _aso = null!;

    public override void InitalizeState(StateObject so, State state)
    {
        _aso = (WaitingToAttackStateObject)so;
        base.InitalizeState(so, state);
    }

    public override bool CheckStateEnterCondition() =>
        Target is { } target && ServerUnitManager.Instance.IsInRange(target, _bub, _aso.attackMaxRange);

    public override bool CheckStateExitCondition() => actionLoopCompleted;
}

public sealed class UnitInLimitedRangeStateObject : StateObject<UnitInLimitedRangeStateController>
{
    /// <summary>From middle to middle.</summary>
    public float attackMinRange, attackTriggerRange, attackMaxRange;
}

/// <summary>For a target that is neither too near nor too far.</summary>
public sealed class UnitInLimitedRangeStateController : LoopStateController
{
    UnitInLimitedRangeStateObject _aso = null!;

    public override void InitalizeState(StateObject so, State state)
    {
        _aso = (UnitInLimitedRangeStateObject)so;
        base.InitalizeState(so, state);
    }

    public override bool CheckStateEnterCondition() => Target is { } target
        && ServerUnitManager.GroundDistance(Self, target.Self) is var distance
        && _aso.attackMinRange < distance && distance < _aso.attackTriggerRange;

    public override bool CheckStateExitCondition()
    {
        if (Target is not { } target) return true;
        var distance = ServerUnitManager.GroundDistance(Self, target.Self);
        return actionLoopCompleted && (distance > _aso.attackMaxRange || distance < _aso.attackMinRange);
    }
}
