using GameCore.Panels;

namespace GameCore.UI;

/// <summary>A day in the shop, with an offer that ends soon, for pictures where there is no backend.</summary>
public static class ShopSamples
{
    const string Offer = "Hero Booster Offer";

    public static void Show()
    {
        var (tables, now) = (GameTables.Current, World.Current.Time.UtcNow);
        Preferences.Current.Set("heroBoosterActivePack", 1);
        ShopPanel.Instance.OnResultOfferTemplate([new() { Name = Offer, CreationTime = now, ActivePeriod = now.AddSeconds(6432) }]);
        ShopPanel.Instance.SetDailyOffer(new()
        {
            Id = "today", EndDate = now.AddMinutes(432),
            Items = [.. tables.DailyOffer.Select((row, i) => Item(row, TrackSamples.Gift(row.Reward, i), i))],
        });
    }

    static DailyOfferItem Item(DailyOfferRow row, RewardItem gift, int number) => new()
    {
        Id = $"{number}", ItemType = gift.ItemType, ItemId = gift.ItemId, Amount = gift.Amount, Price = row.Price, CurrencyType = row.Currency,
        Level = row.Level, IsClaim = number == 3, IsLock = number == 5,
    };
}
