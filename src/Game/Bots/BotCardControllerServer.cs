namespace GameCore.Bots;

/// <summary>A bot's hand: dealt from its deck as a person's is.</summary>
public sealed class BotCardControllerServer : Scenelet
{
    DealtHand hand = new();

    public BotEnergyControllerServer BotEnergyController => Self.Require<BotEnergyControllerServer>();

    /// <summary>The cards by their slots. Another list once one has been played.</summary>
    public IReadOnlyList<Card> CurrentHand => hand.Cards;

    public void Setup(IReadOnlyList<Card> deck, int cardSlots) => hand = DealtHand.Deal(deck, World.Random, cardSlots);

    public bool IsCardAlreadyInInventory(Card card) => hand.Cards.Contains(card);

    /// <summary>Pays for a card of the hand and puts the next one in its place. Whatever is missing, nothing happens.</summary>
    public bool PlayCard(Card card) =>
        IsCardAlreadyInInventory(card) && BotEnergyController.UseEnergy(card.manaCost) && hand.Play(card);
}
