using Engine.Navigation;

namespace Units;

/// <summary>
/// A unit's legs: orders to walk, pushes, changes of speed, and a way out when it is stuck in a crowd.
/// </summary>
public sealed class AgentMovementModule : Scenelet
{
    const float STUCK_RADIUS = 0.05f;
    const double RoomCheckSeconds = 0.5;

    public float _stuckTolerance = 0.1f;
    public float _checkStuckInterval = 0.1f;

    NavigationAgent _agent = null!;
    BasicUnitBehaviour _bub = null!;
    readonly NavigationPath _cookedPath = new();
    float _defaultSpeed, _initialRadius, _stuckRadius;
    Vector3? _elevatedPosition; // where the last order led to
    float _previousDistance;
    double _checkStuckAt = double.PositiveInfinity, _checkRoomAt = double.PositiveInfinity;

    protected override void OnCreated()
    {
        _agent = Self.Require<NavigationAgent>();
        _bub = Self.Require<BasicUnitBehaviour>();
        (_defaultSpeed, _initialRadius, _stuckRadius) = (_agent.Speed, _agent.Radius, STUCK_RADIUS);
    }

    public float AgentVelocity => _agent.Velocity.Length();
    public bool IsAgentEnabled => _agent.Enabled;
    public Vector3 SteeringTarget => _agent.SteeringTarget;

    public void StopAgent()
    {
        _agent.Velocity = default;
        _agent.IsStopped = true;
    }

    public void DisableAgent() => _agent.Enabled = false;

    public void EnableAgent()
    {
        _agent.Enabled = true;
        _agent.AvoidancePriority = 0;
    }

    /// <summary>Walks to the near edge of what stands there.</summary>
    public void MoveAgent(SceneObject targetPoint, bool useCookedPath)
    {
        var (here, there) = (Self.Position, targetPoint.Position);
        var way = here - there;
        var direction = way.Length() <= 1e-5f ? default : Vector3.Normalize(way);
        var edge = there + direction * ServerUnitManager.Instance.GetTargetsRadius(targetPoint);
        MoveAgent(edge with { Y = here.Y }, useCookedPath);
        if (!_agent.IsOnNavMesh) return;
        (_previousDistance, _checkStuckAt) =
            (_agent.RemainingDistance, World.Time.FixedNow + _checkStuckInterval - 1e-4);
    }

    public void MoveAgent(Vector3 point, bool useCookedPath)
    {
        _agent.IsStopped = false;
        _elevatedPosition = point;
        if (_agent.IsOnOffMeshLink) return; // it sets out when it has landed
        if (useCookedPath)
        {
            if (_agent.SetPath(_cookedPath)) return;
            Log.Info("Cooked Path Failed, Baking New Path");
        }
        else
        {
            if (!_agent.Enabled || _agent.SetDestination(point)) return;
            Log.Info("Generated Path Failed, Baking New Path");
        }
        _agent.SetDestination(point - new Vector3(0, 0.5f, 0));
    }

    public void CookPath(Vector3 start, Vector3 end) =>
        Navigation.Current.CalculatePath(start, end, _agent.AreaMask, _cookedPath);

    /// <summary>Puts the unit somewhere else. It walks on to where it was going, if it was.</summary>
    public void WarpAgent(Vector3 warpPosition)
    {
        _agent.Warp(warpPosition);
        if (_elevatedPosition is { } goal) MoveAgent(goal, false);
    }

    // ---- Speed. Whatever changed it last ends by itself, and ends what came later too. ----

    public void ChangeAgentSpeed(float speed)
    {
        _agent.Speed = speed;
        if (_agent.Velocity != default) _agent.Velocity = Vector3.Normalize(_agent.Velocity) * speed;
    }

    public void ApplySpeedBuff(float buffPercent)
    {
        ChangeAgentSpeed(_defaultSpeed + buffPercent / 100 * _defaultSpeed);
        Delay(1, NeutralizeSpeedBuff);
    }

    public void FreezeAgent(float duration)
    {
        ChangeAgentSpeed(0);
        Delay(duration, NeutralizeSpeedBuff);
    }

    public void DoubleSpeed() => ChangeAgentSpeed(2 * _defaultSpeed);

    public void NeutralizeSpeedBuff() => ChangeAgentSpeed(_defaultSpeed);

    protected override void OnFixedStep()
    {
        if (_agent.IsOnOffMeshLink) Leap();
        var now = World.Time.FixedNow;
        if (now >= _checkStuckAt) CheckAgentStuck();
        if (now >= _checkRoomAt) CheckUnstuck();
    }

    /// <summary>Carries the unit over a link of the mesh.</summary>
    void Leap()
    {
        var end = _agent.LinkEnd + new Vector3(0, _agent.BaseOffset, 0);
        var (way, step) = (end - Self.Position, _agent.Speed * Clock.FixedStep);
        var arrives = way.Length() <= step;
        Self.Position = arrives ? end : Self.Position + Vector3.Normalize(way) * step;
        if (!arrives) return;
        _agent.CompleteOffMeshLink();
        if (_elevatedPosition is { } goal && !_agent.IsStopped) MoveAgent(goal, false);
    }

    /// <summary>
    /// Looks once, a moment after an order, whether the unit gets on. If not, it makes itself thin until there is room
    /// for its whole width again.
    /// </summary>
    void CheckAgentStuck()
    {
        _checkStuckAt = double.PositiveInfinity;
        if (!_agent.IsOnNavMesh || _agent.IsStopped || _agent.IsOnOffMeshLink) return;
        var current = _agent.RemainingDistance;
        if (_previousDistance - current >= _agent.Speed * _checkStuckInterval * _stuckTolerance) return;
        if (current == 0 || _previousDistance == 0) return;
        _agent.Radius = _stuckRadius;
        _checkRoomAt = 0;
    }

    void CheckUnstuck()
    {
        var isRoomy = _agent.Radius != _stuckRadius
            || ServerUnitManager.Instance.IsInCollisionRange(_bub, _initialRadius);
        if (isRoomy) _agent.Radius = _initialRadius;
        _checkRoomAt = isRoomy ? double.PositiveInfinity : World.Time.FixedNow + RoomCheckSeconds;
    }
}
