/*
 * Swaps a card of the deck for the one open in UICardMenu. StartReplaceCard locks the scrolling
 * and rocks the deck; a tap then reaches Replace through OnClickCard. CancelReplaceCard ends the
 * mode both when it is given up and when a swap is done.
 */
namespace GameCore.UI;

/// <summary>A card of the collection joins the deck: all eight rock until the player has chosen the one that leaves.</summary>
public sealed partial class VevovuPanel
{
    const float Swap = 0.1f;

    /// <summary>Where the card waits, and how large.</summary>
    static readonly Vector2 waiting = new(540, -1422);
    const float WaitingScale = 1.39f;

    public bool IsInReplaceCardSequence { get; private set; }

    public void StartReplaceCard()
    {
        SetReplacing(true);
        ScrollToTopImmidiate();
        for (var i = 0; i < deckCards.Count; i++) deckCards[i].StartShaking(0.03f * i);
        UICardMenu.Instance.MoveToTransform(waiting, WaitingScale);
    }

    void SetReplacing(bool isOn)
    {
        IsInReplaceCardSequence = isOn;
        contentScrollRect.IsVertical = !isOn;
        collectionPanel.Active = !isOn;
        replacePanel.Active = isOn;
    }

    void Replace(UICard place)
    {
        var (index, leaving, joining) = (ActiveDeckIndex, place.Card!, UICardMenu.Instance.CurrentCard!);
        // Cleared before the tween ends, so that a second tap within Swap can't start another
        // replacement.
        IsInReplaceCardSequence = false;
        UICardMenu.Instance.MoveTo(place, Swap);
        place.StopShaking();
        place.Self.ScaleTo(0.6f, Swap).RealTime().Then(() =>
        {
            place.Self.LocalScale = Vector3.One;
            CancelReplaceCard();
            place.DoPunchScale();
        });
        // Sent while the tween still runs. A null answer becomes a result with an Error, so that
        // Tell has something to judge.
        Tell(async () => await Cards!.ChangeCard(index, leaving, joining) ?? new() { Error = new() });
    }

    public void CancelReplaceCard()
    {
        SetReplacing(false);
        foreach (var card in deckCards) card.StopShaking();
        UICardMenu.Instance.Deactivate();
        RefreshDeck(withAnimation: false);
        RefreshCollections(withAnimation: false);
    }
}
