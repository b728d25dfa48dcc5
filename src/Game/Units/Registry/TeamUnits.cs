namespace Units;

/// <summary>The entities that one team has on the field, in the order in which they came.</summary>
public sealed class TeamUnits(int teamId)
{
    readonly List<NetworkEntity> allUnits = [];
    List<NetworkEntity>? sideTowers;
    NetworkEntity? mainTower;

    public int TeamId { get; private set; } = teamId;
    public IReadOnlyList<NetworkEntity> AllUnits => allUnits;

    /// <summary>Counts who has come and gone.</summary>
    internal int Changes { get; private set; }

    internal void Add(NetworkEntity entity)
    {
        allUnits.Add(entity);
        Changes++;
    }

    internal void Remove(NetworkEntity entity)
    {
        if (allUnits.Remove(entity)) Changes++;
    }

    internal void ListIn(UnitIndex index)
    {
        foreach (var entity in allUnits)
            if (entity.Exists()) index.Add(entity.Self, entity.Get<BasicUnitBehaviour>(), TeamId);
    }

    // Towers and bases are told from other units by the names of their templates.
    static bool IsTower(string name) => name.Contains("TowerBlue", StringComparison.Ordinal);
    static bool IsBase(string name) => name.Contains("BaseBlue", StringComparison.Ordinal);
    public static bool IsTowerOrBase(string name) => IsTower(name) || IsBase(name);

    /// <summary>The towers that the team has when they are first asked for.</summary>
    public List<NetworkEntity> SideTowers => sideTowers ??= [.. allUnits.Where(unit => IsTower(unit.Name)).Take(2)];

    public NetworkEntity? MainTower =>
        mainTower.OrNone() ?? (mainTower = allUnits.Find(static unit => unit.Exists() && IsBase(unit.Name)));

    /// <summary>All but towers and base.</summary>
    public List<NetworkEntity> SpawnedUnits => allUnits.FindAll(static unit => !IsTowerOrBase(unit.Name));

    /// <summary>The player has come back under another id.</summary>
    public void SetNewTeam(int teamId)
    {
        TeamId = teamId;
        Changes++;
        foreach (var unit in allUnits)
            if (unit.State is IUnitState state) state.Team = teamId;
    }
}
