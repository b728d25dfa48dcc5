using UseEnergyResult = GameCore.Multiplayer.ServerEnergyController.UseEnergyResult;

namespace GameCore.Multiplayer;

/// <summary>
/// The player's hand: deals the cards, knows which one the player has chosen, and refills the slot of a played one with
/// the card that the preview shows. It belongs to this process alone; nobody else hears of it.
/// </summary>
public sealed class CardController : Scenelet
{
    public enum PlayCardResult { Success, IsQueued, Fail }

    sealed class State
    {
        public CardController? Instance;
    }

    public static CardController? Instance => World.Current.Slot<State>().Instance.OrNone();

    Card? _restrictedCard;
    List<CardObj> cardSlots = [];
    List<Card> deck = [];
    CardObj? nextCardSlot;
    int deckPointer;
    bool _isGeneralRestricted;

    /// <summary>The slot that is chosen for a play, the one that was tapped, and the one that is dragged.</summary>
    public CardObj? ChosenSlot { get; private set; }
    public CardObj? ClickedSlot { get; private set; }
    public CardObj? DraggedSlot { get; private set; }
    public bool DragExists { get; private set; }

    /// <summary>The slot whose card waits for its last point of energy.</summary>
    public CardObj? QueuedSlot { get; private set; }
    public bool IsCardRestricted { get; private set; }

    public CardObj? SlotInUse => ChosenSlot ?? ClickedSlot;
    public IReadOnlyList<CardObj> CardSlots => cardSlots;

    protected override void OnCreated() => World.Slot<State>().Instance = this;

    // ---- Dealing ----

    public void Setup(IReadOnlyList<Card> deck, List<CardObj> cardSlots, CardObj nextCardSlot)
    {
        (this.deck, this.cardSlots, this.nextCardSlot) = ([.. deck], cardSlots, nextCardSlot);
        if (MatchmakingManager.CurrentMatchmakingMode == MatchmakingMode.Reconnection
            && DealtHand.Data.IsOf(this.deck, cardSlots.Count))
        {
            TakeUp(DealtHand.Data);
            return;
        }
        World.Random.Shuffle(this.deck);
        deckPointer = World.Random.Range(0, this.deck.Count);
        foreach (var slot in cardSlots) SetNextCardToSlot(slot);
    }

    /// <summary>The player has been here before, and finds the cards as they were.</summary>
    void TakeUp(DealtHand last)
    {
        var cards = deck.ToDictionary(static card => card.Name);
        (deck, deckPointer) = (last.Deck.ConvertAll(name => cards[name]), last.Next);
        for (var i = 0; i < cardSlots.Count; i++) cardSlots[i].SetCard(cards[last.Hand[i]], false);
        nextCardSlot!.SetCard(deck[deckPointer], false);
    }

    public void SetNextCardToSlot(CardObj slot)
    {
        if (GetCardByDeckIndex(deckPointer) is { } next) slot.SetCard(next, false);
        for (var tries = 0; tries < deck.Count; tries++)
        {
            deckPointer = (deckPointer + 1) % deck.Count;
            if (GetCardByDeckIndex(deckPointer) is not { } card || IsCardAlreadyInInventory(card)) continue;
            nextCardSlot!.SetCard(card, false);
            DealtHand.Keep(deck, cardSlots, deckPointer);
            return;
        }
    }

    /// <summary>Puts certain cards into the hand, one for each slot.</summary>
    public void SetActiveCardSlots(IReadOnlyList<Card> cards)
    {
        for (var i = 0; i < cardSlots.Count; i++) cardSlots[i].SetCard(cards[i], false);
        SetNextCardToSlot(nextCardSlot!);
    }

    public Card? GetCardByDeckIndex(int index)
    {
        if (index >= 0 && index < deck.Count) return deck[index];
        Log.Error("Card in deck could not found");
        return null;
    }

    public bool IsCardAlreadyInInventory(Card card) => cardSlots.Exists(slot => card.Equals(slot.Card));

    // ---- Choosing ----

    public void SelectSlot(CardObj slot)
    {
        if (slot == ChosenSlot || DragExists) return;
        if (ChosenSlot != slot) ChosenSlot?.UnSelected();
        if (ClickedSlot != slot) ClickedSlot?.UnSelected();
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
