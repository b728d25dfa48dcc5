using Engine.Interface;
using GameCore.Panels;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>One of today's deals. What is free is taken with one tap.</summary>
static class DailyShopItem
{
    public static SceneObject Build(DailyOfferItem item, int number, string offerId)
    {
        if (item.IsLock == true) return LockItem(item.Level);
        var isFree = item.Price == 0;
        var amount = Gifts.Amount(item);
        var isCard = item.ItemType == ItemType.Card;
        var picture = isCard
            ? Layer("Picture", Gifts.Picture(item, 156).Pin(new(0, 1), 36, -2, 156, 156), Label(amount, 46).Pin(new(0, 1), 186, -54))
            : Layer("Picture", Gifts.Picture(item, 170).Pin(new(0.5f, 1), 0, 8, 170, 170));
        var isTaken = item.IsClaim == true;
        var price = isTaken ? ShopItem.Taken() : isFree ? ShopItem.Strip("Chests.Collect") : ShopItem.Price(item.Price, item.CurrencyType);
        var name = isCard ? Gifts.Name(item) : isFree ? "Shop.Free" : amount;
        return ShopItem.Daily(picture, name, price, isFree && !isTaken, isTaken ? null : () => OpenBuyPopup(item, offerId)).Named($"Deal{number}");
    }

    /// <param name="level">The player's level that opens it; 0 when nobody knows what is in it.</param>
    public static SceneObject LockItem(int level) => Plate(Looks.Empty with { Radius = 40 },
        Icon("sign_lock", 84).Tinted(Palette.Line).Pin(new(0.5f), 0, 24, 84, 84),
        level == 0 ? null : Level(level).Pin(new(0.5f, 0), 0, 44)).Named("Locked").Sized(ShopItem.Width, ShopItem.Deal);

    static Text Level(int level)
    {
        var words = Label("", 34, Letters.Light);
        words.Localized = new("Common.Level") { ["LVL"] = level };
        return words;
    }

    static void OpenBuyPopup(DailyOfferItem item, string offerId)
    {
        if (item.Price == 0)
        {
            _ = Collect();
            return;
        }
        var thing = item.ItemType == ItemType.Card ? $"{Gifts.Amount(item)} {Gifts.Name(item)}" : $"{Gifts.Amount(item)} {new LocalizedText(Gifts.Name(item))}";
        ShopPopupPanel.Open(new("Shop.Get") { ["PRODUCT"] = thing }, "Shop.About.Daily", Layer("Picture", Gifts.Picture(item, 460).Sized(460, 460)),
            item.Price, item.CurrencyType, () => ClaimOffer(item, offerId));

        async Task Collect()
        {
            if (await Refusal.Of(() => ClaimOffer(item, offerId)) is { } refusal) Notice.Show(refusal, "sign_cross");
        }
    }

    static async Task<bool> ClaimOffer(DailyOfferItem item, string offerId)
    {
        try
        {
            var offer = await Ask.For<DailyOfferDto>((done, failed) =>
                DailyOfferService.Instance.ClaimDailyOffer(new() { Id = offerId, ItemId = item.Id }, done, failed));
            ShopPanel.Instance.OnClaimSuccess(offer, item);
            return true;
        }
        catch (Refusal refusal) when (refusal.Code == ErrorCode.Unknown)
        {
            ShopPanel.Instance.GetDailyOffer(); // a new day, or a new arena, has brought others
            throw;
        }
    }
}
