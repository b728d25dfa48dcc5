namespace Units;

/// <summary>An aircraft flies in along the field, bombs a rectangle, and leaves to the side.</summary>
public sealed class AirStrikeController : SpellBase
{
    const float PushDistance = 3, FieldEdge = 25;
    static readonly float[] dropsAt = [1.2f, 0.8f, 0.1f];

    /// <summary>Where its bombs go off, as shares of the half of its strip that each side of the target has.</summary>
    static readonly float[] blastsAt = [-0.62f, 0, 0.62f];
    const double BetweenBlasts = 0.08;

    public float flyHeight = 10, leaveRotateSpeed = 40, defaultTravelTime = 0.5f, spawnDistanceToCenter = 25;
    public float explosionHeight, explosionWidth;

    /// <summary>Those that are seen to fall, for the two ends of the strip.</summary>
    public SceneObject[] bombs = [];

    Vector3 _startPosition, _targetPositionElevated;
    float _counter, _travelDuration;
    int bombsDropped, _leaveDirection;
    bool _completedDuration, _leavingBattlefield;

    public override void SetupSpellStat()
    {
        base.SetupSpellStat();
        (explosionHeight, explosionWidth) = (_statController!.ExplosionHeight, _statController.ExplosionWidth);
    }

    public override void SetupSpellServer(string cardName, int team, Vector3 targetPosition)
    {
        base.SetupSpellServer(cardName, team, targetPosition);
        var behind = team == 2 ? -spawnDistanceToCenter : spawnDistanceToCenter;
        SetFlight(new(targetPosition.X, flyHeight, SceneSetupManager.GameOrigin.Z + behind),
            targetPosition with { Y = flyHeight });
        SendSpellEvent(cardName, _targetPositionElevated, _startPosition);
    }

    public override void SetupSpellClient(Vector3 targetPosition, Vector3 spawnPosition)
    {
        base.SetupSpellClient(targetPosition, spawnPosition);
        SetFlight(spawnPosition, targetPosition);
    }

    void SetFlight(Vector3 start, Vector3 target)
    {
        (_startPosition, _targetPositionElevated, Self.Position) = (start, target, start);
        _travelDuration = defaultTravelTime + Vector3.Distance(start, target) / travelSpeed;
        _leaveDirection = start.X > 0 ? -1 : 1;
        SetupSpellStat(); // its reach
        MarkTarget(target, explosionWidth, explosionHeight);
        Self.Rotation = Angles.Yaw(_myTeam == 2 ? 0 : 180);
    }

    protected override void OnUpdate()
    {
        var seconds = World.Time.Delta;
        _counter += seconds;
        if (_leavingBattlefield) Leave(seconds);
        else Self.Position = Vector3.Lerp(_startPosition, _targetPositionElevated,
            Math.Clamp(_counter / _travelDuration, 0, 1));
        DropBombs();
        if (_counter < _travelDuration || _completedDuration) return;
        _completedDuration = true;
        if (IsServer) ExplodeServer();
        _leavingBattlefield = IsClient;
        if (!IsClient) Self.Destroy();
    }

    void Leave(float seconds)
    {
        Self.Rotation *= Angles.Yaw(leaveRotateSpeed * seconds * _leaveDirection);
        Self.Position += Vector3.Transform(Vector3.UnitZ, Self.Rotation) * travelSpeed * seconds;
        if (Math.Abs(Self.Position.X) <= FieldEdge) return;
        LeaveTrail(5);
        Self.Destroy();
    }

    void DropBombs()
    {
        if (bombsDropped == dropsAt.Length || _travelDuration - _counter >= dropsAt[bombsDropped]) return;
        if (!IsClient) bombsDropped++;
        else if (bombsDropped < bombs.Length) Drop(bombs[bombsDropped], Ground(blastsAt[bombsDropped++ * 2]));
        else if (++bombsDropped == dropsAt.Length) StartRoutine(ShowBlasts());
    }

    /// <summary>A place in the middle of the strip, from its near end at -1 to its far end at 1.</summary>
    Vector3 Ground(float share) => _targetPositionElevated with
    {
        Y = 0,
        Z = _targetPositionElevated.Z + share * explosionHeight / 2 * (_myTeam == 2 ? 1 : -1),
    };

    /// <summary>It lands with the first blast.</summary>
    void Drop(SceneObject bomb, Vector3 place)
    {
        var seconds = _travelDuration - _counter - dropsAt[^1];
        bomb.SetParent(null);
        bomb.Active = true;
        bomb.MoveTo(Axis.Z, place.Z, seconds);
        bomb.MoveTo(Axis.Y, place.Y, seconds, Ease.InQuad).Then(bomb.Destroy);
    }

    IEnumerator<Wait> ShowBlasts()
    {
        foreach (var share in blastsAt)
        {
            ShowBlast(Ground(share));
            yield return Wait.Seconds(BetweenBlasts);
        }
    }

    void ExplodeServer()
    {
        foreach (var unit in ServerUnitManager.Instance.EnemiesInRectangleArea(_targetPositionElevated, explosionWidth,
            explosionHeight, _myTeam, excludeObjectives: false, outputAllUnits: false))
        {
            if (unit.Get<AgentMovementModule>() is { } legs) Push(legs, PushDistance);
            Hit(unit);
        }
    }
}
