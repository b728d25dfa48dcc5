namespace Units.Brains.ActionScripts;

public sealed class WalkToTargetActionObject : ActionObject<WalkToTargetController>;

/// <summary>Walks to the target, or else to what the enemy has to defend.</summary>
public sealed class WalkToTargetController : UnitActionController<WalkToTargetActionObject>
{
    public override void OnActionStart()
    {
        if (_targetController is null) return;
        if (Target is null)
            _targetController.Target = ObjectiveTargetManager.Instance.FindNextObjective(Team, Self.Position);
        if (Get<MrsBlasterAttackController>() is { } counter) counter.AttackCounter = 0;
        if (_targetController.TargetTransform is { } target)
            Get<AgentMovementModule>()?.MoveAgent(target, useCookedPath: false);
    }

    public override void OnActionEnd() => Get<AgentMovementModule>()?.StopAgent();
    public override void OnActionInterrupt() => OnActionEnd();
}

public sealed class StopMovingActionObject : ActionObject<StopMovingController>;

public sealed class StopMovingController : UnitActionController<StopMovingActionObject>
{
    public override void OnActionStart() => Get<AgentMovementModule>()?.StopAgent();
}

public sealed class DoubleSpeedActionObject : ActionObject<DoubleSpeedController>
{
    public bool ApplyOnce = true;
}

/// <summary>The unit walks twice as fast from now on.</summary>
public sealed class DoubleSpeedController : UnitActionController<DoubleSpeedActionObject>
{
    bool isDoubled;

    public override void OnActionEnd()
    {
        if (isDoubled && _ao.ApplyOnce) return;
        Get<AgentMovementModule>()?.DoubleSpeed();
        isDoubled = true;
    }
}

public sealed class RotateTowardsTargetActionObject : ActionObject<RotateTowardsTargetController>;

/// <summary>Aims at the target.</summary>
public sealed class RotateTowardsTargetController : UnitActionController<RotateTowardsTargetActionObject>
{
    public override void OnActionStart()
    {
        if (Target is { } target) Get<TargetedRotationModule>()?.TurnTowardsWithSpeed(target.Self.Position, 0);
    }
}

// Actions that only take their time.

public sealed class WaitActionObject : ActionObject<WaitController>;
public sealed class WaitController : UnitActionController<WaitActionObject>;

public sealed class KongSlamActionObject : ActionObject<KongSlamActionObjectController>;
public sealed class KongSlamActionObjectController : UnitActionController<KongSlamActionObject>;

public sealed class TemplateActionObject : ActionObject<TemplateController>;
public sealed class TemplateController : UnitActionController<TemplateActionObject>;
