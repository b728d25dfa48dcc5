using UseEnergyResult = GameCore.Multiplayer.ServerEnergyController.UseEnergyResult;

namespace GameCore.Multiplayer;

/// <summary>
/// The player's hand: deals the cards, knows which one the player has chosen, and refills the slot of a played one with
/// the card that the preview shows. It belongs to this process alone; nobody else hears of it.
/// </summary>
public sealed class CardController : Scenelet
{
    public enum PlayCardResult { Success, IsQueued, Fail }

    public static CardController? Instance => Registration<CardController>.Current.Instance;

    Card? _restrictedCard;
    IReadOnlyList<Card> deck = [];
    List<CardObj> cardSlots = [];
    CardObj? nextCardSlot;
    DealtHand hand = new();
    bool _isGeneralRestricted;

    /// <summary>The slot that is chosen for a play, the one that was tapped, and the one that is dragged.</summary>
    public CardObj? ChosenSlot { get; private set; }
    public CardObj? ClickedSlot { get; private set; }
    public CardObj? DraggedSlot { get; private set; }
    public bool DragExists { get; private set; }

    /// <summary>The finger is on a card that was picked before: a mere tap puts it down.</summary>
    public bool IsPickedAgain { get; private set; }

    /// <summary>The slot whose card waits for its last point of energy.</summary>
    public CardObj? QueuedSlot { get; private set; }
    public bool IsCardRestricted { get; private set; }

    public CardObj? SlotInUse => ChosenSlot ?? ClickedSlot;
    public IReadOnlyList<CardObj> CardSlots => cardSlots;

    protected override void OnCreated() => Registration<CardController>.Current.Instance = this;

    // ---- Dealing ----

    public void Setup(IReadOnlyList<Card> deck, List<CardObj> cardSlots, CardObj nextCardSlot)
    {
        (this.deck, this.cardSlots, this.nextCardSlot) = (deck, cardSlots, nextCardSlot);
        if (Architecture.IsSingleplayer) Deal(); // else the match server does, and until it has told one sees the cards' backs
    }

    /// <summary>Whose deck the server doesn't know is told nothing until the match begins, and deals for himself.</summary>
    public void Deal()
    {
        if (hand.Cards.Count == 0) Take(DealtHand.Deal(deck, World.Random, cardSlots.Count));
    }

    void Take(DealtHand dealt)
    {
        hand = dealt;
        Show();
    }

    void Show()
    {
        for (var i = 0; i < hand.Cards.Count; i++)
            if (hand.Cards[i] != cardSlots[i].Card) cardSlots[i].SetCard(hand.Cards[i], false);
        if (hand.Next != nextCardSlot!.Card) nextCardSlot.SetCard(hand.Next, false);
    }

    /// <summary>
    /// The match server says what the player holds: to who has come back to a match, and after each play. What it says
    /// is old where the player has gone on meanwhile, and no card changes under a finger: the next play tells again.
    /// </summary>
    public void Correct(DealtHand known)
    {
        if (known.Plays >= hand.Plays && !DragExists) Take(known);
    }

    /// <summary>The card that the preview shows takes the place of a played one.</summary>
    public void SetNextCardToSlot(CardObj slot)
    {
        hand.Plays++;
        if (slot.Card is { } card && hand.Play(card)) Show();
    }

    /// <summary>Puts certain cards into the hand, one for each slot.</summary>
    public void SetActiveCardSlots(IReadOnlyList<Card> cards)
    {
        hand.Hold(cards.Take(cardSlots.Count));
        Show();
    }

    public bool IsCardAlreadyInInventory(Card card) => hand.Cards.Contains(card);

    // ---- Choosing ----

    public void SelectSlot(CardObj slot)
    {
        if (slot == ChosenSlot || DragExists) return;
        if (ChosenSlot != slot) ChosenSlot?.UnSelected();
        if (ClickedSlot != slot) ClickedSlot?.UnSelected();
        IsPickedAgain = ClickedSlot == slot;
        (ChosenSlot, ClickedSlot, DraggedSlot, DragExists) = (slot, slot, slot, true);
        slot.Selected();
    }

    public void SelectSlot(int slotIndex)
    {
        var slot = cardSlots[slotIndex];
        if (slot == ChosenSlot || DragExists) return;
        ChosenSlot?.UnSelected();
        (ChosenSlot = slot).Selected();
    }

    /// <summary>The finger has gone. A card that was tapped stays chosen: the next tap on the field plays it.</summary>
    public void ResetDraggedSlot()
    {
        if (ClickedSlot is { } clicked)
        {
            foreach (var slot in cardSlots)
                if (slot != clicked) slot.UnSelected();
        }
        else ChosenSlot?.UnSelected();
        (ChosenSlot, DraggedSlot, DragExists) = (null, null, false);
    }

    public void ResetClickedSlot()
    {
        ClickedSlot?.UnSelected();
        ClickedSlot = null;
    }

    public void ResetAllDraggedSlots()
    {
        foreach (var slot in cardSlots) slot.UnSelected();
        (ChosenSlot, DraggedSlot, DragExists) = (null, null, false);
    }

    // ---- Playing ----

    public bool CheckEnergyForChosenCard()
    {
        if (ClientEnergyController.MyClientEnergyController is not { } energy)
        {
            Log.Error("ClientEnergyController.MyClientEnergyController is null");
            return false;
        }
        return SlotInUse?.Card is { } card && energy.CurrentEnergy >= card.manaCost;
    }

    public PlayCardResult PlayChosenCard(out Card? currentCard)
    {
        currentCard = SlotInUse?.Card;
        if (SlotInUse is not { } slot || currentCard is null) return PlayCardResult.Fail;
        switch (ClientEnergyController.MyClientEnergyController?.TryUseEnergy(currentCard.manaCost, PlayQueuedCard))
        {
            case UseEnergyResult.Success:
                PlayCard(slot);
                return PlayCardResult.Success;
            case UseEnergyResult.QueuedSuccess:
                QueuedSlot = slot;
                return PlayCardResult.IsQueued;
            default:
                return PlayCardResult.Fail;
        }
    }

    public void PlayCard(CardObj slot)
    {
        if (_isGeneralRestricted || (IsCardRestricted && slot.Card != _restrictedCard)) return;
        SetNextCardToSlot(slot);
    }

    /// <summary>The waiting card has been paid.</summary>
    public void PlayQueuedCard()
    {
        if (QueuedSlot is not { } slot) return;
        UnitSpawner.Instance?.PlayQueuedGhostUnit();
        SetNextCardToSlot(slot);
        QueuedSlot = null;
    }

    /// <summary>The player has taken the waiting card back: it must not be paid any more.</summary>
    public void CancelQueuedCard()
    {
        if (QueuedSlot is null) return;
        QueuedSlot = null;
        ClientEnergyController.MyClientEnergyController?.CancelQueue();
    }

    // ---- What the tutorial holds back. Its slots count from the right. ----

    CardObj FromRight(int index) => cardSlots[cardSlots.Count - 1 - index];

    public Card? GetCardByCardSlotIndex(int index) => FromRight(index).Card;

    public void GreyoutOtherCards(int cardSlotIndex)
    {
        foreach (var slot in cardSlots)
            if (slot != FromRight(cardSlotIndex)) slot.GreyOut();
    }

    public void RemoveAllGreyoutEffects()
    {
        foreach (var slot in cardSlots) slot.RemoveGreyOut();
    }

    public void SetCardRestriction(Card card) => (_restrictedCard, IsCardRestricted) = (card, true);
    public void RemoveCardRestriction() => (_restrictedCard, IsCardRestricted) = (null, false);
    public void ToggleNextCardRestriction(bool toggle) => _isGeneralRestricted = toggle;
}
