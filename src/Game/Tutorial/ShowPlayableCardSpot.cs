namespace GameCore.Tutorial;

/// <summary>
/// A hand shows how to drag a card to the field, until the player plays one, whichever it is. Without a card that can be
/// paid it waits for one; without a place it points at a lane. The match may stand still meanwhile.
/// </summary>
/// <param name="RestrictCard">No other card can be played.</param>
/// <param name="ForcePosition">Wherever the card is dropped, it lands where it is shown.</param>
/// <param name="GreyOutOtherCards">The eye finds the card at once.</param>
/// <param name="PauseIfPlayerDoesntPlay">The match stands still once the player has hesitated for WaitTimeToPause seconds.</param>
/// <param name="UnpauseOnContinue">Playing also ends a pause that an earlier step has begun.</param>
/// <param name="WaitAndRepeatStep">Every WaitTime seconds it is said again.</param>
public sealed record ShowPlayableCardSpot(
    string? Card = null, Vector3? ShownPosition = null, string? Dialog = null, float Patience = 14,
    bool RestrictCard = false, bool ForcePosition = false, bool GreyOutOtherCards = true,
    bool PauseIfPlayerDoesntPlay = false, int WaitTimeToPause = 0, bool UnpauseOnContinue = false,
    bool WaitAndRepeatStep = false, int WaitTime = 10) : TutorialStep
{
    static readonly Vector3 lane = new(-5.5f, 0, -4.5f);

    public override IEnumerable<string> Cards => Card is null ? [] : [Card];
    public override IEnumerable<string> Words => Dialog is null ? [] : [Dialog];

    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        var (played, begin) = (TutorialManager.CardsPlayed, RealNow);
        var (hint, sayAgain) = (lesson.tutorialOutlineCard, begin + WaitTime);
        HoldBack(true);
        if (Dialog is not null) lesson.NarratorController.Say(Dialog);
        while (TutorialManager.CardsPlayed == played && RealNow < begin + Patience)
        {
            var hand = CardController.Instance;
            var slot = hand is null ? null : SlotIn(hand);
            if (PauseIfPlayerDoesntPlay && RealNow >= begin + WaitTimeToPause) PauseGame.Set(slot is not null); // energy only grows while the match goes on
            if (slot is null || hand!.DragExists) hint.StopAnimatingCard(); // the player has to wait, or knows how
            else if (hint.Slot != slot) Show(hint, hand, slot);
            if (WaitAndRepeatStep && Dialog is not null && RealNow >= sayAgain)
            {
                lesson.NarratorController.Say(Dialog);
                sayAgain = RealNow + WaitTime;
            }
            yield return Wait.Frame;
        }
        if (PauseIfPlayerDoesntPlay || UnpauseOnContinue) PauseGame.Set(false);
        HoldBack(false);
        CardController.Instance?.RemoveAllGreyoutEffects();
        hint.StopAnimatingCard();
        lesson.NarratorController.Leave(Dialog);
    }

    void Show(TutorialOutlineCard hint, CardController hand, CardObj slot)
    {
        hint.SetupCard(slot, ShownPosition ?? lane);
        if (!GreyOutOtherCards) return;
        hand.RemoveAllGreyoutEffects();
        hand.GreyoutOtherCards(hand.CardSlots.Count - 1 - slot.Index);
    }

    void HoldBack(bool begins)
    {
        if (UnitSpawner.Instance is not { } spawner || CardController.Instance is not { } hand) return;
        if (ForcePosition && begins) spawner.SetForcedSpawnLocation(ShownPosition ?? lane);
        else if (ForcePosition) spawner.RemoveForcedSpawnLocationRestriction();
        if (!RestrictCard || Find(Card) is not { } card) return;
        if (begins)
        {
            hand.SetCardRestriction(card);
            spawner._restrictedCard = card;
        }
        else spawner.RemoveCardRestriction();
    }

    /// <summary>The card in question, or else the dearest that can be paid.</summary>
    CardObj? SlotIn(CardController hand)
    {
        CardObj? best = null;
        foreach (var slot in hand.CardSlots)
        {
            if (slot.Card is not { } card || card.manaCost > TutorialManager.Energy) continue;
            if (card.Name == Card) return slot;
            if (best is null || card.manaCost > best.Card!.manaCost) best = slot;
        }
        return best;
    }
}
