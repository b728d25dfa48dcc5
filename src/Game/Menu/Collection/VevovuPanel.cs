/*
 * Shows the active deck and, below it, the player's other cards and those still to be found. News
 * from ProfileManager only sets isStale; OnUpdate then redraws both parts from UserCardManager,
 * unless a replacement is going on. Taps on cards go through OnClickCard, which either opens
 * UICardMenu or picks the card that leaves the deck. Changes to the deck are sent through Tell,
 * and a refusal makes the page stale again.
 */
using Engine.Interface;
using GameCore.ProfileSystem;
using PanelSystem;

namespace GameCore.UI;

/// <summary>The page of the player's cards. It follows what the backend tells, as soon as it is looked at.</summary>
public sealed partial class VevovuPanel : AutoSingletonUIPanel<VevovuPanel>, IClickHandler
{
    const float CollectionTop = 1182, OwnedStep = 369, LockedStep = 325, RoomBelow = 260;

    public Tabs topButtonsToggle = null!;
    public Text avarageDeckCostText = null!, foundCardsText = null!;
    public SceneObject notFoundCardsDivider = null!, collectionPanel = null!, replacePanel = null!;
    public List<UICard> deckCards = [], collectionCards = [];
    public ScrollView contentScrollRect = null!;
    public CollectionSortManager collectionSortManager = null!;

    readonly VevovuTabAnalyticsEvent decks = new();

    /// <summary>What is shown is no longer so.</summary>
    bool isStale = true;
    Tween scrolling;

    static UserCardManager? Cards => UserCardManager.Instance;
    public int ActiveDeckIndex => Cards?.ActiveDeckIndex ?? 0;

    internal UICard MakeCard()
    {
        var card = new UICard();
        card.Clicked.Bind(() => OnClickCard(card));
        return card;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ProfileManager.UserGameStateLoaded += Renew;
        ProfileManager.TrophyDataLoaded += Renew;
    }

    /// <summary>
    /// The events belong to the type ProfileManager and not to this panel, so a handler left behind
    /// would keep the destroyed panel reachable.
    /// </summary>
    protected override void OnDestroyed()
    {
        ProfileManager.UserGameStateLoaded -= Renew;
        ProfileManager.TrophyDataLoaded -= Renew;
        base.OnDestroyed();
    }

    /// <summary>
    /// Generic, so that one method fits both events whatever they carry. It only marks the page, so
    /// several pieces of news before an update cost one redraw.
    /// </summary>
    void Renew<T>(T news) => isStale = true;

    protected override void OnUpdate()
    {
        // During a replacement the flag stays set and the redraw waits, so that the cards don't
        // change under the player's finger. RefreshCollections is what clears it.
        if (!isStale || IsInReplaceCardSequence) return;
        // Has to come before the redraw, because SetCard asks SeenCards whether to show the "new"
        // badge.
        SeenCards.Begin();
        RefreshDeck(withAnimation: false);
        RefreshCollections(withAnimation: false);
    }

    /// <summary>The player comes to the page.</summary>
    public void Enter()
    {
        ScrollToTopImmidiate();
        RefreshDeck(withAnimation: true);
        decks.DecksOpenAnalyticsEvent();
        MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.OpenCollection);
    }

    public override void OnOpenPanel()
    {
        ScrollToTopImmidiate();
        SetLoadComplete();
    }

    public override void OnClosePanel() => UICardMenu.Instance.Deactivate();

    public override void OnSlideCompleted()
    {
        base.OnSlideCompleted();
        SeenCards.SeeAll();
        // The cards have just been recorded as seen; a redraw is needed for their badges to go.
        isStale = true;
        ScrollToTopImmidiate();
        if (IsInReplaceCardSequence) CancelReplaceCard();
    }

    public void CloseAfterPanelLoaded()
    {
        SetLoadComplete();
        ClosePanel();
    }

    // ---- The deck ----

    public void RefreshDeck(bool withAnimation)
    {
        topButtonsToggle.Chosen = ActiveDeckIndex;
        var cards = Cards?.SlotsOf(ActiveDeckIndex) ?? [];
        // Slots can be empty: OfType leaves the nulls out of the average, and the loop below hides
        // their tiles.
        avarageDeckCostText.Value = DeckPage.AverageCost([.. cards.OfType<Card>()]);
        for (var i = 0; i < deckCards.Count; i++)
        {
            var tile = deckCards[i];
            tile.InDeck = true;
            tile.Self.Active = cards.ElementAtOrDefault(i) is not null;
            if (!tile.Self.Active) continue;
            tile.SetCard(cards[i]!);
            if (withAnimation) tile.PopIn(0.04f * i);
        }
        // Comes last, since CanUpgrade rests on what SetCard has just worked out.
        IsThereAnyUpgradeableCard();
    }

    /// <summary>Cards of the deck that could rise breathe.</summary>
    public void IsThereAnyUpgradeableCard()
    {
        foreach (var card in deckCards) card.IsCalling = card.CanUpgrade;
    }

    public void ChangeDeckSlotTo(int deckIndex)
    {
        if (deckIndex == ActiveDeckIndex || Cards is not { } cards) return;
        AnalyticManager.ButtonClickEvent.VevovuBattleDecks(deckIndex);
        // Ends a replacement while the old deck is still active; the refreshes after Tell then
        // draw the deck anew.
        CancelReplaceCard();
        Tell(() => cards.ChangeDeckIndex(deckIndex));
        RefreshDeck(withAnimation: true);
        RefreshCollections(withAnimation: false);
    }

    /// <summary>The page shows the change already. If the backend refuses it, the player hears why, and sees the old state.</summary>
    async void Tell(Func<Task<HttpResultDto<UserGameStateDto>>> change)
    {
        // No words means that the change was accepted. Callers don't wait for this method, so they
        // go on while the backend is still answering.
        if (await Refusal.Of(async () => (await change()).OrRefuse()) is not { } words) return;
        Notice.Show(words, "sign_cross");
        isStale = true;
    }

    // ---- The collection ----

    /// <summary>The player's other cards, and on rows of their own those that he can still find.</summary>
    public void RefreshCollections(bool withAnimation)
    {
        isStale = false;
        UICardMenu.Instance.Deactivate();
        var catalogue = CardsList.Instance.AllCardsList;
        var deck = Cards?.SlotsOf(ActiveDeckIndex) ?? [];
        foundCardsText.Value = $"{Cards?.UnlockedCardsCount() ?? 0}/{catalogue.AllCards.Count}";
        // A count of 0 still means owned, only without copies; a negative count, or no manager at
        // all, puts the card among those to be found. The lookup keeps the sorted order within
        // each group.
        var groups = collectionSortManager.Sort(catalogue.AllCards.Except(deck.OfType<Card>()))
            .ToLookup(static card => Cards?.NumberOfCardsInInventory(card) >= 0);
        // Shared by both calls of List: found cards take the first tiles, missing ones the next,
        // and the rest are hidden. collectionCards needs a tile for each card outside the deck.
        var used = 0;
        var bottom = List(groups[true], CollectionTop, OwnedStep);
        notFoundCardsDivider.Active = groups[false].Any();
        if (notFoundCardsDivider.Active)
        {
            // Heights are counted downwards here, hence the minus. One row of found cards ends at
            // 1182 + 369 = 1551, where the divider goes; missing cards start 126 lower, at 1677.
            notFoundCardsDivider.Box().OffsetMax = new(0, -bottom);
            bottom = List(groups[false], bottom + 126, LockedStep);
        }
        for (var i = used; i < collectionCards.Count; i++) collectionCards[i].Self.Active = false;
        contentScrollRect.Content.Height = bottom + RoomBelow;

        float List(IEnumerable<Card> cards, float from, float step)
        {
            var count = 0;
            foreach (var card in cards)
            {
                var tile = collectionCards[used++];
                DeckPage.At(tile, DeckPage.PlaceOf(count, from, step)).Self.Active = true;
                tile.SetCard(card);
                if (withAnimation && used <= 12) tile.PopIn(0.03f * used);
                count++;
            }
            // Rounds up to whole rows: one card more than Columns takes two, so the first list
            // would end at 1182 + 2 * 369 = 1920. No cards leave the height at from.
            return from + step * ((count + DeckPage.Columns - 1) / DeckPage.Columns);
        }
    }

    // ---- The view ----

    public void ScrollToTopImmidiate()
    {
        // A scroll still running would go on writing its own position over this one.
        if (scrolling.IsPlaying) scrolling.Kill();
        contentScrollRect.VerticalPosition = 1;
    }

    /// <summary>Brings what lies lower into sight.</summary>
    public void Scroll(float duration, float scrollPercentage)
    {
        // Position 1 is the top and 0 the bottom, so a negative share moves down the page.
        var to = Math.Clamp(contentScrollRect.VerticalPosition + scrollPercentage, 0, 1);
        if (scrolling.IsPlaying) scrolling.Kill();
        scrolling = this.Run(contentScrollRect.VerticalPosition, to, duration, place => contentScrollRect.VerticalPosition = place, Ease.OutCubic)
            .RealTime();
    }

    public void OnClick(Pointer pointer) => UICardMenu.Instance.Deactivate();

    public void OnClickCard(UICard card)
    {
        if (IsInReplaceCardSequence)
        {
            if (card.InDeck) Replace(card);
            return;
        }
        var menu = UICardMenu.Instance;
        menu.Activate(card);
        // The tap was the second on the same card and has closed the menu, so nothing needs to be
        // brought into sight.
        if (menu.ReferencedUICard is null) return;
        var (content, view) = (contentScrollRect.Content.Height, contentScrollRect.Box.Height);
        // How far the menu, with a margin of 40, reaches below the view; the last product is the
        // distance already scrolled. With content 2262, view 1500, position 1 and Bottom 1700, 240
        // is hidden, and the page scrolls by -240 / 762, about -0.31.
        var hidden = menu.Bottom + 40 - view - (1 - contentScrollRect.VerticalPosition) * (content - view);
        if (hidden > 0) Scroll(0.3f, -hidden / (content - view));
    }
}
