namespace Units;

/// <summary>Tells the match when a tower or a base has fallen. With a base fall its towers.</summary>
public sealed class ObjectiveDeathController : Scenelet
{
    public enum ObjectiveType { Base, Tower }

    public ObjectiveType objectiveType;

    BasicUnitBehaviour _bub = null!;

    /// <summary>The tower falls only because its base has fallen.</summary>
    public bool RespectiveMainBaseDestroyed { get; set; }

    protected override void OnStart()
    {
        if (!Architecture.IsServer) return;
        _bub = Self.Require<BasicUnitBehaviour>();
        _bub.OnDeath += objectiveType == ObjectiveType.Tower ? TowerDied : BaseDied;
    }

    void TowerDied()
    {
        if (GameModeManager.CurrentGameMode == GameMode.Clash)
            ServerMatchManager.Instance?.RegisterTowerDestroyed(_bub.State.Team, Self.Position.X > 0,
                RespectiveMainBaseDestroyed);
    }

    void BaseDied()
    {
        var team = _bub.State.Team;
        foreach (var entry in ServerUnitManager.Instance.AllTeamUnits)
            if (entry.TeamId == team)
                foreach (var tower in entry.SideTowers)
                    if (tower.OrNone()?.Get<BasicUnitBehaviour>() is { IsDead: false, CurrentHp: > 0 } unit) Fell(unit);
        ServerMatchManager.Instance?.RegisterBaseDestroyed(team);
    }

    static void Fell(BasicUnitBehaviour tower)
    {
        if (tower.Get<ObjectiveDeathController>() is { } death) death.RespectiveMainBaseDestroyed = true;
        tower.TakeDamage(new(tower.CurrentHp, tower.DamageTypes, tower.Self, tower.DamageSourceTypeTag), false);
    }
}
