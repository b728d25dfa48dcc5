using DataManagement;
using GameCore.ProfileSystem;
using VersionSystem;

namespace GameCore.Multiplayer;

/// <summary>The road to an opponent: a ticket, the wait for its end, and the server that expects both players.</summary>
public sealed partial class MatchmakingManager
{
    const string FriendlyBattleMatchToken = "FriendlyBattleMatchToken";

    /// <summary>Seconds of looking for an opponent. After strangers comes a bot.</summary>
    const int PatienceWithFriends = 120, PatienceWithStrangers = 7;

    /// <summary>What the player waits with; none once that has come to an end.</summary>
    (string Queue, string Id)? _currentTicket;

    /// <summary>The friend has changed his mind, or has not come in time.</summary>
    bool isFriendGone;

    /// <summary>Beginners, and whoever is alone with his trophies, fight the bot at once.</summary>
    async Task<bool> CanMeetOthers()
    {
        if (wish.IsFriendly) return true;
        if (ProfileManager.Instance is not { MyProfileInfo.HighestTrophies: var most, CurrentArena.arenaType: > ArenaType.Arena1 })
            return false;
        var range = GeneralSettings.Instance.MatchmakingTrophyRange;
        var others = await DataHandler.Instance.GetNumberOfPotentialMatchablePlayers(
            most > range ? most - range : -1, most + range);
        Log.Info($"Potentially matchable player count: {others.Result?.count}");
        return others.Result?.count != 0; // who can't be told may try
    }

    /// <summary>Waits for an opponent. Whoever finds none in time fights the bot, but never instead of a friend.</summary>
    IEnumerator<Wait> JoinMainQueue()
    {
        CurrentState = wish.IsFriendly ? MatchmakerState.FriendlyBattleQueue : MatchmakerState.MainQueue;
        var search = FindOpponent();
        yield return search;
        if (search.Result is { } match)
        {
            AnalyticManager.Matchmaking.HandleEnterRealMatch();
            MissedBattle.Remember(PromisedBattle = match.MatchId); // it may begin without him
            Join(SessionList.Read(match.Server), playWithBot: false);
            AnalyticManager.Matchmaking.HandleJoinZarnSession();
            AnalyticManager.Matchmaking.HandlePreloadDeckAddressables(); // which joining has begun
        }
        else if (!wish.IsFriendly) yield return StartRoutine(JoinBotMatchmakingQueue());
        else if (isFriendGone)
        {
            FriendToken = "";
            Fail("Finding.NoFriend", canRetry: false);
        }
    }

    async Task<FoundMatch?> FindOpponent()
    {
        var (name, patience, pause) = wish.IsFriendly
            ? (MatchmakingPaths.FriendlyQueue, PatienceWithFriends, 6.5) : (MatchmakingPaths.MainQueue, PatienceWithStrangers, 1.9);
        var version = VersionSettings.Instance.CompatibleServerVersion;
        var queue = VersionSettings.Instance.CurrentBuildType == ReleaseCycleType.Live ? $"{name}_{version}" : name;

        if (!wish.IsFriendly) AnalyticManager.Matchmaking.HandleStartPlayFab();
        var news = TicketNews.Current;
        if (!news.IsOpen) _ = news.Open();
        await TicketService.CancelAll(queue); // the game may have crashed in its last search
        if (!wish.IsFriendly) AnalyticManager.Matchmaking.HandleCreateMatchmakingTicket();
        var reply = await TicketService.File(queue, new(Attributes(version), patience));
        if (reply.Result is not null) AnalyticManager.Matchmaking.HandleMatchmakingTicketCreated();
        while (reply.Result is { ticketId: { } id } ticket)
        {
            var isOpen = ticket.status is not (nameof(TicketStatus.Matched) or nameof(TicketStatus.Canceled));
            _currentTicket = isOpen ? (queue, id) : null;
            if (this == null) CancelTicket();
            if (this == null) return null;
            if (ticket.status == nameof(TicketStatus.Canceled))
            {
                AnalyticManager.Matchmaking.HandlePlayerCanceled();
                isFriendGone = wish.IsFriendly;
                return null;
            }
            if (!isOpen)
            {
                AnalyticManager.Matchmaking.HandlePlayerMatched();
                return (await TicketService.GetMatch(queue, ticket.matchId!)).Result;
            }
            AnalyticManager.Matchmaking.HandleCheckTicketStatus();
            var end = news.EndOf(id);
            await Task.WhenAny(end, World.Scheduler.Delay(pause, realTime: true));
            reply = end.IsCompleted ? new() { Result = end.Result } : await TicketService.Get(queue, id);
            if (reply.Result is not null) AnalyticManager.Matchmaking.HandleTicketStatusReceived();
        }
        isFriendGone = reply.Refusal == ErrorCode.NotPending;
        Log.Warning($"There is no ticket: {reply.Error?.Message}");
        return null;
    }

    /// <summary>Whoever no longer waits must not be promised to anybody.</summary>
    void CancelTicket()
    {
        if (_currentTicket is { } ticket) _ = TicketService.Cancel(ticket.Queue, ticket.Id);
        _currentTicket = null;
    }

    TicketAttributes Attributes(string version) => new()
    {
        CurrentTrophies = ProfileManager.Instance.MyProfileInfo!.HighestTrophies,
        CompatibleServer = version,
        Deck = [.. ClientPlayerManager.Deck.Select(static card => card.Name)],
        Latencies = LatencyTestResult.Data.Latencies,
        GameMode = $"{wish.Mode}",
        FriendlyBattleMatchToken = wish.FriendToken,
        Arena = ProfileManager.Instance.CurrentArena!.Name,
    };
}
