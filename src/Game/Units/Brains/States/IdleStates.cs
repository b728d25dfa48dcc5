namespace Units.Brains.StateScripts;

public sealed class MoveStateStateObject : StateObject<MoveStateStateController>;

/// <summary>Walks on, except in hiding.</summary>
public sealed class MoveStateStateController : StateController
{
    public override bool CheckStateEnterCondition() => _bub.State.AnimationState != (int)AnimationState.StealthMoving;
}

/// <summary>A state that is there whenever no other wants the unit.</summary>
public abstract class OpenStateController : StateController
{
    public override bool CheckStateEnterCondition() => true;
}

public sealed class DefaultStateObject : StateObject<DefaultStateController>;
public sealed class DefaultStateController : OpenStateController;

public sealed class EmptyStateObject : StateObject<EmptyStateController>;
public sealed class EmptyStateController : OpenStateController;

public sealed class TemplateStateObject : StateObject<TemplateStateController>;
public sealed class TemplateStateController : OpenStateController;
