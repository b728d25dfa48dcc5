namespace GameCore.Multiplayer;

/// <summary>A player's view of one match: follows what the server tells of it, and keeps the display up to date.</summary>
public sealed partial class ClientMatchManager : GlobalEventListenerSingleton<ClientMatchManager>
{
    const int maxTowerCount = 2;

    sealed class State
    {
        public bool IsBaseAlive = true, GamePlaying = true;
        public RoundStatus StatusOfRound;
        public int SessionMap, RewardCoinAmount;
        public bool GameEndWin;
        public event Action? Started, Ended;
        public event Action<float>? EnergyChanged;

        public void TellStarted() => Started?.Invoke();
        public void TellEnded() => Ended?.Invoke();
        public void TellEnergy(float multiplier) => EnergyChanged?.Invoke(multiplier);
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>Whether the last one who died was no main base.</summary>
    public static bool IsBaseAlive
    {
        get => Now.IsBaseAlive;
        set => Now.IsBaseAlive = value;
    }

    /// <summary>Cleared when the match is over.</summary>
    public static bool GamePlaying
    {
        get => Now.GamePlaying;
        set => Now.GamePlaying = value;
    }

    public static RoundStatus StatusOfRound
    {
        get => Now.StatusOfRound;
        set => Now.StatusOfRound = value;
    }

    /// <summary>The map of the next match.</summary>
    public static int SessionMap
    {
        get => Now.SessionMap;
        set => Now.SessionMap = value;
    }

    /// <summary>The coins of the last match; the menu counts them in, as long as <see cref="GameEndWin"/> says so.</summary>
    public static int RewardCoinAmount
    {
        get => Now.RewardCoinAmount;
        set => Now.RewardCoinAmount = value;
    }

    public static bool GameEndWin
    {
        get => Now.GameEndWin;
        set => Now.GameEndWin = value;
    }

    public static event Action MatchStarted { add => Now.Started += value; remove => Now.Started -= value; }

    /// <summary>The match is over; who has won is told right after.</summary>
    public static event Action MatchEnded { add => Now.Ended += value; remove => Now.Ended -= value; }
    public static event Action<float> EnergyMultiplierChanged
    {
        add => Now.EnergyChanged += value;
        remove => Now.EnergyChanged -= value;
    }

    public GameInfo? CurrentGameInfo { get; private set; }
    public GameStartInfoToken? StartToken { get; private set; }
    public FrontlineStatus? Frontlines { get; private set; }
    public ConstructionBaseBuiltStatus? ConstructionBaseBuiltStatuses { get; private set; }

    /// <summary>Crowns of the player and of the opponent: one for each tower that fell, three for the base.</summary>
    public (int Own, int Enemy) Crowns { get; private set; }

    /// <summary>What the display shows: crowns, or the towers that stand on captured ground.</summary>
    public (int Own, int Enemy) Score { get; private set; }

    public int CardsPlayed { get; private set; }
    public int EnergySpent { get; private set; }

    /// <summary>How long the match has lasted, once it is over.</summary>
    public float SecondsPlayed { get; private set; }

    public void CountPlay(int cost)
    {
        (CardsPlayed, EnergySpent) = (CardsPlayed + 1, EnergySpent + cost);
        if (CardsPlayed <= 3) TutorialAnalyticsEvent.Instance.TutorialStepAnalyticsEvent(LessonMoment.FirstUnit + CardsPlayed - 1);
    }

    protected override void OnCreated()
    {
        if (!Architecture.IsClient)
        {
            Destroy();
            return;
        }
        base.OnCreated();
        AnalyticManager.Matchmaking.HandleLoadGameScene();
        (IsBaseAlive, GamePlaying, StatusOfRound) = (true, true, RoundStatus.MainRound);
        MatchTimer.Last30Seconds += Last30SecondsWinState;
    }

    /// <summary>Who plays is known before the match begins.</summary>
    protected override void OnStart() => ShowPlayers();

    protected override void OnDestroyed()
    {
        MatchTimer.Last30Seconds -= Last30SecondsWinState;
        base.OnDestroyed();
    }

    public override void OnEvent(GameReadyEvent evnt) => countDown = StartRoutine(CountDown());

    public override void OnEvent(GameStartEvent evnt)
    {
        if (evnt.GameStartToken is not { } token) return;
        (StartToken, StatusOfRound, GamePlaying) = (token, token.StatusOfRound, true);
        MatchmakingManager.RememberStart();
        CardController.Instance?.Deal();
        GameRestarter.Initialize();
        Apply(token.GameInfoByteArray);
        ShowPlayers();
        MarkRound(token.StatusOfRound);
        SetCupCounts(isFirstStart: token.StartType == GameStartType.MainRound);
        if (token.StartType == GameStartType.MainRound
            && MatchmakingManager.CurrentMatchmakingMode != MatchmakingMode.Reconnection)
        {
            AnalyticManager.Matchmaking.HandleStartMatch();
            AnalyticManager.Instance.HandleBattleStateEvent(BattleState.battle_start, null);
            TutorialAnalyticsEvent.Instance.TutorialStepAnalyticsEvent(LessonMoment.Start);
            ShowBeginning();
        }
        StartRoutine(FollowEnergy());
        Now.TellStarted();
    }

    public override void OnEvent(GameStateProgressEvent evnt)
    {
        if (evnt.StateToken is not { } token) return;
        switch (token.ChangeType)
        {
            case ProgressChangeType.RoundStatusChanged:
                StatusOfRound = token.StatusOfRound;
                ShowRound(token.StatusOfRound);
                break;
            case ProgressChangeType.EnergyMultiplierUpdated:
                Now.TellEnergy(token.EnergyMultiplier);
                break;
            case ProgressChangeType.FrontlinesUpdated:
                Frontlines = FrontlineStatus.FromByteArray(token.AdditionalDataBytes);
                break;
            case ProgressChangeType.ConstructionBaseBuiltStatusUpdated:
                var before = ConstructionBaseBuiltStatuses;
                ConstructionBaseBuiltStatuses = ConstructionBaseBuiltStatus.FromByteArray(token.AdditionalDataBytes);
                if (GamePlaying) ShowFallenTowers(before);
                break;
            case ProgressChangeType.HandUpdated:
                CardController.Instance?.Correct(DealtHand.FromByteArray(token.AdditionalDataBytes)!);
                return;
        }
        Apply(token.GameInfoByteArray);
        SetCupCounts(isFirstStart: false);
        if (token.ChangeType != ProgressChangeType.PlayerInfoChanged) return;
        CheckOpponent();
        if (GamePlaying) ShowPlayers(); // their trophies may have changed; the result tells of those won and lost
    }

    void Apply(byte[] record)
    {
        if (record.Length == 0 || GameInfo.FromByteArray(record) is not { } info) return;
        CurrentGameInfo = info;
        ClientPlayerManager.Apply(info);
    }

    void SetCupCounts(bool isFirstStart)
    {
        if (CurrentGameInfo is not { MyPlayerInfo: { } me, EnemyPlayerInfo: { } enemy }) return;
        if (GameModeManager.CurrentGameMode == GameMode.CaptureArea)
        {
            var owners = ConstructionBaseBuiltStatuses?.CurrentConstructionBaseCaptureStatus.Values;
            ShowScores(owners?.Count(id => id == me.Id) ?? 0, owners?.Count(id => id == enemy.Id) ?? 0);
            return;
        }
        var (own, theirs) = Crowns;
        CountCrowns();
        Score = Crowns;
        if (isFirstStart) (own, theirs) = Crowns; // who returns has seen them fall
        if (Crowns.Own > own) ShowCrown(isMine: true, Crowns.Own);
        if (Crowns.Enemy > theirs) ShowCrown(isMine: false, Crowns.Enemy);
        if (Crowns == (own, theirs)) ShowScores(own, theirs);
    }

    /// <summary>A side's crowns are what the other side has lost.</summary>
    void CountCrowns()
    {
        if (CurrentGameInfo is { MyPlayerInfo: { } me, EnemyPlayerInfo: { } enemy })
            Crowns = (CrownsFrom(enemy.TeamState), CrownsFrom(me.TeamState));
    }

    static int CrownsFrom(TeamStateInfo? loser) =>
        loser is null ? 0 : loser.IsBaseAlive ? maxTowerCount - loser.AliveTowerCount : maxTowerCount + 1;

    static void Last30SecondsWinState()
    {
        if (Instance is not { Score: var (own, enemy) } || ComboFloatingTextController.Instance is not { } banner) return;
        var isBuildingOver = GameModeManager.CurrentGameMode == GameMode.CaptureArea && StatusOfRound == RoundStatus.MainRound; // and never resumed
        if (isBuildingOver) banner.ShowBuildingEnds();
        else banner.ShowLast30Seconds(own.CompareTo(enemy));
    }
}
