namespace Units.Brains;

/// <summary>A step of what a unit does in a state: what it is, how long it takes, and what is seen of it.</summary>
public sealed class Action(ActionObject actionObject)
{
    /// <summary>What clients are told when the action begins.</summary>
    public enum EventTypes { None, AttackTarget, LookAtTarget }

    public ActionController? Controller { get; private set; }
    public StateBrain? Brain { get; private set; }
    public BasicUnitBehaviour? Behaviour { get; private set; }
    public TargetController? TargetController { get; private set; }

    public ActionObject ActionObject => actionObject;

    /// <summary>Seconds.</summary>
    public float Duration;
    public EventTypes sendEvent;

    /// <summary>The unit shows <see cref="animationState"/> from now on.</summary>
    public bool changeState;
    public AnimationState animationState;

    internal void FetchController(StateBrain owner)
    {
        Brain = owner;
        Behaviour = owner.Get<BasicUnitBehaviour>();
        TargetController = owner.Get<TargetController>();
        Controller = actionObject.ControllerOf(owner.Self) as ActionController;
        if (Controller is not null) return;
        Controller = owner.Self.Add(actionObject.CreateController());
        Controller.Initialize(actionObject);
    }

    public void ActionStart()
    {
        SendAnimationEvent();
        SetAnimationParamater();
        Controller?.OnActionStart();
    }

    public void ActionInterrupt() => Controller?.OnActionInterrupt();

    public void ActionEnd() => Controller?.OnActionEnd();

    public void SetAnimationParamater()
    {
        if (changeState && Behaviour.Exists()) Behaviour.State.AnimationState = (int)animationState;
    }

    public void SendAnimationEvent()
    {
        if (sendEvent != EventTypes.None && TargetController?.Target is { } target)
            SendAnimationEvent(Behaviour!, target, sendEvent);
    }

    /// <summary>Tells clients what a unit does to another one, or else to itself.</summary>
    public static void SendAnimationEvent(BasicUnitBehaviour self, BasicUnitBehaviour? target, EventTypes type)
    {
        var (own, other) = (self.Entity?.Id ?? default, (target.OrNone() ?? self).Entity?.Id ?? default);
        if (type == EventTypes.AttackTarget) SpawnProjectile.Post(other, own);
        else if (type == EventTypes.LookAtTarget) LookAtTargetEvent.Post(own, other);
    }
}
