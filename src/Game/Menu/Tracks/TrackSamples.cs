/*
 * Fills the reward popups from the game's own tables instead of from the backend. Each Show method
 * opens its popup and hands it made-up progress through the popup's own Show, past any request.
 * Rewards from the tables are all turned into gifts in one place, which picks a definite card
 * where the table gives only a rarity.
 */
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>The tables' own rewards, somewhere on the way, for pictures where there is no backend.</summary>
public static class TrackSamples
{
    public static async void ShowDays()
    {
        if (await PopupManager.Show<DailyRewardPopup>(DailyRewardPopup.Key) is not { } popup) return;
        var status = new DailyRewardUserDto { DailyRewardId = 5, AvailableAt = World.Current.Time.UtcNow };
        // Card ids are parsed into Guids; coins, gems and chests have none and get null. Day and
        // place in the day are added, so that equal rewards on different days can show different
        // cards.
        popup.Show(status, [.. GameTables.Current.DailyRewards.Select(static (day, i) => new DailyRewardDto
        {
            Items = [.. day.Select((reward, n) => Gift(reward, i + n)).Select(static gift => new Item
            {
                ItemType = gift.ItemType, ItemId = Guid.TryParse(gift.ItemId, out var id) ? id : null, Amount = gift.Amount,
            })],
        })]);
    }

    public static async void ShowJourney()
    {
        if (await PopupManager.Show<KingsJourneyPopupPanel>(KingsJourneyPopupPanel.Key) is not { } popup) return;
        // The first five levels count as taken. For the others the popup itself compares the level
        // with the player's, which is 1 without a profile.
        popup.Show([.. GameTables.Current.Levels.Rows.Select(static (row, i) => new KingsJourneyDto
        {
            IsTaken = i < 5,
            ExperienceLevelPoint = new() { ExperienceLevel = i + 1, RewardItems = [.. row.Rewards.Select((reward, n) => Gift(reward, i + n))] },
        })], 0);
    }

    public static async void ShowPass()
    {
        if (await PopupManager.Show<BattlePassPopupPanel>(BattlePassPopupPanel.Key) is not { } popup) return;
        popup.Show(Pass, scrolls: true);
    }

    public static VevovuPassDto Pass
    {
        get
        {
            return new() { FreePoints = Points(false), PremiumPoints = Points(true), UserRecord = new() { CrownCount = 127 } };

            // On the free side steps 0 to 10 are taken and step 11 waits; later steps and the
            // whole premium side are neither.
            static List<CheckPoint> Points(bool isPremium) => [.. Enumerable.Range(0, GameTables.Current.Pass.Steps).Select(step => new CheckPoint
            {
                ReachCrownCount = GameTables.Current.Pass.CrownsPerStep, IsFree = !isPremium,
                IsObtain = !isPremium && step < 11, CanBeObtain = !isPremium && step == 11,
                Rewards = [Gift(GameTables.Current.Pass.Of(step, isPremium), step)],
            })];
        }
    }

    /// <summary>
    /// The first arm that fits wins, so a reward with both coins and gems shows its coins. Whatever
    /// is no coin, gem or chest is taken for a card.
    /// </summary>
    internal static RewardItem Gift(Reward reward, int number) => reward switch
    {
        { Coins: > 0 } => new() { ItemType = ItemType.Coin, Amount = reward.Coins },
        { Gems: > 0 } => new() { ItemType = ItemType.Gem, Amount = reward.Gems },
        { Chest: { } name } => new() { ItemType = ItemType.Chest, ChestType = GameTables.Current.Chests.First(chest => chest.Name == name).Type, Amount = 1 },
        _ => new() { ItemType = ItemType.Card, ItemId = CardOf(reward, number).Id, Amount = reward.Cards },
    };

    static CardRow CardOf(Reward reward, int number)
    {
        // A card named in the table is matched by name alone; otherwise the rarity decides. At
        // least one must fit, as the remainder below cannot be taken by zero.
        CardRow[] fitting = [.. GameTables.Current.Cards.Where(card => card.IsCollectible
            && (reward.Card is { } name ? card.Name == name : card.Rarity == (reward.Rarity ?? default)))];
        // Steps through the fitting cards by threes, so neighbours differ and the same number
        // gives the same card: of 7 cards, number 4 takes index 12 % 7 = 5.
        return fitting[number * 3 % fitting.Length];
    }
}
