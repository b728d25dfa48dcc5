namespace GameCore.Bots;

/// <summary>Lets a bot say what a person would feel, a moment after it has happened.</summary>
public sealed class BotEmoteSender : IDisposable
{
    static readonly Between reaction = new(1.6f, 3.5f);

    readonly BotEmoteTemplate _usedTemplate;
    readonly BotBrain bot;
    readonly PlayerMoveListener moves;

    public BotEmoteSender(BotEmoteTemplate usedTemplate, BotBrain bot, PlayerMoveListener moves)
    {
        (_usedTemplate, this.bot, this.moves) = (usedTemplate, bot, moves);
        ServerEmoteManager.PlayerEmoteReceived += OnPlayerUsedEmote;
        ServerMatchManager.MatchStarted += OnMatchStarted;
        ServerMatchManager.MatchOvertime += OnMatchOvertimeStarted;
        ServerMatchManager.MatchTieBreaker += OnTieBreakerStarted;
        ServerMatchManager.MatchEnded += OnMatchEnded;
        ServerMatchManager.TowerDestroyed += OnTowerDestroyed;
        moves.PlayerDidGoodMove += OnPlayerDidCorrectMove;
        moves.PlayerDidBadMove += OnPlayerDidBadMove;
        bot.StartRoutine(ProcessRandomEmote());
    }

    public void Dispose()
    {
        ServerEmoteManager.PlayerEmoteReceived -= OnPlayerUsedEmote;
        ServerMatchManager.MatchStarted -= OnMatchStarted;
        ServerMatchManager.MatchOvertime -= OnMatchOvertimeStarted;
        ServerMatchManager.MatchTieBreaker -= OnTieBreakerStarted;
        ServerMatchManager.MatchEnded -= OnMatchEnded;
        ServerMatchManager.TowerDestroyed -= OnTowerDestroyed;
        moves.PlayerDidGoodMove -= OnPlayerDidCorrectMove;
        moves.PlayerDidBadMove -= OnPlayerDidBadMove;
    }

    void OnMatchStarted()
    {
        // The signal comes with each round; overtime has one of its own.
        if (ServerMatchManager.Instance.CurrentStatus == RoundStatus.MainRound) React(TriggerEventType.MatchStarted, 1.5f);
    }

    void OnMatchOvertimeStarted() => React(TriggerEventType.MatchOvertimeStarted);
    void OnTieBreakerStarted() => React(TriggerEventType.TieBreakerStarted);
    void OnMatchEnded(int winner) =>
        React(winner == bot.Team ? TriggerEventType.MatchEndedBotWin : TriggerEventType.MatchEndedPlayerWin);
    void OnTowerDestroyed(int team) =>
        React(team == bot.Team ? TriggerEventType.BotTowerDestroyed : TriggerEventType.PlayerTowerDestroyed);
    void OnPlayerDidCorrectMove(int team) => React(TriggerEventType.PlayerDidCorrectMove);
    void OnPlayerDidBadMove(int team) => React(TriggerEventType.PlayerDidBadMove);

    void OnPlayerUsedEmote(int emoteId)
    {
        var groups = EmotesScriptableObject.Instance.GetEmoteByID(emoteId)?.emoteTypes ?? [];
        if (groups.Exists(static group =>
            group is EmoteGroupType.Appreciation or EmoteGroupType.PositiveEnder or EmoteGroupType.PositiveStarter))
            React(TriggerEventType.PlayerUsedPositiveEmote);
        else if (groups.Exists(static group => group is EmoteGroupType.Negative or EmoteGroupType.Taunt))
            React(TriggerEventType.PlayerUsedNegativeEmote);
    }

    IEnumerator<Wait> ProcessRandomEmote()
    {
        while (true)
        {
            yield return Wait.RealSeconds(bot.World.Random.Range(20, 30));
            if (ServerMatchManager.Instance.GamePlaying) React(TriggerEventType.RandomEmoteDuringMatch);
        }
    }

    void React(TriggerEventType trigger, float delayMultiplier = 1)
    {
        if (_usedTemplate.EmoteTriggers.Find(one => one.TriggerEventType == trigger) is { } found
            && Extensions.CalculateRngChange(found.Probability))
            bot.StartRoutine(SendLater(found.Emote, reaction.Pick(bot.World.Random) * delayMultiplier, trigger));
    }

    IEnumerator<Wait> SendLater(SendableEmote emote, float seconds, TriggerEventType trigger)
    {
        yield return Wait.RealSeconds(seconds);
        if (EmotesScriptableObject.Instance.Emotes.FindAll(emote.Allows) is not { Count: > 0 } fitting) yield break;
        var chosen = bot.World.Random.Pick(fitting);
        bot.Explain($"says {chosen.emoteName}, because of {trigger}");
        ServerEmoteManager.Server_SendEmote(bot.Team, chosen.emoteId);
    }
}
