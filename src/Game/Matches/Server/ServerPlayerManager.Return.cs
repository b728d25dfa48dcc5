namespace GameCore.Multiplayer;

/// <summary>Who loses the connection keeps the place in a running match, and may come back to it.</summary>
public sealed partial class ServerPlayerManager
{
    protected override void OnDisconnected(Connection connection)
    {
        if (!isOnDuty || GetUserInfoByConnectionID(connection.Id) is null) return;
        var player = GetPlayerInfoByConnectionId(connection.Id)!;
        Note($"{player.Name} has lost the connection");
        if (IsMatchMakingDone) SendDisconnectEvent(player);
        else RemovePlayerDataByConnectionID(connection.Id);
        player.IsConnected = player.LoadedGameScene = false;
        if (playerInfos.TrueForAll(static player => player.IsBot || !player.IsConnected)) _ = CloseAndShutdown();
        else if (IsMatchMakingDone && !IsSessionEnded) KeepPlace(player);
    }

    void KeepPlace(PlayerInfo player)
    {
        ReserveSlotToPlayer(player.Name);
        TellPlayers();
    }

    static void SendDisconnectEvent(PlayerInfo player)
    {
        if (ServerMatchManager.Instance is not { GetHistoryDto: { } history, GamePlaying: true }) return;
        AnalyticManager.Instance.HandleBattleDisconnectEvent();
        AnalyseService.Instance.PlayerDisconnectLog(new()
        {
            UserId = player.UserID, MatchId = history.Id, DisconnectTime = ServerMatchManager.GetCurrentTime(),
        });
    }

    void TellPlayers() => GameStateProgressEvent.Post(new GameplayProgressToken
    {
        GameInfoByteArray = Record(), ChangeType = ProgressChangeType.PlayerInfoChanged,
    });

    /// <summary>Nobody is left. The backend still hears how it ended.</summary>
    async Task CloseAndShutdown()
    {
        Note("No player is left, shutting down.");
        if (IsMatchMakingDone) await ServerMatchManager.Instance.SendHistoryEndEventBeforeShutdown();
        ShutdownServer();
    }

    void OnPlayerReconnected(PlayerInfo player, Connection connection)
    {
        GetUserInfoByConnectionID(player.Id)!.ConnectionId = connection.Id;
        SetUnitOwnersForNewID(player.Id, connection.Id);
        (player.Id, player.IsConnected) = (connection.Id, true);
        MakeRoomPrivate();
        Note($"{player.Name} has come back");
        MatchmakingCompleteEvent.Post(connection, new PlayerInfoUpdaterToken { GameInfoByteArray = Record() });
        TellPlayers();
    }

    /// <summary>All that belonged to a player's old connection belongs to the new one.</summary>
    public static void SetUnitOwnersForNewID(int oldPlayerId, int newPlayerId)
    {
        if (oldPlayerId == newPlayerId || !SceneSetupManager.CurrentInstance.SetupCompleted) return;
        ServerUnitManager.Instance.GetTeamUnits(oldPlayerId)?.SetNewTeam(newPlayerId);
        foreach (var objectives in ObjectiveTargetManager.Instance.TeamObjectivesList)
            if (objectives.teamId == oldPlayerId) objectives.teamId = newPlayerId;
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits)
            if (unit.State.Team == oldPlayerId) unit.State.Team = newPlayerId;
        if (ServerEnergyController.GetControllerByTeamID(oldPlayerId) is { } energy) energy.TeamID = newPlayerId;
    }

    public static void TellHand(Connection owner, DealtHand hand) => GameStateProgressEvent.Post(owner, new GameplayProgressToken
    {
        ChangeType = ProgressChangeType.HandUpdated, AdditionalDataBytes = hand.ToByteArray(),
    });

    /// <summary>Tells a client that has just loaded the battlefield where the match stands.</summary>
    void BringIntoMatch(Connection connection)
    {
        var match = ServerMatchManager.Instance;
        GameStartEvent.Post(connection, new GameStartInfoToken
        {
            GameInfoByteArray = Record(), StatusOfRound = match.CurrentStatus, GameStartTime = match.GameStartTime,
        });
        match.TellProgress(connection);
        if (match.GetHistoryDto is { } history) HistoryStartEvent.Post(connection, history.Id); // or there are no rewards to see
    }
}
