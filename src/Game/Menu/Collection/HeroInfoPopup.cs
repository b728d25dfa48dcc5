/*
 * Fills the card popup and carries out what its two buttons do. Open shows the popup, SetupPopup
 * writes the card's looks, values and price into the widgets, and the picture starts to move once
 * the unit sprites are there. An upgrade asks UserCardManager, then closes this popup and opens
 * the one that celebrates the new level. The card in _card is shared by all of this and can be
 * replaced by another SetupPopup, so code that waits keeps its own copy.
 */
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using PopupSystem;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static AnalyticManager;

namespace GameCore.UI;

/// <summary>The page of a card: what it can do, and what its next level brings and costs.</summary>
public sealed partial class HeroInfoPopup : APopupPanel
{
    public const string Key = "HeroInfoPopup";

    /// <summary>
    /// Set by SetupPopup, which has to run before either button is used.
    /// </summary>
    Card _card = null!;
    bool isLocked;

    /// <summary>For those who show newcomers around.</summary>
    public SceneObject UpgradeButton => upgradeButton.Self;
    public SceneObject ExitButton => exitButton;

    public static async void Open(Card card, bool isLocked)
    {
        var popup = await PopupManager.Show<HeroInfoPopup>(Key);
        popup?.SetupPopup(card, isLocked);
        // The popup is filled before this wait, so the player sees the still picture meanwhile. By
        // the time it ends the popup may be gone, closed or showing another card, so the art plays
        // only if it still has this card.
        await AddressableUnitSpritesDownloader.FetchOnce();
        if (popup.OrNone()?.art.Card == card) popup!.art.Play();
    }

    /// <summary>
    /// True sorts before false, so a card that can be upgraded comes first; if there is none, it is
    /// simply the first card of the list.
    /// </summary>
    public static void ShowSample() => Open(CardsList.Instance.AllCardsList.AllCards.OrderByDescending(static card =>
        UserCardManager.Instance?.CanUpgradeCard(card, out _, out _, out _, out _) == true).First(), isLocked: false);

    public override void OnOpenPanel()
    {
        // During a tutorial the close button is hidden.
        exitButton.Active = !TutorialManager.IsTutorialActive;
        ScreenEvent.HandleMainTabVevovuCardInfoModalOpen();
    }

    /// <summary>It fades with its picture.</summary>
    public override void OnClosePanel() => WhenFaded(() => art.Card = null);

    public void SetupPopup(Card card, bool isLocked)
    {
        (_card, this.isLocked) = (card, isLocked);
        var row = GameTables.Current.Card(card.Name)!;
        var cards = UserCardManager.Instance;
        // Never below 1, because CardValues reads its lists at level - 1. A locked card is shown
        // as it would be at level 1.
        var level = isLocked ? 1 : Math.Max(1, cards?.LevelOfCard(card) ?? 1);

        header.Look = HeaderLook((int)row.Rarity);
        cardNameBox.Sprite = RarityGraphicsDatabase.Instance.GetGraphicData(row.Rarity).NameBox;
        CardFaces.Show(tile, card);
        art.Card = card;
        tile.Level.Value = $"{level}";
        heroNameText.Value = CardFaces.NameOf(card);
        cardTypeText.Localized = new($"Hero.{row.Type}") { ["RARITY"] = new LocalizedText($"Rarity.{row.Rarity}") };
        aboutText.Key = $"Card.{card.Name}.About";
        arenaText.Localized = new("Hero.FindIn")
        {
            ["ARENA"] = new LocalizedText($"Menu.Arena.{ProfileManager.Instance.ArenaData[(int)row.Arena].Name}"),
        };
        arenaText.Self.Active = isLocked;
        // Where the list of all cards has no stats for this one, those of the table row stand in.
        SetHeroStat(new(card, AllCardsList.Instance?.GetStatDefinition(card.Name) ?? row.ToStats(), row.Type, level), row.Type == CardType.Boost);
        UpgradePanelStats(level);
        // Has to come last: it measures by the fields and buttons that the calls above have
        // switched on or off.
        Arrange();
    }

    void SetHeroStat(CardValues values, bool isSpell)
    {
        // A card that is locked or at the top level shows its values without gains.
        var canRise = !isLocked && !IsCardLevelMax();
        Show(healthField, values.Health, values.HealthGain);
        Show(damageField, values.Damage, values.DamageGain);
        Show(rangeField, values.Range);
        Show(attackSpeedField, values.HitSpeed, values.HitSpeedGain);
        Show(movementSpeedField, values.Speed, values.SpeedGain);
        // Left out for a locked card, whatever its values are.
        Show(dpsField, isLocked ? CardValues.None : values.PerSecond);
        Show(towerDamageField, values.TowerDamage, values.TowerDamageGain);
        Show(healingField, values.Healing, values.HealingGain);
        Show(strengthField, values.Strength, values.StrengthGain);
        Show(bleedingField, values.Bleeding);
        Show(widthField, isSpell ? values.Width : CardValues.None);

        void Show(StatField field, string value, float gain = 0) => field.Show(value, canRise ? gain : 0);
    }

    /// <summary>
    /// Without a manager the comparison with null is false, so the card doesn't count as being at
    /// the top.
    /// </summary>
    bool IsCardLevelMax() => UserCardManager.Instance?.LevelOfCard(_card) >= UserCardManager.TopLevel;

    /// <summary>Whoever has the copies sees the button, and what is missing of the price.</summary>
    void UpgradePanelStats(int level)
    {
        // These values stay if there is no manager, and the upgrade button is then hidden, since
        // cardsEnough is false.
        var (gold, needed, goldEnough, cardsEnough) = (0, 1, false, false);
        UserCardManager.Instance?.CanUpgradeCard(_card, out gold, out needed, out goldEnough, out cardsEnough);
        var copies = Math.Max(0, UserCardManager.Instance?.NumberOfCardsInInventory(_card) ?? 0);
        upgradeSlider.Self.Active = !isLocked;
        // At the top level the bar is told that 0 copies are needed, whatever CanUpgradeCard has
        // said.
        upgradeSlider.Show(copies, level == UserCardManager.TopLevel ? 0 : needed);
        upgradeButton.Self.Active = !isLocked && cardsEnough;
        upgradeCost.Value = Texts.Number(gold);
        pricePlate.Look = goldEnough ? priceLook : missingLook;
        upgradeCost.Look = goldEnough ? Letters.Dark : missingLetters;
        upgradeEarnExpText.Localized = new("Hero.Earn") { ["VALUE"] = InventoryManager.Instance?.GetUpgradeCardExp(_card.Name) ?? 0 };
        // Offered only for an owned card outside the chosen deck, and only while the page of the
        // cards is in front. Without a manager the last test compares null with false, which hides
        // the button.
        useButton.Self.Active = !isLocked
            && UIFitAndSlideController.InstanceExists && UIFitAndSlideController.Instance.CurrentIndex == UIFitAndSlideController.Cards
            && UserCardManager.Instance?.GetChosenDeck().Contains(_card) == false;
    }

    /// <summary>Ends when the card has risen, or in the reason why it has not.</summary>
    async Task OnClickUpgrade()
    {
        // Kept in locals because _card may be another card after the wait.
        var (card, cards) = (_card, UserCardManager.Instance!);
        if (!cards.CanUpgradeCard(card, out var gold, out _, out var goldEnough, out _))
        {
            // Enough gold means that something other than the price is in the way. Otherwise the
            // shop offers the difference: for a price of 500 and 320 coins in hand, 180.
            if (goldEnough) throw new Refusal(ErrorCode.NotEnoughCards);
            ClosePopup();
            ShopItem.OfferCoins(gold - InventoryManager.Instance!.GetItemCount(ItemType.Coin));
            return;
        }
        ButtonClickEvent.VevovuCardPopupUpgrade(card.Name);
        MainSceneAnalyticsEvent.Instance.TutorialAnalyticEvents(MenuDeed.PressUpgrade);
        var top = TopBarManager.InstanceExists ? TopBarManager.Instance : null;
        // Set before the request, so that it already holds while the upgrade is running.
        if (top is not null) top.IsLevelUpgrade = true;
        // Read before the upgrade, so level + 1 below is the level just reached.
        var level = cards.LevelOfCard(card);
        var isGranted = false;
        try
        {
            isGranted = await cards.UpgradeCard(card);
        }
        finally
        {
            // Runs after an exception too, so a failed upgrade doesn't leave the flag set. After a
            // success it stays set here.
            if (!isGranted && top.OrNone() is { } bar) bar.IsLevelUpgrade = false;
        }
        if (!isGranted) throw new Refusal(ErrorCode.Failed);
        LevelUpTrackingEvent.HandleUnitLevelUp(card.Name.Replace(" ", ""), $"{level}", $"{level + 1}");
        // The popup may have been destroyed during the wait; the upgrade is tracked by then, but
        // there is nothing left to close.
        if (IsDestroyed) return;
        ClosePopup();
        HeroUpgradePopup.Open(card, level + 1);
    }

    void OnClickUse()
    {
        // Closing clears only the picture, so _card can still be read for the report.
        ClosePopup();
        ButtonClickEvent.VevovuCardUse(_card.Name);
        VevovuPanel.Instance.StartReplaceCard();
    }
}
