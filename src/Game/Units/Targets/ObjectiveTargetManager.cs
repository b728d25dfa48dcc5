namespace Units;

/// <summary>
/// Answers units that ask whom to attack and where to go, by the rules of the mode. Nothing is changed by it.
/// </summary>
public interface IObjectiveTargetManager
{
    /// <summary>Every unit on the server, in the order of their coming.</summary>
    UnitList AllUnits { get; }
    List<BasicUnitBehaviour> AllUnitsWithoutObjectives { get; }
    List<TeamObjectives> TeamObjectivesList { get; }
    BasicUnitBehaviour? ClosestEnemyObjective(Vector3 position, TeamObjectives opponentObjectives);

    /// <summary>The tower or base that a unit should go for.</summary>
    BasicUnitBehaviour? FindNextObjective(int teamid, Vector3 pos);
    BasicUnitBehaviour? ClosestEnemyUnit(Vector3 position, int teamId, bool includeFlying, bool includeHidden,
        string seekingUnitname, bool includeObjectives);
    BasicUnitBehaviour? ClosestEnemyBuilding(Vector3 position, int teamId);
    BasicUnitBehaviour? ClosestEnemySoldier(Vector3 position, int teamId, bool includeFlying, bool includeHidden);
    BasicUnitBehaviour? GetClosestUnit(IReadOnlyList<BasicUnitBehaviour> units, Vector3 point);
}

/// <summary>Makes the rules of the current mode exist in its scene.</summary>
public sealed class ObjectiveTargetManager : ModifiedScenelet
{
    public static IObjectiveTargetManager Instance => GameModeManager.CurrentGameMode == GameMode.CaptureArea
        ? CaptureAreaObjectiveTargetManager.Instance
        : ClashObjectiveTargetManager.Instance;

    protected override void OnCreated() => _ = Instance;
}

/// <summary>Units that belong to others and are of certain kinds.</summary>
readonly record struct Wanted(int Team, int Kinds, bool Objectives) : UnitIndex.IFilter
{
    public bool Takes(in UnitIndex.Item item) => item.Team != Team
        && (Kinds >> (int)item.Unit!.unitType & 1) != 0 && (Objectives || !item.Unit.isObjective);
}

/// <summary>The rules that both modes share.</summary>
public abstract class ObjectiveTargets<T> : AutoSingleton<T>, IObjectiveTargetManager
    where T : ObjectiveTargets<T>, new()
{
    const int Building = 1 << (int)UnitTypes.Building;

    public UnitList AllUnits { get; } = new();
    public List<BasicUnitBehaviour> AllUnitsWithoutObjectives => [.. AllUnits.Where(static unit => !unit.IsObjective)];
    public List<TeamObjectives> TeamObjectivesList { get; } = [];

    /// <summary>The point of the field that its halves are counted from.</summary>
    public Vector3 GameOrigin { get; set; }

    public abstract BasicUnitBehaviour? ClosestEnemyObjective(Vector3 position, TeamObjectives opponentObjectives);
    public abstract BasicUnitBehaviour? FindNextObjective(int teamid, Vector3 pos);

    protected TeamObjectives? OpponentOf(int team)
    {
        foreach (var objectives in TeamObjectivesList)
            if (objectives.teamId != team) return objectives;
        return null;
    }

    static int Kinds(bool flying, bool hidden) =>
        ~((flying ? 0 : 1 << (int)UnitTypes.FlyingSoldier) | (hidden ? 0 : 1 << (int)UnitTypes.HiddenGround));

    public BasicUnitBehaviour? ClosestEnemyUnit(Vector3 position, int teamId, bool includeFlying, bool includeHidden,
        string seekingUnitname, bool includeObjectives)
    {
        var wanted = new Wanted(teamId, Kinds(includeFlying, includeHidden), Objectives: false);
        var unit = AllUnits.Closest(position, wanted);
        return includeObjectives ? Closer(position, unit, FindNextObjective(teamId, position)) : unit;
    }

    public BasicUnitBehaviour? ClosestEnemyBuilding(Vector3 position, int teamId) => Closer(position,
        AllUnits.Closest(position, new Wanted(teamId, Building, Objectives: false)),
            FindNextObjective(teamId, position));

    public BasicUnitBehaviour? ClosestEnemySoldier(Vector3 position, int teamId, bool includeFlying,
        bool includeHidden) =>
        AllUnits.Closest(position,
            new Wanted(teamId, Kinds(includeFlying, includeHidden) & ~Building, Objectives: true));

    public BasicUnitBehaviour? GetClosestUnit(IReadOnlyList<BasicUnitBehaviour> units, Vector3 point)
    {
        BasicUnitBehaviour? closest = null;
        for (var i = 0; i < units.Count; i++) closest = Closer(point, closest, units[i]);
        return closest;
    }

    /// <summary>The closer of two on the ground; the first if they are equally close.</summary>
    protected static BasicUnitBehaviour? Closer(Vector3 point, BasicUnitBehaviour? first, BasicUnitBehaviour? second)
    {
        if (first is null || second is null) return first ?? second;
        return Distance(second) < Distance(first) ? second : first;

        float Distance(BasicUnitBehaviour unit) =>
            Vector2.DistanceSquared(unit.Self.Position.ToVector2(), point.ToVector2());
    }

    protected static BasicUnitBehaviour? CloserAlive(Vector3 point, BasicUnitBehaviour? first,
        BasicUnitBehaviour? second) =>
        TeamObjectives.IsAlive(second) ? Closer(point, first, second) : first;
}

/// <summary>Each side defends a base and two towers. Where a tower has fallen, the way to the base is free.</summary>
public sealed class ClashObjectiveTargetManager : ObjectiveTargets<ClashObjectiveTargetManager>
{
    public override BasicUnitBehaviour? ClosestEnemyObjective(Vector3 position, TeamObjectives opponentObjectives)
    {
        var closest = CloserAlive(position, null, opponentObjectives.mainBase);
        closest = CloserAlive(position, closest, opponentObjectives.leftTower);
        return CloserAlive(position, closest, opponentObjectives.rightTower);
    }

    public override BasicUnitBehaviour? FindNextObjective(int teamid, Vector3 pos)
    {
        if (OpponentOf(teamid) is not { } opponent) return null;
        var isFar = opponent.mainBase.Exists() && opponent.mainBase.Self.Position.Z > GameOrigin.Z;
        // Exactly in the middle counts as the side that is left for whoever comes.
        var isLeft = isFar ? pos.X <= GameOrigin.X : pos.X < GameOrigin.X;
        return TeamObjectives.IsAlive(isLeft ? opponent.leftTower : opponent.rightTower)
            ? ClosestEnemyObjective(pos, opponent)
            : opponent.mainBase.OrNone();
    }
}

/// <summary>Each side defends a base and the towers that it has built on captured ground.</summary>
public sealed class CaptureAreaObjectiveTargetManager : ObjectiveTargets<CaptureAreaObjectiveTargetManager>
{
    public override BasicUnitBehaviour? ClosestEnemyObjective(Vector3 position, TeamObjectives opponentObjectives)
    {
        var closest = CloserAlive(position, null, opponentObjectives.mainBase);
        foreach (var tower in opponentObjectives.capturableTowers) closest = CloserAlive(position, closest, tower);
        return closest;
    }

    public override BasicUnitBehaviour? FindNextObjective(int teamid, Vector3 pos)
    {
        if (OpponentOf(teamid) is not { } opponent) return null;
        return IsWayFree(opponent.capturableTowers, pos.X - GameOrigin.X)
            ? opponent.mainBase.OrNone()
            : ClosestEnemyObjective(pos, opponent);
    }

    /// <summary>
    /// Whether all towers were on the unit's own side of the field, and none of them stands any more.
    /// </summary>
    bool IsWayFree(List<BasicUnitBehaviour> towers, float side)
    {
        if (side == 0) return false;
        foreach (var tower in towers)
            if (TeamObjectives.IsAlive(tower) || (tower.Self.Position.X - GameOrigin.X) * side <= 0) return false;
        return true;
    }

    /// <summary>Whether a team has anybody on foot or in the air beyond a line across the field.</summary>
    public bool CheckTeamUnitsPastZCoordinate(float zCoord, int teamID, bool directionIsForward)
    {
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
        {
            if (unit.UnitType is UnitTypes.Building or UnitTypes.HiddenGround || unit.State.Team != teamID) continue;
            var z = unit.Self.Position.Z;
            if (directionIsForward ? z > zCoord : z < zCoord) return true;
        }
        return false;
    }
}
