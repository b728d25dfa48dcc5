namespace GameCore.Multiplayer;

/// <summary>How the server runs a match. Each mode has its own way.</summary>
public interface IServerMatchManager
{
    RoundStatus CurrentStatus { get; set; }

    /// <summary>Units act only meanwhile.</summary>
    bool GamePlaying { get; }

    /// <summary>The server's time at which the present round began.</summary>
    float GameStartTime { get; }

    /// <summary>What the backend has answered to the start of the match; none until it has.</summary>
    HistoryDto? GetHistoryDto { get; }
    float RoundEndTime { get; }

    /// <summary>The server's time at which the first round began.</summary>
    float RoundStartTime { get; }

    void StartGame(GameStartType startType);
    void EndGame(int winnerTeamId, GameEndType endType);

    /// <summary>Tells a player who has come back what the others have heard meanwhile.</summary>
    void TellProgress(Connection newcomer);
    void RegisterTowerDestroyed(int team, bool XIsPositive, bool deathByBaseKill);
    void RegisterBaseDestroyed(int team);
    Task SendHistoryStartEvent();
    Task SendHistoryEndEvent();
    Task SendHistoryEndEventBeforeShutdown();

    /// <summary>Ends the match, once, and then the server.</summary>
    void EndGameThenStop(int winnerID);
}

/// <summary>The match of this world: finds who runs it, and tells how it goes.</summary>
public sealed class ServerMatchManager : ModifiedScenelet
{
    /// <summary>Delegates are replaced whole, so that one may subscribe from any thread.</summary>
    sealed class Match
    {
        public event Action? Started, Overtime, TieBreaker;
        public event Action<int>? Ended, TowerDestroyed;
        public bool IsTest;
        public int SessionMap;

        public void TellStarted() => Started?.Invoke();
        public void TellOvertime() => Overtime?.Invoke();
        public void TellTieBreaker() => TieBreaker?.Invoke();
        public void TellEnded(int winner) => Ended?.Invoke(winner);
        public void TellTowerDestroyed(int team) => TowerDestroyed?.Invoke(team);
    }

    static Match Now => World.Current.Slot<Match>();

    public static IServerMatchManager Instance => GameModeManager.CurrentGameMode == GameMode.CaptureArea
        ? CaptureAreaMatchManager.Instance
        : ClashMatchManager.Instance;

    /// <summary>Developers' matches: every card is played at the same high level.</summary>
    public static bool IsTest
    {
        get => Now.IsTest;
        set => Now.IsTest = value;
    }

    /// <summary>The map that the players were matched for.</summary>
    public static int SessionMap
    {
        get => Now.SessionMap;
        set => Now.SessionMap = value;
    }

    /// <summary>A round has begun.</summary>
    public static event Action MatchStarted { add => Now.Started += value; remove => Now.Started -= value; }
    public static event Action MatchOvertime { add => Now.Overtime += value; remove => Now.Overtime -= value; }
    public static event Action MatchTieBreaker { add => Now.TieBreaker += value; remove => Now.TieBreaker -= value; }

    /// <summary>Tells the winner's team; -1 for a draw.</summary>
    public static event Action<int> MatchEnded { add => Now.Ended += value; remove => Now.Ended -= value; }

    /// <summary>Tells whose side tower has fallen.</summary>
    public static event Action<int> TowerDestroyed
    {
        add => Now.TowerDestroyed += value;
        remove => Now.TowerDestroyed -= value;
    }

    public static void InvokeOnMatchStarted() => Now.TellStarted();
    public static void InvokeOnMatchOvertime() => Now.TellOvertime();
    public static void InvokeOnMatchTieBreaker() => Now.TellTieBreaker();
    public static void InvokeOnMatchEnded(int winnerTeam) => Now.TellEnded(winnerTeam);
    public static void InvokeOnTowerDestroyed(int destroyedTowerTeam) => Now.TellTowerDestroyed(destroyedTowerTeam);

    /// <summary>Seconds since the present round began.</summary>
    public static float GetCurrentTime() => Network.Current.ServerTime - Instance.GameStartTime;

    protected override void OnCreated() => _ = Instance;
}
