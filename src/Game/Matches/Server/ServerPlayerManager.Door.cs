namespace GameCore.Multiplayer;

/// <summary>Who is let in: two players of one mode, and later only those of them who have lost the connection.</summary>
public sealed partial class ServerPlayerManager
{
    const int MostRequests = 2;
    const double SecondsPerRequest = 5;

    int _currentConnectionRequests;

    /// <summary>The players are complete, or are being completed by a bot.</summary>
    bool isPaired;

    /// <summary>Players come over the network. Where a match is set up by hand, whoever does it lets them in.</summary>
    bool isOnDuty;

    protected override void OnConnectRequest(ConnectRequest request)
    {
        if (!isOnDuty) return;
        if (ReasonToRefuse(request.Token as PlayerConnectToken) is { } reason)
        {
            CustomServerLogger.Log(reason);
            request.Refuse(PrepareRefuseToken(reason));
            return;
        }
        _currentConnectionRequests++;
        Delay(SecondsPerRequest, ReduceSimultaneousRequestCount);
        if (!IsMatchMakingDone) RestartServerIdleTimeoutRoutine();
        request.Accept(new PlayerAcceptToken { playerName = ((PlayerConnectToken)request.Token!).PlayerName });
    }

    public static ConnectionRefuseToken PrepareRefuseToken(string reason) => new() { RefuseReason = reason };

    public void ReduceSimultaneousRequestCount() => _currentConnectionRequests = Math.Max(0, _currentConnectionRequests - 1);

    /// <summary>Nothing that a client says counts before its access token does.</summary>
    string? ReasonToRefuse(PlayerConnectToken? token)
    {
        if (token is null || AccessTokens.Verify(token.UserTokenData) is not { } user) return "The player is not signed in";
        if (!ServerAllocation.Current.Admits(user.sub)) return "This server waits for others";
        if (IsSessionEnded) return "Game is ended";
        var known = playerInfos.Find(player => player.UserID == user.sub);
        if (known is not { IsConnected: false })
        {
            if (isPaired)
                return $"Playerinfo count is more than 2, disconnected player exist: {playerInfos.Exists(static player => !player.IsConnected)}";
            if (known is not null) return $"Player already exists in the server: {user.unique_name}";
            if (ModeOfMatch is { } mode && token.UserGameMode != (int)mode)
                return $"Player {user.unique_name} was disconnected because the server game mode was already set, "
                    + $"and the player requested a different game mode: {(GameMode)token.UserGameMode}";
        }
        return _currentConnectionRequests < MostRequests ? null
            : $"More than {MostRequests} connection requests, Current: {_currentConnectionRequests + 1}";
    }

    /// <summary>The backend decides about it, or else the first player.</summary>
    GameMode? ModeOfMatch => (GameMode?)ServerAllocation.Current.Match?.GameMode
        ?? (playerInfos.Count > 0 ? GameModeManager.CurrentGameMode : null);
}
