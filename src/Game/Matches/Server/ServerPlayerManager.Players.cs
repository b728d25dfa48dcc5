using DataManagement;

namespace GameCore.Multiplayer;

/// <summary>Who has come, and what the backend knows of them.</summary>
public sealed partial class ServerPlayerManager
{
    protected override void OnConnected(Connection connection)
    {
        if (!isOnDuty) return;
        if (connection.ConnectToken is not PlayerConnectToken token || AccessTokens.Verify(token.UserTokenData) is not { } user)
            connection.Disconnect();
        else if (playerInfos.Find(player => player.UserID == user.sub) is { } known) OnPlayerReconnected(known, connection);
        else Register(connection, token, user);
    }

    void Register(Connection connection, PlayerConnectToken token, ZidezuVEZOvazuz user)
    {
        if (playerInfos.Count == 0) Prepare(token);
        var player = new PlayerInfo
        {
            Id = connection.Id, UserID = user.sub, Name = user.unique_name ?? "", TeamState = new(),
        };
        var owner = new ServerUserInfo { ConnectionId = connection.Id, UserId = user.sub };
        playerInfos.Add(player);
        serverUserInfos.Add(owner);
        ServerStatisticsManager.Instance.HistoryAnalysisDtos.Add(new() { UserId = user.sub, OtherStats = new() });
        ServerStatisticsManager.Instance.SetCompletedStatus(CompletedStatus.NotCompleted);
        Note($"{player.Name} has come, user {player.UserID}");
        owner.Data = GetUserData(owner, player);

        if (playerInfos.Count == 2) StartRoutine(CompleteMatchMaking(withBot: false));
        else if (ServerAllocation.Current.Match is not null) StartRoutine(WaitForOpponent());
        else if (token.WantsToPlayWithBot) StartRoutine(CompleteMatchMaking(withBot: true));
    }

    /// <summary>The first player has chosen mode and map.</summary>
    void Prepare(PlayerConnectToken token)
    {
        var mode = ModeOfMatch ?? (GameMode)token.UserGameMode;
        GameModeManager.CurrentGameMode = Enum.IsDefined(mode) ? mode : GameMode.Clash;
        ServerMatchManager.SessionMap = Math.Clamp(token.MatchedMapIndex, 0, MapDatabase.Instance.LastIndex);
    }

    async Task<bool> GetUserData(ServerUserInfo user, PlayerInfo player)
    {
        var loads = await Task.WhenAll(GetUserInventoryData(user), GetUserTowerData(user), GetUserGameState(user, player));
        return loads.All(static hasCome => hasCome);
    }

    async Task<bool> GetUserInventoryData(ServerUserInfo user)
    {
        var reply = await DataHandler.Instance.GetUserInventory(new() { UserId = user.UserId });
        user.Inventory.CardInventoryDto = reply.Result ?? [];
        return HasCome(reply, user, "inventory", MatchmakingError.PlayerInventoryCantLoad);
    }

    async Task<bool> GetUserTowerData(ServerUserInfo user)
    {
        var reply = await DataHandler.Instance.GetUserTowers(new() { UserId = user.UserId });
        user.Inventory.TowerDtos = reply.Result ?? [];
        return HasCome(reply, user, "tower", MatchmakingError.PlayerTowersCantLoad);
    }

    /// <summary>Trophies, deck and match token are the backend's word, not the player's.</summary>
    async Task<bool> GetUserGameState(ServerUserInfo user, PlayerInfo player)
    {
        var reply = await DataHandler.Instance.ServerGetUserGameStateByIdAsync(new() { UserId = user.UserId });
        if (reply.Result is { } state)
        {
            (user.GameState, user.UserMatchToken) = (state, state.MatchToken ?? "");
            user.Deck = state.Decks.Find(static deck => deck.IsActive)?.CardIds ?? [];
            player.Name = state.Name ?? player.Name;
            (player.HighestTrophies, player.CurrentTrophies) = (user.UserHighestTrophies, user.UserCurrentTrophies);
            player.Level = (int)state.LevelPoint;
        }
        return HasCome(reply, user, "state", MatchmakingError.PlayerInventoryCantLoad);
    }

    /// <summary>Without its data a player can't play, so nobody does.</summary>
    bool HasCome<T>(HttpResultDto<T> reply, ServerUserInfo user, string what, MatchmakingError reason)
    {
        if (reply.Result is not null) return true;
        if (serverUserInfos.Contains(user)) // else the player has left meanwhile
            CancelMatch(reason, $"User {what} data can't be loaded for user with id: {user.UserId}"
                + $"\nService Error Message: {reply.Error?.Code} {reply.Error?.Message}");
        return false;
    }

    public void RemovePlayerDataByConnectionID(int connectionId)
    {
        playerInfos.RemoveAll(player => player.Id == connectionId);
        serverUserInfos.RemoveAll(user => user.ConnectionId == connectionId);
    }
}
