/*
 * Compares a card the player puts down with the bot's latest one and raises an event for a clearly
 * good or bad answer. OnCardSpawn pairs the two cards, and EvaluatePlayerMove rates the pair and
 * drops repeats. Until Dispose is called, the spawn event keeps calling this listener.
 */
namespace GameCore.Bots;

/// <summary>Judges how the player answers the bot's cards.</summary>
public sealed class PlayerMoveListener : IDisposable
{
    const double SecondsToAnswer = 10;
    const float Good = 0.9f, Bad = 0.1f;

    readonly BotBrain bot;
    (Card Answer, Card Answered)? _lastEventCards;
    (Card Card, double Time)? botMove;
    double _lastEventTime;

    public PlayerMoveListener(BotBrain bot)
    {
        this.bot = bot;
        ServerUnitManager.OnServerCardSpawn += OnCardSpawn;
    }

    /// <summary>Tells the player's team.</summary>
    public event Action<int>? PlayerDidGoodMove, PlayerDidBadMove;

    public void Dispose() => ServerUnitManager.OnServerCardSpawn -= OnCardSpawn;

    void OnCardSpawn(Card card, BasicUnitBehaviour? unit, int team)
    {
        var now = World.Current.Time.RealNow;
        if (team == bot.Team) botMove = (card, now);
        else if (botMove is { } move && now - move.Time < SecondsToAnswer
            && card.type != Card.CardType.Objective && move.Card.type != Card.CardType.Objective)
            EvaluatePlayerMove(card, move.Card, team, now);
    }

    void EvaluatePlayerMove(Card answer, Card answered, int team, double now)
    {
        if (answer.type == Card.CardType.Spell && Extensions.CalculateRngChange(50)) return;
        var isHopeless = CardCounterMatrix.Instance[answer.Name, answered.Name] == 0;
        // The bot's own value against the answer, turned round: 0.05 gives 0.95, a good move,
        // while a pair missing from the matrix gives 0.5 and raises neither event.
        var quality = isHopeless ? 0 : 1 - bot.Matrix[answered.Name, answer.Name];
        // The same pair counts again only after ten seconds; one that shares just one side with
        // the last judged pair is dropped however late it comes.
        if (_lastEventCards is { } last && (last.Answer == answer || last.Answered == answered)
            && (last != (answer, answered) || now - _lastEventTime <= SecondsToAnswer)) return;
        (_lastEventCards, _lastEventTime) = ((answer, answered), now);
        if (quality > Good) PlayerDidGoodMove?.Invoke(team);
        if (quality < Bad) PlayerDidBadMove?.Invoke(team);
    }
}
