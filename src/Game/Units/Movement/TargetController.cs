namespace Units;

/// <summary>Whom a unit is after. Dead ones are nobody.</summary>
public sealed class TargetController : Scenelet
{
    readonly HashSet<BasicUnitBehaviour> watched = [];
    readonly Action whenTargetDies;
    BasicUnitBehaviour? _targetedUnit;

    public TargetController() => whenTargetDies = TargetDied;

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
            if (_targetedUnit is null || !watched.Add(_targetedUnit)) return;
            _targetedUnit.OnDeath += whenTargetDies;
            watched.RemoveWhere(static unit => unit.IsDestroyed); // or a tower would remember all whom it has shot
        }
    }

    public SceneObject? TargetTransform => Target?.Self;

    public void TargetDied() => _targetedUnit = null;

    protected override void OnDestroyed()
    {
        foreach (var unit in watched) unit.OnDeath -= whenTargetDies;
        watched.Clear();
        _targetedUnit = null;
    }
}
