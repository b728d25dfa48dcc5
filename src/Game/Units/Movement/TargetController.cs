namespace Units;

/// <summary>Whom a unit is after. Dead ones are nobody.</summary>
public sealed class TargetController : Scenelet
{
    readonly HashSet<BasicUnitBehaviour> watched = [];
    BasicUnitBehaviour? _targetedUnit;

    /// <summary>When one whom the unit was once after dies, it drops its present target too, and looks anew.</summary>
    public BasicUnitBehaviour? Target
    {
        get
        {
            if (_targetedUnit is not null && (_targetedUnit.IsDestroyed || _targetedUnit.IsDead)) _targetedUnit = null;
            return _targetedUnit;
        }
        set
        {
            _targetedUnit = value.OrNone();
            if (_targetedUnit is not null && watched.Add(_targetedUnit)) _targetedUnit.OnDeath += TargetDied;
        }
    }

    public SceneObject? TargetTransform => Target?.Self;

    public void TargetDied() => _targetedUnit = null;

    protected override void OnDestroyed()
    {
        foreach (var unit in watched) unit.OnDeath -= TargetDied;
    }
}
