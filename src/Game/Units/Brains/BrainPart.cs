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

    /// <summary>The unit's component of exactly that class.</summary>
    internal Scenelet? ControllerOf(SceneObject unit)
    {
        foreach (var component in unit.Components)
            if (component.GetType() == GetActionControllerType()) return component;
        return null;
    }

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
