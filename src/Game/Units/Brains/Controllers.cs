namespace Units.Brains;

/// <summary>
/// What a kind of state or action is set to. Units of one template share it and never change it; its class names the
/// component that does the work.
/// </summary>
public abstract class BrainPart
{
    /// <summary>The kind's name, for the log.</summary>
    public virtual string Name => GetType().Name;

    public abstract Type GetActionControllerType();

    /// <summary>The keys of the templates that it makes copies of.</summary>
    public virtual IEnumerable<string> Needs => [];
}

public abstract class StateObject : BrainPart
{
    internal abstract StateController CreateController();
}

public abstract class StateObject<T> : StateObject where T : StateController, new()
{
    public sealed override Type GetActionControllerType() => typeof(T);
    internal sealed override StateController CreateController() => new T();
}

public abstract class ActionObject : BrainPart
{
    internal abstract ActionController CreateController();
}

public abstract class ActionObject<T> : ActionObject where T : ActionController, new()
{
    public sealed override Type GetActionControllerType() => typeof(T);
    internal sealed override ActionController CreateController() => new T();
}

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

/// <summary>Does what an action is.</summary>
public interface IActionController
{
    void OnActionStart();
    void OnActionInterrupt();
    void OnActionEnd();
}

public abstract class ActionController : Scenelet, IActionController
{
    public abstract void Initialize(ActionObject ao);
    public virtual void OnActionStart() { }
    public virtual void OnActionInterrupt() { }
    public virtual void OnActionEnd() { }
}

static class ComponentLookup
{
    /// <summary>The component of exactly that class.</summary>
    public static Scenelet? Find(this ReadOnlySpan<Scenelet> components, Type type)
    {
        foreach (var component in components)
            if (component.GetType() == type) return component;
        return null;
    }
}
