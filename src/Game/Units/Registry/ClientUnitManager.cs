/*
 * Keeps a client's lists of units by team and answers questions about who is near and who has
 * crossed the middle. RegisterUnitWithTeam and UnRegisterUnitWithTeam keep both lists in step:
 * card units stand in AllSpawnedUnits and AllTeamUnits, the rest only in the latter. Searches by
 * range or closeness run over AllTeamUnits and skip units that no longer exist. Registering a card
 * unit also steers the camera. The event for a crossing enemy lives in the world's slot, apart
 * from the instance.
 */
namespace Units;

/// <summary>The units of each team as a client sees them. A match server has none.</summary>
public sealed class ClientUnitManager : AutoSingleton<ClientUnitManager>
{
    sealed class State
    {
        public event Action? Passes;
        public void Tell() => Passes?.Invoke();
    }

    /// <summary>An enemy has come over to the player's half.</summary>
    public static event Action OnEnemyPassesIntoPlayerSpace
    {
        // The handler is kept by the world that is current now, so it has to be removed while that
        // same world is current.
        add => World.Current.Slot<State>().Passes += value;
        remove => World.Current.Slot<State>().Passes -= value;
    }

    public static void InvokeEnemyPassesIntoPlayerSpace() => World.Current.Slot<State>().Tell();

    /// <summary>By team: units that came from cards, and everything that stands on the field.</summary>
    public readonly List<TeamUnits> AllSpawnedUnits = [], AllTeamUnits = [];

    static int OwnId => ClientPlayerManager.MyPlayerInfo?.Id ?? 0;
    static int EnemyId => ClientPlayerManager.EnemyPlayerInfo?.Id ?? 0;

    protected override void OnInitiate()
    {
        if (Architecture.IsStandaloneServer) Destroy();
    }

    /// <summary>
    /// Makes the team at its first mention, so callers never get null. Unregistering uses Find
    /// instead, and so adds no empty teams.
    /// </summary>
    static TeamUnits Of(List<TeamUnits> teams, int teamId)
    {
        if (teams.Find(team => team.TeamId == teamId) is { } known) return known;
        var made = new TeamUnits(teamId);
        teams.Add(made);
        return made;
    }

    public void RegisterUnitWithTeam(BasicUnitBehaviour bub, int teamId)
    {
        if (bub.IsCardUnit)
        {
            Of(AllSpawnedUnits, teamId).Add(bub.Entity!);
            if (teamId == EnemyId) bub.IsEnemyUnit = true;
            // Runs before the unit joins AllTeamUnits, so the check for enemies in the player's
            // half does not count the newcomer yet.
            Follow(bub, teamId);
        }
        Of(AllTeamUnits, teamId).Add(bub.Entity!);
    }

    /// <summary>The camera goes with the player's newest unit, unless his own half needs him.</summary>
    void Follow(BasicUnitBehaviour bub, int teamId)
    {
        if (CameraUnitFollowManager.Instance is not { } camera) return;
        if (IsThereAnEnemyUnitInOurSpace()) camera.GoToDefaultPosition(fast: false);
        else if (teamId == OwnId) camera._followingUnit = bub.Self;
    }

    public void UnRegisterUnitWithTeam(BasicUnitBehaviour bub, int teamId)
    {
        if (bub.Get<NetworkEntity>() is not { } entity) return;
        if (bub.IsCardUnit) AllSpawnedUnits.Find(team => team.TeamId == teamId)?.Remove(entity);
        AllTeamUnits.Find(team => team.TeamId == teamId)?.Remove(entity);
    }

    public TeamUnits MyTeamSpawnedUnits(int teamId) => Of(AllSpawnedUnits, teamId);

    // ---- Who is where. Ranges are measured on the ground; the closest one is found through the air. ----

    IEnumerable<NetworkEntity> Entities(Predicate<int> ofTeam) =>
        from team in AllTeamUnits where ofTeam(team.TeamId) from unit in team.AllUnits where unit.Exists() select unit;

    /// <summary>
    /// Entities without a BasicUnitBehaviour drop out, since OfType skips nulls. The result is a
    /// new list, so units may be registered or removed while a caller walks through it.
    /// </summary>
    static List<BasicUnitBehaviour> Units(IEnumerable<NetworkEntity> entities) =>
        [.. entities.Select(entity => entity.Get<BasicUnitBehaviour>()).OfType<BasicUnitBehaviour>()];

    public List<BasicUnitBehaviour> AlliesInRange(Vector3 position, int myTeamId, float range) =>
        Units(Entities(team => team == myTeamId).Where(unit => IsUnitInRange(position, unit.Self.Position, range)));

    /// <summary>
    /// Enemies are the units of every team but the given one, not just those of EnemyId.
    /// </summary>
    public List<BasicUnitBehaviour> EnemiesInRange(Vector3 position, int myTeamId, float range) =>
        Units(Entities(team => team != myTeamId).Where(unit => IsUnitInRange(position, unit.Self.Position, range)));

    public List<BasicUnitBehaviour> AllEnemies(int myTeamId) => Units(Entities(team => team != myTeamId));

    /// <summary>
    /// The edge belongs to the range: at distance 5 a unit is within range 5.
    /// </summary>
    public bool IsUnitInRange(Vector3 position, Vector3 otherUnitPosition, float range) =>
        Vector2.Distance(position.ToVector2(), otherUnitPosition.ToVector2()) <= range;

    public NetworkEntity? ClosestEnemyUnit(Vector3 myPosition, int myTeamId) =>
        ClosestChainEnemyUnit(myPosition, myTeamId, []);

    /// <summary>
    /// The caller lists those already in the chain, and they are passed over; the result is null
    /// when nobody else is left.
    /// </summary>
    public NetworkEntity? ClosestChainEnemyUnit(Vector3 myPosition, int myTeamId, List<NetworkEntity> chainedObjects) =>
        Closest(myPosition, Entities(team => team != myTeamId).Where(unit => !chainedObjects.Contains(unit)));

    /// <summary>A companion of another card, who fights in one way only.</summary>
    public Task<NetworkEntity?> ClosestAllyForCombo(Vector3 myPosition, int myTeamId, SceneObject goToMakeComboWith) =>
        Task.FromResult(Closest(myPosition, Entities(team => team == myTeamId).Where(unit =>
            !TeamUnits.IsTowerOrBase(unit.Name) && unit.Name != goToMakeComboWith.Name
            && unit.Get<BasicUnitBehaviour>() is { DamageTypes.Count: <= 1 })));

    /// <summary>Of equally close ones the last.</summary>
    static NetworkEntity? Closest(Vector3 place, IEnumerable<NetworkEntity> entities)
    {
        // Starting from infinity lets the first entity win, and an empty sequence gives null.
        // Squared distances order just as plain ones do: with 9, 4 and 4 the third entity is
        // returned.
        var (closest, least) = ((NetworkEntity?)null, float.PositiveInfinity);
        foreach (var entity in entities)
            if (Vector3.DistanceSquared(entity.Self.Position, place) is var distance && distance <= least)
                (closest, least) = (entity, distance);
        return closest;
    }

    // ---- The two halves ----

    NetworkEntity? BaseOf(int teamId) => AllTeamUnits.Find(team => team.TeamId == teamId)?.AllUnits
        .FirstOrDefault(static unit => unit.Exists() && unit.Name.Contains("Base", StringComparison.Ordinal));

    /// <summary>
    /// Null until a unit of the team whose name contains "Base", in exactly that case, has been
    /// registered, and again once it is gone.
    /// </summary>
    public SceneObject? GetBaseTowerTransform() => BaseOf(OwnId)?.Self;
    public SceneObject? GetEnemyBaseTowerTransform() => BaseOf(EnemyId)?.Self;

    /// <summary>
    /// Also false while the enemy team, the player's base or the camera's middle point is missing.
    /// </summary>
    public bool IsThereAnEnemyUnitInOurSpace()
    {
        if (AllTeamUnits.Find(static team => team.TeamId == EnemyId) is not { } enemies) return false;
        if (BaseOf(OwnId) is not { } own || CameraUnitFollowManager.Instance?.worldZeroTransform is not { } middle)
            return false;
        // The base may lie on either side of the middle, hence Min and Max. With the base at Z -20
        // and the middle at 0, an enemy at -5 counts, while one at 5 or behind the base at -25
        // does not.
        var (one, other) = (own.Self.Position.Z, middle.Position.Z);
        return enemies.SpawnedUnits.Exists(unit => unit.Exists()
            && unit.Self.Position.Z.IsBetween(Math.Min(one, other), Math.Max(one, other)));
    }
}
