namespace GameCore.Multiplayer;

/// <summary>
/// How a player's cards lie: some in the hand, the others in the order in which they follow. The match server deals them
/// and tells the player; both then play them one by one, so the server always knows what is held.
/// </summary>
public sealed class DealtHand : Byteable<DealtHand>
{
    public const int Size = 4;

    List<Card> deck = [];
    Card[] cards = [];
    int next;

    /// <summary>How many plays it has seen, refused ones included.</summary>
    public int Plays;

    /// <summary>The cards by their places. Another list once one has been played.</summary>
    public IReadOnlyList<Card> Cards => cards;

    /// <summary>The card that takes the place of the next one played.</summary>
    public Card Next => deck[next];

    public static DealtHand Deal(IEnumerable<Card> deck, RandomSource random, int size = Size)
    {
        var hand = new DealtHand { deck = [.. deck.OrderBy(static card => card.Name, StringComparer.Ordinal)] };
        random.Shuffle(hand.deck);
        hand.next = random.Range(0, hand.deck.Count);
        for (var place = 0; place < Math.Min(size, hand.deck.Count); place++)
        {
            hand.cards = [.. hand.cards, hand.Next];
            hand.MoveOn();
        }
        return hand;
    }

    /// <summary>To the next card of the deck that isn't in the hand.</summary>
    void MoveOn()
    {
        for (var steps = 0; steps < deck.Count; steps++)
        {
            next = (next + 1) % deck.Count;
            if (!cards.Contains(deck[next])) return;
        }
    }

    /// <summary>Puts the next card into the place of one that is played; false when the hand doesn't hold it.</summary>
    public bool Play(Card card)
    {
        var place = Array.IndexOf(cards, card);
        if (place < 0) return false;
        cards = [.. cards];
        cards[place] = Next;
        MoveOn();
        return true;
    }

    /// <summary>Puts certain cards into the hand, whatever was there.</summary>
    public void Hold(IEnumerable<Card> chosen)
    {
        cards = [.. chosen];
        MoveOn();
    }

    protected override void Fields(Packet packet)
    {
        Plays = packet.Int(Plays);
        next = packet.Int(next);
        deck = packet.List(deck, Named);
        cards = [.. packet.List([.. cards], Named)];
        if (next < 0 || next >= deck.Count) packet.Break();
    }

    static Card Named(Packet packet, Card? card)
    {
        var name = packet.Ascii(card?.Name);
        return card ?? AllCardsList.Instance?.GetCardByName(name) ?? throw new FormatException($"{name} is no card.");
    }
}
