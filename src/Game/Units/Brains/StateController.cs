namespace Units.Brains;

/// <summary>Says when a unit enters and leaves a kind of state.</summary>
public interface IActionStateController
{
    void InitalizeState(StateObject so, State state);
    bool CheckStateEnterCondition();
    bool CheckStateExitCondition();
    void OnStateEnter();
    void OnStateStay();
    void OnStateExit();
}

public abstract class StateController : Scenelet, IActionStateController
{
    protected BasicUnitBehaviour _bub = null!;
    protected TargetController _tc = null!;
    protected State _state = null!;

    /// <summary>Multiplies how long the state's actions last.</summary>
    internal virtual float DurationScale => 1;

    /// <summary>The unit's target, while it lives.</summary>
    protected BasicUnitBehaviour? Target => _tc.Target;

    public virtual void InitalizeState(StateObject so, State state)
    {
        _state = state;
        _bub = Self.Require<BasicUnitBehaviour>();
        _tc = Self.Require<TargetController>();
    }

    public abstract bool CheckStateEnterCondition();
    public virtual bool CheckStateExitCondition() => false;
    public virtual void OnStateEnter() { }
    public virtual void OnStateStay() { }
    public virtual void OnStateExit() { }
}
