using GameCore.Bots;

namespace GameCore.Multiplayer;

/// <summary>How a mode sets its battlefield up.</summary>
public interface ISceneSetupManager
{
    /// <summary>This process has finished the scene.</summary>
    bool SetupCompleted { get; set; }

    /// <summary>The main round has begun, and all that stands from its beginning stands.</summary>
    bool StartGameSetupCompleted { get; set; }
    bool WasServer { get; set; }
    Vector3 GameOrigin { get; }
    Vector3 AllyBasePos { get; }
    Vector3 EnemyBasePos { get; }

    void OnEvent(GameStartEvent evnt);
    void OnEvent(ConstructUnitEvent evnt);
    void SetupServer();
    void SetupTeamTowers();
    void SetupEnergyControllers();

    /// <summary>
    /// The nearest point to a wish where a player, counted from 0, may play a card; without one, where any may go.
    /// </summary>
    Vector3 MoveIntoPlayArea(Vector3 point, Card? card, int player);
}

/// <summary>What both modes do alike.</summary>
public abstract class ModeSceneSetup<T> : SingletonBase<T>, ISceneSetupManager where T : ModeSceneSetup<T>
{
    public bool SetupCompleted { get; set; }
    public bool StartGameSetupCompleted { get; set; }
    public bool WasServer { get; set; }

    public Vector3 GameOrigin => SceneSetupManager.GameOrigin;
    public Vector3 AllyBasePos => BaseSpot(1).Position;
    public Vector3 EnemyBasePos => BaseSpot(0).Position;

    protected static SceneLayoutManager Layout => SceneLayoutManager.Instance;
    protected static List<PlayerInfo> Players => ServerPlayerManager.Instance?.playerInfos ?? [];

    /// <summary>Where a player's main base stands.</summary>
    protected abstract SceneObject BaseSpot(int player);

    /// <summary>Puts a player's towers and base on the field.</summary>
    protected abstract TeamObjectives SetupTeam(int player, int team);

    public abstract Vector3 MoveIntoPlayArea(Vector3 point, Card? card, int player);

    public void SetupServer()
    {
        SceneSetupManager.ServerManagersPrefab?.Instantiate();
        ServerEnergyController.ResetControllers();
        foreach (var player in Players)
            Network.Current.Entities.Instantiate(ZarnPrefabs.EnergyController).Self.Require<ServerEnergyController>().TeamID = player.Id;
        CheckPrepareBotPlayer();
        SetupCompleted = WasServer = true;
    }

    /// <summary>A player who is a bot plays by itself from here on.</summary>
    static void CheckPrepareBotPlayer()
    {
        if (ServerPlayerManager.Instance is not { CurrentBotProfile: { } profile } players) return;
        if (players.playerInfos.Find(static player => player.IsBot) is { } bot) BotBrain.Add(bot.Id, profile);
    }

    public void OnEvent(GameStartEvent evnt)
    {
        if (evnt.GameStartToken is not { StartType: GameStartType.MainRound }) return;
        if (Architecture.IsServer) SetupServerRound();
        if (Architecture.IsClient)
            ClientEnergyController.Setup(SceneSetupManager.MaxEnergy, SceneSetupManager.SecondsPerEnergy);
        StartGameSetupCompleted = true;
    }

    protected virtual void SetupServerRound()
    {
        SetupTeamTowers();
        SetupEnergyControllers();
    }

    public virtual void OnEvent(ConstructUnitEvent evnt) { }

    public void SetupTeamTowers()
    {
        for (var player = 0; player < Players.Count; player++)
            ObjectiveTargetManager.Instance.TeamObjectivesList.Add(SetupTeam(player, Players[player].Id));
    }

    protected static BasicUnitBehaviour Summon(int template, SceneObject? spot, int team) => ServerUnitManager.Instance
        .SummonUnit(template, spot!.Position, Quaternion.Identity, team, null).Self.Require<BasicUnitBehaviour>();

    public void SetupEnergyControllers()
    {
        foreach (var controller in ServerEnergyController.Instances)
            controller.Setup(SceneSetupManager.StartEnergy, SceneSetupManager.MaxEnergy,
                SceneSetupManager.SecondsPerEnergy,
                SceneSetupManager.QueueEnergyPercentage);
    }
}
