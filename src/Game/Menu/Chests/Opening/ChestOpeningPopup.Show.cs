using Engine.Interface;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>How the things come out: each waits for a tap, or goes on by itself once it has been counted.</summary>
public sealed partial class ChestOpeningPopup
{
    enum Step { Waiting, Opening, Card, Treasure, Summary }

    /// <summary>Where the chest's feet are, from the middle of the page: while it waits, and while it gives.</summary>
    const float WaitingHeight = -340, GivingHeight = -970, GivingSize = 0.86f;

    const float FadeSeconds = 0.3f;
    const double HandAfter = 2, OpeningSeconds = 0.78, ItemsWithin = 2, InventoryWithin = 2;
    static readonly Color[] sunny = ["#FFE866", "#FFF6CF", "#FFC247"];

    List<ChestItem> items = [];
    HashSet<Card> newCards = [];
    Engine.Graphics.Camera? field;
    bool isTouched;

    /// <summary>The inventory has been read since, and knows of the new things.</summary>
    bool isCounted = true;
    Step step;

    /// <summary>How the player's cards and purses stand, with what the chest has brought.</summary>
    public Func<Card, CardStanding> Standing { get; set; } = CardStanding.Of;
    public Func<ItemType, long> Purse { get; set; } = static type => InventoryManager.Instance?.GetItemCount(type) ?? 0;

    /// <summary>The same when the backend has not told since: what has just come is added here.</summary>
    CardStanding After(ChestItem item) => Standing(item.Card!) is var known && isCounted ? known
        : known with { Level = Math.Max(1, known.Level), Copies = known.Copies + (int)item.Amount - (known.Level == 0 ? 1 : 0) };

    long After(ItemType type) => Purse(type) + (isCounted ? 0 : items.Where(item => item.Type == type).Sum(static item => item.Amount));

    public override void OnOpenPanel()
    {
        SetThisPopupAsTheLastChild();
        ChestAnalyticsEvent.Instance.ChestOpeningAnalyticsEvent();
        content.Active = true;
        InitializeChestPanel(null);
        hand.Self.KillTweens();
        (isTouched, step, items) = (false, Step.Waiting, []);
        card3D.Hide();
        cardSlider.ResetSequance();
        treasure.Hide();
        rewardCard.Hide();
        Light(StageSky.Violet, 0.56f, 0.2f);
        sky.Darkness = 0;
        (glitter.Colors, glitter.PerSecond, glitter.Origin) = (sunny, 6, new(0, 500));
        setup.EnableChestOpeningSetup();
        (setup.Height, setup.Size) = (WaitingHeight, 1);
        foreach (var shown in new[] { title.Self, invitation.Self, floor }) shown.Active = true;
        beam.Require<CanvasGroup>().Alpha = 0;
        foreach (var hidden in new[] { beam, hand.Self, collectAllButton.Self }) hidden.Active = false;
        StartRoutine(StartCardsOpening());
        StartRoutine(Invite());
    }

    public override void OnClosePanel()
    {
        if (!isCounted) InventoryManager.Instance?.UpdateInventory();
        StopAllRoutines();
        if (field.Exists()) field.Enabled = true;
        itemInChest.Clear();
        itemInKingsJourneyChest.Clear();
        itemInTrophyRoadChest.Clear();
        setup.DisableChestOpeningSetup();
        content.Run(0, 1, FadeSeconds, static _ => { }).RealTime().Then(() => content.Active = IsOpen); // it fades first
    }

    /// <summary>Somebody may not know that a chest wants to be tapped.</summary>
    IEnumerator<Wait> Invite()
    {
        invitation.Self.KillTweens();
        invitation.Self.LocalScale = Vector3.One;
        invitation.Self.ScaleTo(1.06f, 0.6f, Ease.InOutSine).RealTime().Repeat(back: true);
        yield return Wait.RealSeconds(FadeSeconds);
        field = Engine.Graphics.Camera.Main;
        if (field is not null) field.Enabled = false; // nobody sees the menu's island now
        yield return Wait.RealSeconds(HandAfter);
        if (step != Step.Waiting) yield break;
        hand.Self.Active = true;
        hand.Self.LocalScale = new(0.01f);
        yield return hand.Self.ScaleTo(1, 0.2f, Ease.OutBack).RealTime();
        hand.Self.ScaleTo(0.84f, 0.4f, Ease.InOutSine).RealTime().Repeat(back: true);
    }

    IEnumerator<Wait> StartCardsOpening()
    {
        var openedAt = World.Time.RealNow;
        yield return Wait.Until(() => isTouched);
        Open();
        var readyAt = World.Time.RealNow + OpeningSeconds;
        yield return Wait.Until(() => World.Time.RealNow >= readyAt && (HasItems || World.Time.RealNow > openedAt + ItemsWithin)
            && (InventoryManager.InventoryLoadingTask.IsCompleted || World.Time.RealNow > readyAt + InventoryWithin));
        isCounted = InventoryManager.InventoryLoadingTask.IsCompletedSuccessfully;
        items = ChestItem.InOrder([
            .. itemInChest.Select(ChestItem.Of), .. itemInKingsJourneyChest.Select(ChestItem.Of), .. itemInTrophyRoadChest.Select(ChestItem.Of),
        ]);
        newCards = [.. items.Where(IsNew).Select(static item => item.Card!)];
        yield return StartRoutine(ShowItems());
        ShowSummary();
    }

    bool HasItems => itemInChest.Count + itemInKingsJourneyChest.Count + itemInTrophyRoadChest.Count > 0;

    /// <summary>The first copy of a card is the card itself, and none to spare.</summary>
    bool IsNew(ChestItem item) => item.Card is not null && After(item) is { Level: <= 1 } standing && standing.Copies == item.Amount - 1;

    void Hop()
    {
        if (step != Step.Waiting) return;
        AudioManager.Play(UISounds.Instance?.GetChestHopSound(), 0.5f);
        strokes.Color = Color.White;
        strokes.FadeTo(0, 0.55f, Ease.InCubic).RealTime();
    }

    void Open()
    {
        step = Step.Opening;
        setup.Play(ChestMoves.Opening);
        AudioManager.Play(UISounds.Instance?.GetChestFirstOpeningSound());
        (invitation.Self.Active, hand.Self.Active, floor.Active, title.Self.Active) = (false, false, false, false);
    }

    /// <summary>Light and gold fly up, and the chest makes room for what comes.</summary>
    void Burst()
    {
        setup.Run(() => setup.Height, GivingHeight, 0.4f, height => setup.Height = height, Ease.InOutQuad)
            .Run(1, GivingSize, 0.4f, size => setup.Size = size, Ease.InOutQuad).RealTime();
        glitter.Burst(46, 2300);
        glitter.Origin = default;
        beam.Active = true;
        beam.FadeGroupTo(1, 0.3f).Delay(0.25f).RealTime();
        page.ShakePlace(new(10, 10), 0.25f, 40).RealTime();
    }

    IEnumerator<Wait> ShowItems()
    {
        var treasures = items.FindAll(static item => item.Card is null);
        foreach (var item in items)
        {
            if (item.Card is not { } card) continue;
            isTouched = false;
            Give(card, item);
            yield return Wait.Until(() => isTouched || cardSlider.AllCardsHasBeenTaked);
        }
        if (treasures.Count == 0) yield break;
        isTouched = false;
        Give(treasures);
        yield return Wait.Until(() => isTouched || treasure.IsOver);
    }

    void Give(Card card, ChestItem item)
    {
        var isFirst = step != Step.Card;
        step = Step.Card;
        if (isFirst) ShowCollectAll();
        cardSlider.ResetSequance();
        title.Self.Active = false;
        setup.Play(ChestMoves.Giving);
        AudioManager.Play(UISounds.Instance?.GetChestNextCardSound());
        if (item.Rarity >= (int)CardRarityType.Epic) HoldBreath(item.Rarity);
        card3D.Give(card, (int)item.Amount, Math.Max(1, After(item).Level));
        shown = item;
    }

    ChestItem shown;

    /// <summary>The light goes, and something is about to come.</summary>
    void HoldBreath(int rarity)
    {
        Light(StageSky.Violet, 0.42f, 0.1f);
        sky.Run(sky.Darkness, 0.62f, 0.3f, dark => sky.Darkness = dark).RealTime();
        glitter.PerSecond = 0;
        AudioManager.Play(rarity == (int)CardRarityType.Epic ? UISounds.Instance?.GetCardEpicRiseSound() : UISounds.Instance?.GetCardLegendaryRiseSound());
    }

    /// <summary>One sees which card it is.</summary>
    void Reveal()
    {
        if (shown.Card is not { } card) return;
        var rarity = shown.Rarity;
        sky.Self.KillTweens();
        sky.Darkness = 0;
        sky.Turn(StageSky.Rarities[rarity], isSudden: rarity >= (int)CardRarityType.Epic);
        Light(StageSky.Rarities[rarity], 0.42f, 0.26f + 0.03f * rarity);
        (glitter.Colors, glitter.PerSecond) = ([Color.White, .. StageSky.Rarities[rarity][..2], "#FFE866"], 4 + 4 * rarity);
        glitter.Burst(10 + 16 * rarity, 1500 + 250 * rarity);
        title.Value = CardFaces.NameOf(card);
        title.Self.Active = true;
        title.Self.LocalScale = new(0.6f);
        title.Self.ScaleTo(1, 0.22f, Ease.OutBack).RealTime();
        cardSlider.SetCardAmaount(After(shown), (int)shown.Amount);
        AudioManager.Play(SoundOf(rarity));
        if (rarity < (int)CardRarityType.Epic) return;
        page.ShakePlace(new(8 * (rarity - 1), 8 * (rarity - 1)), 0.35f, 40).RealTime();
        flash.Color = Color.White.Fade(0.2f * rarity);
        flash.FadeTo(0, 0.4f, Ease.OutQuad).RealTime();
        Vibration.VibrationManager.TriggerHaptic(Vibration.VibrationType.Heavy);
    }

    static Engine.Sound.AudioClip? SoundOf(int rarity) => (CardRarityType)rarity switch
    {
        CardRarityType.Common or CardRarityType.Uncommon => UISounds.Instance?.GetCardShinySound(),
        CardRarityType.Rare => UISounds.Instance?.GetCardRareSound(),
        CardRarityType.Epic => UISounds.Instance?.GetCardEpicSound(),
        _ => UISounds.Instance?.GetCardLegendarySound(),
    };

    void Give(List<ChestItem> treasures)
    {
        if (step != Step.Card) ShowCollectAll();
        step = Step.Treasure;
        card3D.Hide();
        cardSlider.ResetSequance();
        title.Self.Active = false;
        Light(StageSky.Gold, 0.38f, 0.36f);
        (glitter.Colors, glitter.PerSecond) = (["#FFE866", Color.White, "#FFC247", "#FF7FAE"], 14);
        glitter.Burst(40, 2200);
        setup.Play(ChestMoves.Giving);
        treasure.Play(treasures, After);
    }

    void ShowCollectAll()
    {
        collectAllButton.Self.Active = true;
        var group = collectAllButton.Self.Get<CanvasGroup>() ?? collectAllButton.Self.Add(new CanvasGroup());
        group.Alpha = 0;
        collectAllButton.Self.FadeGroupTo(1, 0.4f).RealTime();
    }

    /// <summary>Where the light comes from, as a share of the page from above, and how strong its rays are.</summary>
    void Light(Color[] colors, float from, float rays)
    {
        sky.Turn(colors);
        sky.Run(sky.Height, (0.5f - from) * 1920, 0.3f, height => sky.Height = height, Ease.OutQuad).RealTime();
        sky.Rays = rays;
    }

    /// <summary>A card on its way is there at once; otherwise the next thing comes.</summary>
    public void TouchToNext()
    {
        if (step == Step.Card && card3D.CardState == ICardState.CardEnum.CardOpening) card3D.Hurry();
        else isTouched = true;
    }

    public void CollectAll()
    {
        StopAllRoutines();
        ShowSummary();
    }

    void ShowSummary()
    {
        if (step == Step.Summary) return;
        step = Step.Summary;
        card3D.Hide();
        cardSlider.ResetSequance();
        treasure.Hide();
        setup.DisableChestOpeningSetup();
        sky.Self.KillTweens();
        sky.Darkness = 0;
        Light(StageSky.Violet, 0.17f, 0.2f);
        (glitter.Colors, glitter.PerSecond) = (sunny, 5);
        (title.Self.Active, beam.Active, collectAllButton.Self.Active) = (false, false, false);
        AudioManager.Play(UISounds.Instance?.GetChestSummarySound());
        rewardCard.Show(chestData, items, Standing, newCards);
    }

    void CloseChestPopup() => ClosePopup();
}
