using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>
/// What a bot wants to play, and where; the zero point leaves the place to the card. An urgent play needs no thinking.
/// </summary>
public readonly record struct CardDecision(Card? DecidedCard, Vector3 DecidedPosition, bool IsUrgent = false)
{
    public override string ToString() => $"Card: {DecidedCard?.Name} Position: {DecidedPosition}";
}

/// <summary>Answers the enemy who has come closest in the busiest part of the field.</summary>
public sealed class BotMatrixDecisionCalculator : BotCalculator
{
    public Input<IReadOnlyList<Card>> hand = new();
    public Input<LaneStatus[]> lanes = new();
    public Input<RoundCardMatrix> matrix = new();
    public Input<float> skillModifier = new();

    /// <summary>How far from the enemy a unit is put, seen from the own base.</summary>
    public Between Beyond = new(1.5f, 2.2f);

    /// <summary>
    /// With less skill the bot panics when enemies are in its own field and nowhere else: it plays its cheapest card.
    /// </summary>
    public float Composure = 2;
    public readonly Output<CardDecision> decidedCard = new();

    readonly List<LaneStatus.LaneUnit> _previousUnitsCache = [];

    protected override bool IsDirty()
    {
        if (!lanes.TryRead(out var now)) return true;
        var (count, isSame) = (0, true);
        foreach (var lane in now)
            foreach (var unit in lane.UnitsInLane)
            {
                isSame &= count < _previousUnitsCache.Count && _previousUnitsCache[count] == unit;
                count++;
            }
        if (isSame && count == _previousUnitsCache.Count) return false;
        _previousUnitsCache.Clear();
        foreach (var lane in now) _previousUnitsCache.AddRange(lane.UnitsInLane);
        return true;
    }

    protected override void Calculate()
    {
        if (Think() is { } decision) decidedCard.Set(decision);
        else decidedCard.Clear();
    }

    CardDecision? Think()
    {
        if (!lanes.TryRead(out var all) || !matrix.TryRead(out var counters)) return null;
        if (hand.Or([]) is not { Count: > 0 } cards) return null;
        LaneStatus? busiest = null, own = null;
        var isElsewhere = false;
        foreach (var lane in all)
        {
            if (lane.Position == LaneStatus.LanePosition.OwnField) own = lane;
            else isElsewhere |= lane.UnitsInLane.Count > 0;
            if (busiest is null || lane.UnitsInLane.Count > busiest.UnitsInLane.Count
                || (lane.UnitsInLane.Count == busiest.UnitsInLane.Count && lane.Position < busiest.Position))
                busiest = lane;
        }
        var isUrgent = own is { UnitsInLane.Count: > 0 } && !isElsewhere;
        if (FindForemostUnitInLane((isUrgent ? own : busiest)!.UnitsInLane) is not { } enemy) return null;
        var skill = skillModifier.Or(0.5f);
        var card = isUrgent && skill < Composure ? Cheapest(cards)
            : CardChoice.Pick(cards, counters, enemy.CardInLane.Name, skill, Bot);
        if (Bot.IsExplaining)
            Bot.Reason = $"{(isUrgent ? own : busiest)!.Position} holds{(isUrgent ? own : busiest)}; "
                + (isUrgent && skill < Composure ? "in a panic, the cheapest" : Bot.Reason);
        return new(card, DecideOnPosition(card, enemy.Unit), isUrgent);
    }

    LaneStatus.LaneUnit? FindForemostUnitInLane(List<LaneStatus.LaneUnit> units)
    {
        LaneStatus.LaneUnit? foremost = null;
        var (least, origin) = (float.PositiveInfinity, Bot.BotBaseOrigin);
        foreach (var unit in units)
        {
            var distance = Vector3.DistanceSquared(unit.Unit.Self.Position, origin);
            if (distance < least) (foremost, least) = (unit, distance);
        }
        return foremost;
    }

    static Card Cheapest(IReadOnlyList<Card> hand)
    {
        var cheapest = hand[0];
        for (var i = 1; i < hand.Count; i++)
            if (hand[i].manaCost < cheapest.manaCost) cheapest = hand[i];
        return cheapest;
    }

    Vector3 DecideOnPosition(Card card, BasicUnitBehaviour enemy)
    {
        var place = enemy.Self.Position;
        if (card.type == Card.CardType.Spell || card.canBePlayedOnEnemySide) return place with { Y = 0 };
        return Bot.MoveIntoPlayArea(Bot.Beyond(place, Beyond), card);
    }
}
