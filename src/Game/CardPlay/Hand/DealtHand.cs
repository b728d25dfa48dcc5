namespace GameCore.Multiplayer;

/// <summary>How the cards lie, for a player who drops out of a match and comes back to it.</summary>
public sealed class DealtHand : Saveable<DealtHand>
{
    /// <summary>Cards by their names, in the order in which they are dealt.</summary>
    public List<string> Deck = [];
    public List<string> Hand = [];

    /// <summary>The place in the deck of the card that comes next.</summary>
    public int Next;

    public static void Keep(List<Card> deck, List<CardObj> hand, int next)
    {
        var (now, cards) = (Data, hand.ConvertAll(static slot => slot.Card?.Name ?? ""));
        if (cards.Contains("")) return; // not all are dealt
        (now.Deck, now.Hand, now.Next) = (deck.ConvertAll(static card => card.Name), cards, next);
        now.Save();
    }

    /// <summary>Whether these are the cards that lie here.</summary>
    public bool IsOf(List<Card> deck, int handSize) => Hand.Count == handSize && Deck.Count == deck.Count
        && deck.TrueForAll(card => Deck.Contains(card.Name));
}
