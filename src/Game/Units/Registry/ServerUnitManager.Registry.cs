namespace GameCore.Multiplayer;

/// <summary>Who is on the field, by team.</summary>
public sealed partial class ServerUnitManager : AutoGlobalEventListenerSingleton<ServerUnitManager>
{
    /// <summary>In the order in which the teams came.</summary>
    public readonly List<TeamUnits> AllTeamUnits = [];

    public void RegisterUnitWithTeam(NetworkEntity entity, int teamId)
    {
        if (GetTeamUnits(teamId) is not { } team) AllTeamUnits.Add(team = new(teamId));
        team.Add(entity);
    }

    public void UnRegisterUnitWithTeam(NetworkEntity entity, int teamId)
    {
        if (GetTeamUnits(teamId) is { } team) team.Remove(entity);
        else Log.Error($"Cant find TeamUnits Object with given teamId: ({teamId})");
    }

    public TeamUnits? GetTeamUnits(int teamIdRequested)
    {
        foreach (var team in AllTeamUnits)
            if (team.TeamId == teamIdRequested) return team;
        return null;
    }

    /// <summary>The towers and bases of all teams.</summary>
    public List<BasicUnitBehaviour?> AllObjectives =>
        [.. from team in AllTeamUnits from entity in team.AllUnits
            where TeamUnits.IsTowerOrBase(entity.Name) select entity.Get<BasicUnitBehaviour>()];

    /// <summary>
    /// Makes a networked unit for a team, with the numbers of the card that brought it, or of its own name.
    /// </summary>
    public NetworkEntity SummonUnit(int templateId, Vector3 spawnPosition, Quaternion rotation, int teamId,
        string? unitName)
    {
        var entity = Network.Current.Entities.Instantiate(templateId, spawnPosition, rotation);
        Prepare(entity, teamId, unitName);
        // One that comes underground registers itself when it is there.
        if (entity.Get<BasicUnitBehaviour>() is not { dontSubscribeToObjectiveTargetManagerOnAttach: true })
            RegisterUnitWithTeam(entity, teamId);
        return entity;
    }

    /// <summary>Leaves a bomb on the field. Whoever leaves it arms it.</summary>
    public SceneObject Summon(Template prefab, Vector3 spawnPosition)
    {
        var bomb = prefab.Instantiate(spawnPosition);
        bomb.Require<TimedBombController>().SetupBombServer(prefab.Name, spawnPosition);
        return bomb;
    }

    /// <summary>Gives a new entity to a team, turns it to face the enemy and wakes its parts.</summary>
    static void Prepare(NetworkEntity entity, int teamId, string? unitName)
    {
        if (entity.State is IUnitState state) state.Team = teamId;
        entity.Get<ServerStatController>()?.SetupStatController(teamId, unitName);
        if (ServerPlayerManager.Instance?.IndexOfPlayer(teamId) == 1) entity.Self.Rotation *= Angles.Yaw(180);
        entity.Get<DragDropController>()?.ExitDragStateServer();
    }
}
