namespace Units;

/// <summary>
/// A spell that is thrown from the caster's main base. Server and clients fly it each by their own clock.
/// </summary>
public abstract class LobbedSpell : SpellBase
{
    const float PeakHeight = 10, ShortestFlight = 0.5f;

    float _counter;
    protected float _maxHeight, _travelDuration;
    protected Vector3 _startPosition, _targetPosition, _lastFramePosition;
    bool _serverExploded, _clientExploded;

    public override void SetupSpellServer(string cardName, int team, Vector3 targetPosition)
    {
        base.SetupSpellServer(cardName, team, targetPosition);
        var main = ObjectiveTargetManager.Instance.TeamObjectivesList.Find(objectives =>
            objectives.teamId == team)?.mainBase;
        var start = main.OrNone() is { } own ? (own.BombSpawnPosition ?? own.Self).Position : default;
        SetFlight(start, targetPosition);
        SendSpellEvent(cardName, targetPosition, start);
    }

    public override void SetupSpellClient(Vector3 targetPosition, Vector3 spawnPosition)
    {
        base.SetupSpellClient(targetPosition, spawnPosition);
        SetFlight(spawnPosition, targetPosition);
    }

    void SetFlight(Vector3 start, Vector3 target)
    {
        var seconds = Vector3.Distance(start, target) / travelSpeed;
        (_maxHeight, _travelDuration) = (seconds + PeakHeight, seconds + ShortestFlight);
        (_startPosition, _targetPosition, _lastFramePosition) = (start, target, start);
        Self.Position = start;
        SetupSpellStat(); // its reach
        MarkTarget(target, explosionRange, explosionRange);
        OnThrown();
    }

    protected virtual void OnThrown() { }

    protected override void OnFixedStep()
    {
        if (_serverExploded || _clientExploded || _travelDuration == 0) return;
        _counter += Clock.FixedStep;
        Fly(_counter / _travelDuration);
        if (_counter < _travelDuration - 1e-4f) return;
        if (IsServer && !_serverExploded)
        {
            _serverExploded = true;
            ExplodeServer();
        }
        if (!IsClient || _clientExploded) return;
        _clientExploded = true;
        ExplodeClient();
    }

    protected virtual void Fly(float share)
    {
        var place = Extensions.SampleParabola(_startPosition, _targetPosition, _maxHeight, share);
        var way = place - _lastFramePosition;
        if (way.LengthSquared() > 1e-8f) Self.Rotation = Angles.Look(way);
        Self.Position = _lastFramePosition = place;
    }

    protected abstract void ExplodeServer();

    /// <summary>Where one process is both, the server's half ends the object; it may go on hurting when nothing of it is left to see.</summary>
    protected virtual void ExplodeClient()
    {
        ShowBlast(Self.Position with { Y = 0 }); // its last step may have taken it into the ground, which would hide what lies there
        LeaveTrail(5);
        if (!Architecture.IsSingleplayer) Self.Destroy();
        else if (Self.Find("Body") is { } body) body.Active = false;
    }
}
