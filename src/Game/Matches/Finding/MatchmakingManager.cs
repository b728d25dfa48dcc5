using DataManagement;

namespace GameCore.Multiplayer;

/// <summary>
/// Takes the player from the tap to a match: finds a server, joins it, and ends when the server has paired him, when he
/// cancels, or with a message when there is no match to be had.
/// </summary>
public sealed partial class MatchmakingManager : PersistentGlobalEventListenerSingleton<MatchmakingManager>
{
    const double LongestPause = 8;

    readonly SessionList servers = new();
    readonly double startedAt = World.Current.Time.RealNow;

    public MatchmakerState CurrentState { get; private set; }

    /// <summary>The player wants to fight, whoever it is against.</summary>
    public static void StartBattleMatchmaking(GameMode gameMode)
    {
        GameModeManager.CurrentGameMode = gameMode;
        Start(MatchmakingMode.PlayfabMatchmaking);
    }

    static void Start(MatchmakingMode mode)
    {
        if (InstanceExists) return; // a second tap
        CurrentMatchmakingMode = mode;
        CreateInstance();
        Instance!.StartRoutine(Instance.Search());
    }

    /// <summary>Each attempt begins with a new token, and ends in a match or in front of a closed door.</summary>
    IEnumerator<Wait> Search()
    {
        IsMatchmakingStarted = true;
        ClientPlayerManager.Deck = UserCardManager.Instance?.GetChosenDeck() ?? [];
        MatchmakingAnimations.Show();
        StartRoutine(MatchmakingCancellationTimeoutRoutine());
        for (var pause = 0.5; ; pause = Math.Min(2 * pause, LongestPause))
        {
            var hasToken = RegenerateMatchToken();
            yield return hasToken;
            if (!hasToken.Result)
            {
                Fail("Finding.NoBackend");
                yield break;
            }
            StartZarn();
            if (CurrentMatchmakingMode == MatchmakingMode.Reconnection) yield return StartRoutine(ReconnectToPreviousServer());
            else
            {
                var canMeetOthers = CanMeetOthers();
                yield return canMeetOthers;
                yield return StartRoutine(canMeetOthers.Result ? JoinMainQueue() : JoinBotMatchmakingQueue());
            }
            yield return Wait.While(() => isJoining);
            yield return Wait.RealSeconds(pause);
        }
    }

    static Task<bool> RegenerateMatchToken()
    {
        var done = new TaskCompletionSource<bool>();
        DataHandler.Instance.RegenerateMatchToken(
            state =>
            {
                CurrentMatchToken = state.MatchToken ?? "";
                done.SetResult(true);
            },
            error =>
            {
                Log.Error($"Regenerate Match Token Error: {error.Error?.Message}");
                done.SetResult(false);
            });
        return done.Task;
    }

    static void StartZarn()
    {
        var network = Network.Current;
        if (network.IsRunning) network.ShutdownNow();
        Architecture.CurrentRelationship = Relationship.ServerClient;
        network.StartClient();
    }

    /// <summary>The match is made: from here on it leads the player.</summary>
    public override void OnEvent(MatchmakingCompleteEvent evnt)
    {
        if (GameInfo.FromByteArray(evnt.PlayerInfoUpdaterToken?.GameInfoByteArray) is not { } info) return;
        Log.Info($"MatchMakingManager: <color=green>MatchMakingComplete; </color>\nGameInfo: {info}");
        ClientPlayerManager.Apply(info);
        ClientMatchManager.SessionMap = MapOf(info.PlayerInfos, ClientMatchManager.SessionMap);
        ClientPlayerManager.Deck = UserCardManager.Instance!.GetChosenDeck();
        if (CurrentState != MatchmakerState.BotQueue) RememberMatch();
        IsFriendlyBattle = false;
        MatchmakingAnimations.ShowVersus();
        DestroyInstance();
    }

    /// <summary>The server has given up on the match; the player looks for another one.</summary>
    public override void OnEvent(MatchmakingFailedEvent evnt)
    {
        Log.Error($"Matchmaking is canceled by the server. Reason: {evnt.ReasonMessage}");
        isJoining = false;
    }

    protected override void OnDestroyed()
    {
        servers.Dispose();
        CancelTicket();
        IsMatchmakingStarted = false;
        base.OnDestroyed();
    }
}
