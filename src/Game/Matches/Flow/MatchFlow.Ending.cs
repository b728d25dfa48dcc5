namespace GameCore.Multiplayer;

/// <summary>How a match ends: whatever the cause, once.</summary>
public abstract partial class MatchFlow<T>
{
    const float SecondsToLookAtTheEnd = 5, SecondsForTheSlow = 6;

    /// <summary>A round is over: ends the match, unless it has to go on because nobody is ahead.</summary>
    protected void DecideWinnerThenStop()
    {
        if (_shutdownInProgress) return;
        Note("Deciding winner to stop the game...", "yellow");
        var winner = DecideWinner();
        if (_overtimePlayed) _overtimeIsBeingPlayed = false;
        OnRoundOver();
        if (winner == -1 && !_overtimePlayed)
        {
            Note("Tie, start overtime round", "green");
            StartOvertime();
        }
        else if (winner == -1 && !_tieBreakerPlayed)
        {
            Note("Start tiebreaker sequence", "green");
            StartRoutine(TiebreakerSequence());
        }
        else Stop(winner, "Finally end the game winner");
    }

    protected virtual void OnRoundOver() { }

    public void EndGameThenStop(int winnerID)
    {
        if (!_shutdownInProgress) Stop(winnerID, "End the game winner");
    }

    void Stop(int winner, string reason)
    {
        _shutdownInProgress = true;
        Note($"{reason}: {winner}", "red");
        EndGame(winner, GameEndType.Normal);
        if (!Architecture.IsSingleplayer) StartRoutine(ShutDownLater());
    }

    IEnumerator<Wait> ShutDownLater()
    {
        Note("Server is shutting down in 5 seconds", "red");
        yield return Wait.Until(() => _historyEndEventResponded);
        yield return Wait.RealSeconds(SecondsToLookAtTheEnd);
        var latest = World.Time.RealNow + SecondsForTheSlow; // the field goes with the server, before the eyes of who still looks at it
        yield return Wait.Until(() => Network.Current.Connections.Count == 0 || World.Time.RealNow > latest);
        Shutdown();
    }

    public void EndGame(int winnerTeamId, GameEndType endType)
    {
        if (!Architecture.IsServer) return;
        GamePlaying = false;
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnits) unit.StandStill();
        if (winnerTeamId != -1 && PlayerOf(winnerTeamId) is { } winner) winner.IsWinner = true;
        if (!Architecture.IsSingleplayer)
            _ = Network.Current.Sessions.Update(isOpen: false, isVisible: false, [new("ended", true)]);
        GameEndEvent.Post(new GameEndInfoToken
        {
            GameInfoByteArray = Record(), WinnerTeamId = winnerTeamId, endType = endType,
        });
        RoundEndTime = Network.Current.ServerTime;
        if (!Architecture.IsSingleplayer) _ = SendHistoryEndEvent();
        ServerMatchManager.InvokeOnMatchEnded(winnerTeamId);
    }

    void Shutdown()
    {
        var world = World;
        _historyEndEventResponded = _overtimePlayed = _tieBreakerPlayed = _shutdownInProgress = false;
        ServerEnergyController.EnergyGainSpeedMultiplier = 1;
        ServerPlayerManager.Instance?.ClearPlayerInfos();
        ServerPlayerManager.Instance?.DestroyInstance();
        Note("Server shut down", "red");
        Network.Current.Shutdown();
        world.Quit();
    }
}
