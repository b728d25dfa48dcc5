/*
 * Runs the rounds of one match on the server and tells the clients how it goes. StartGame posts a
 * GameStartEvent, and OnEvent answers it by starting the clock, which ticks once a second and ends
 * in DecideWinnerThenStop. A fallen base can end the match sooner, and in overtime so can a lead,
 * through CheckOvertime. The tie-breaker has no clock here: it damages all objectives until
 * DecideWinner names a side or nothing stands. CurrentStatus has to be set before Tell or
 * StartGame, since both send it along.
 */
using GameCore.Tutorial;

namespace GameCore.Multiplayer;

/// <summary>
/// A match from its first round to the end of the server: a main round, on a tie one overtime, on another tie a
/// tie-breaker. The modes differ in who is ahead, and in what they add to a round.
/// </summary>
public abstract partial class MatchFlow<T> : AutoGlobalEventListenerSingleton<T>, IServerMatchManager
    where T : MatchFlow<T>, new()
{
    const float TieBreakerStep = 0.1f;

    int _currentRemainingTime;
    /// <summary>
    /// _overtimeIsBeingPlayed lets CheckOvertime end the match at a lead; _overtimePlayed selects
    /// the overtime energy settings and keeps a fallen base from winning the match outright.
    /// </summary>
    bool _overtimeIsBeingPlayed, _overtimePlayed, _tieBreakerPlayed, _shutdownInProgress;
    Routine? clock;

    protected static GeneralSettings Settings => GeneralSettings.Instance;
    /// <summary>
    /// Empty while there is no ServerPlayerManager, so callers can search it without a null check.
    /// </summary>
    protected static IReadOnlyList<PlayerInfo> Players => ServerPlayerManager.Instance?.playerInfos ?? [];

    public RoundStatus CurrentStatus { get; set; }
    public bool GamePlaying { get; protected set; } = true;
    public float GameStartTime { get; private set; }
    public float RoundStartTime { get; private set; }
    public float RoundEndTime { get; private set; }

    protected int RemainingTime => _currentRemainingTime;

    /// <summary>Only the server runs matches.</summary>
    protected override void OnConnected(Connection connection)
    {
        if (!Architecture.IsServer) Self.Destroy();
    }

    // ---- Rounds ----

    public virtual void StartGame(GameStartType startType)
    {
        if (!Architecture.IsServer) return;
        GamePlaying = true;
        GameStartTime = Network.Current.ServerTime;
        // Zero stands for no round yet. With the main round at 12 and overtime at 200,
        // GameStartTime moves to 200 while RoundStartTime stays 12.
        if (RoundStartTime == 0) RoundStartTime = GameStartTime;
        GameStartEvent.Post(new GameStartInfoToken
        {
            GameInfoByteArray = Record(), GameStartTime = GameStartTime, StatusOfRound = CurrentStatus,
            StartType = startType,
        });
        if (!_historyStartEventSent && !Architecture.IsSingleplayer)
        {
            // Set before sending, so that the StartGame of overtime does not report the match's
            // start again.
            _historyStartEventSent = true;
            historyStart = SendHistoryStartEvent();
        }
        ServerPlayerManager.Instance?.CancelServerIdleTimeoutRoutine();
        ServerMatchManager.InvokeOnMatchStarted();
    }

    public override void OnEvent(GameStartEvent evnt)
    {
        if (!Architecture.IsServer || TutorialManager.IsTutorialActive || evnt.GameStartToken is not { } token) return;
        // Two clocks at once would both write the remaining time and both decide the match.
        clock?.Stop();
        clock = StartRoutine(RunClock(token.GameStartTime,
            token.StartType == GameStartType.Overtime ? Settings.Overtime : Settings.MainRoundTime));
    }

    /// <summary>Each second ends by the clock that players see too, however late a frame comes.</summary>
    IEnumerator<Wait> RunClock(float start, int seconds)
    {
        for (var second = 1; second <= seconds; second++)
        {
            if (!GamePlaying) yield break;
            // Counts from seconds - 1 down to 0: a round of 180 has 179 left at its first tick and
            // 0 during its last second.
            _currentRemainingTime = seconds - second;
            CheckEnergySpeedUp();
            OnClockTick();
            // Waits for a point in time, not for a full second, so delays don't add up. With start
            // 10 and the time at 11.4 in the second pass, it waits 0.6 to reach 12.
            yield return Wait.RealSeconds(Math.Max(0, start + second - Network.Current.ServerTime));
        }
        DecideWinnerThenStop();
    }

    protected virtual void OnClockTick() { }

    void CheckEnergySpeedUp()
    {
        var (at, multiplier) = _overtimePlayed
            ? (Settings.OvertimeEnergySpeedUpTime, Settings.OvertimeEnergySpeedUpMultiplier)
            : (Settings.MainRoundEnergySpeedUpTime, Settings.MainRoundEnergySpeedUpMultiplier);
        // Each value comes up once in a round, so the speedup is told once. A setting outside 0 to
        // seconds - 1 never matches.
        if (_currentRemainingTime != at) return;
        ServerEnergyController.EnergyGainSpeedMultiplier = multiplier;
        Tell(ProgressChangeType.EnergyMultiplierUpdated, multiplier: multiplier);
        Note($"{(_overtimePlayed ? "Overtime" : "Main Round")} Energy Speedup!", "magenta");
    }

    void StartOvertime()
    {
        CurrentStatus = RoundStatus.OverTime;
        // Both flags must be set before StartGame starts the new clock, whose ticks choose the
        // energy settings by them.
        _overtimeIsBeingPlayed = _overtimePlayed = true;
        Tell(ProgressChangeType.RoundStatusChanged);
        StartGame(GameStartType.Overtime);
        ServerMatchManager.InvokeOnMatchOvertime();
    }

    /// <summary>All towers and bases crumble alike, until one side has lost more.</summary>
    IEnumerator<Wait> TiebreakerSequence()
    {
        _tieBreakerPlayed = true;
        CurrentStatus = RoundStatus.TieBreaker;
        Tell(ProgressChangeType.RoundStatusChanged);
        ServerMatchManager.InvokeOnMatchTieBreaker();
        // A copy, so that a change to AllObjectives while damage is dealt cannot break the loops,
        // and fallen objectives still count as dead.
        var objectives = ServerUnitManager.Instance.AllObjectives.OfType<BasicUnitBehaviour>().ToList();
        var damage = new DamageInfo(Settings.TieBreakerDamagePerSecond, DamageType.Building,
            SceneSetupManager.Transform, new());
        while (DecideWinner() == -1 && objectives.Exists(static objective => !objective.IsDead))
        {
            foreach (var objective in objectives) objective.TakeDamage(damage, false);
            yield return Wait.RealSeconds(TieBreakerStep);
        }
        if (objectives.TrueForAll(static objective => objective.IsDead))
            Note("All towers are dead in tiebreaker!", "cyan");
        if (DecideWinner() is not -1 and var winner)
            Note($"Tiebreaker sequence exit:\n                Winner decision = {winner}", "cyan");
        DecideWinnerThenStop();
    }

    // ---- What falls ----

    public abstract void RegisterTowerDestroyed(int team, bool XIsPositive, bool deathByBaseKill);

    public virtual void RegisterBaseDestroyed(int team)
    {
        if (!GamePlaying) return;
        // Marked first, or the search below could take the side that has just lost its base for
        // the survivor.
        if (PlayerOf(team)?.TeamState is { } state) state.IsBaseAlive = false;
        // Before overtime a standing base wins at once. With no base left, or once overtime has
        // been played, CheckOvertime takes over.
        if (Players.FirstOrDefault(player => player.TeamState?.IsBaseAlive == true) is { } survivor && !_overtimePlayed)
        {
            Note("Base death before overtime!", "red");
            survivor.IsWinner = true;
            EndGameThenStop(survivor.Id);
        }
        else CheckOvertime();
    }

    protected static PlayerInfo? PlayerOf(int team) => ServerPlayerManager.Instance?.GetPlayerInfoByConnectionId(team);

    /// <summary>In overtime the first one to be ahead has won.</summary>
    protected void CheckOvertime()
    {
        // Has no effect in the main round, where a mere lead has to last until the clock runs out.
        if (GamePlaying && _overtimeIsBeingPlayed && DecideWinner() != -1) DecideWinnerThenStop();
    }

    /// <summary>The team that is ahead; -1 for a tie.</summary>
    public abstract int DecideWinner();

    // ---- News ----

    /// <summary>The players as clients may see them.</summary>
    protected static byte[] Record() =>
        new GameInfo { PlayerInfos = [.. Players.Select(player => player.Clone())] }.ToByteArray();

    /// <summary>
    /// Sends the whole record of the players with each change; the multiplier stays 0 unless the
    /// news is about energy.
    /// </summary>
    protected void Tell(ProgressChangeType change, float multiplier = 0) =>
        GameStateProgressEvent.Post(new GameplayProgressToken
        {
            GameInfoByteArray = Record(),
            ChangeType = change,
            StatusOfRound = CurrentStatus,
            EnergyMultiplier = multiplier,
        });

    public virtual void TellProgress(Connection newcomer)
    {
        // At 1 energy grows at its usual rate, so there is nothing to catch up on.
        if (ServerEnergyController.EnergyGainSpeedMultiplier is not 1 and var multiplier)
            GameStateProgressEvent.Post(newcomer, new GameplayProgressToken
            {
                ChangeType = ProgressChangeType.EnergyMultiplierUpdated, EnergyMultiplier = multiplier,
            });
    }

    /// <summary>A line for whoever reads the server's log.</summary>
    protected virtual void Note(string text, string color) =>
        Log.Info($"ServerMatchManager: <color={color}>{text}</color>");
}
