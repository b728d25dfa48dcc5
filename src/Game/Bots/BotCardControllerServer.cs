namespace GameCore.Bots;

/// <summary>A bot's hand: dealt from its deck as a person's is.</summary>
public sealed class BotCardControllerServer : Scenelet
{
    List<Card> deck = [];
    Card[] hand = [];
    int deckPointer;

    public BotEnergyControllerServer BotEnergyController => Self.Require<BotEnergyControllerServer>();

    /// <summary>The cards by their slots. Another list once one has been played.</summary>
    public IReadOnlyList<Card> CurrentHand => hand;

    public void Setup(IReadOnlyList<Card> deck, int cardSlots)
    {
        this.deck = [.. deck];
        World.Random.Shuffle(this.deck);
        deckPointer = World.Random.Range(0, deck.Count);
        hand = [];
        for (var slot = 0; slot < Math.Min(cardSlots, deck.Count); slot++)
        {
            hand = [.. hand, this.deck[deckPointer]];
            MoveOn();
        }
    }

    /// <summary>To the next card of the deck that isn't in the hand.</summary>
    void MoveOn()
    {
        for (var steps = 0; steps < deck.Count; steps++)
        {
            deckPointer = (deckPointer + 1) % deck.Count;
            if (!IsCardAlreadyInInventory(deck[deckPointer])) return;
        }
    }

    public bool IsCardAlreadyInInventory(Card card) => Array.IndexOf(hand, card) >= 0;

    /// <summary>Pays for a card of the hand and puts the next one in its place. Whatever is missing, nothing happens.</summary>
    public bool PlayCard(Card card)
    {
        var slot = Array.IndexOf(hand, card);
        if (slot < 0 || !BotEnergyController.UseEnergy(card.manaCost)) return false;
        hand = [.. hand];
        hand[slot] = deck[deckPointer];
        MoveOn();
        return true;
    }
}
