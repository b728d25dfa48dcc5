using _Scripts.ShopSystem;
using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Asks whether a pack of gems or coins, or one of today's deals, shall be bought.</summary>
public sealed class ShopPopupPanel : BuyingPopup
{
    public const string Key = "ShopPopup";

    readonly Text _itemName = Title(""), _itemDescription = Body("", Letters.Soft);
    readonly SceneObject picture = Layer("Picture");

    ShopPopupPanel()
    {
        _itemName.MinFontSize = 44;
        _itemDescription.Align = TextAlign.Center;
        var paper = HeadedPaper(new(Width, 980), 420, new(Head(new(Looks.Violet.Top, Looks.Violet.Bottom))), new(492, 220), ClosePopup,
            picture.At(242, -70, 500, 500), _itemName.At(40, 460, Width - 80, 100), _itemDescription.At(60, 560, Width - 120, 90),
            Shortage.At(32, 556, Width - 64, 96), Buttons(672));
        paper.LocalScale = new(Portraits.PageScale);
        Layer(nameof(ShopPopupPanel), this, paper);
    }

    public static SceneObject Build() => new ShopPopupPanel().Self;

    public static void ShowSample() => ShopItem.OpenBuyPopup(ShopManager.Instance!.Find("1000_coin")!);

    /// <param name="image">What is bought, 500 high and wide.</param>
    public static async void Open(LocalizedText name, string description, SceneObject image, decimal price, ItemType currency, Func<Task<bool>> buy)
    {
        if (await PopupManager.Show<ShopPopupPanel>(Key) is not { } popup) return;
        (popup._itemName.Localized, popup._itemDescription.Key) = (name, description);
        popup.picture.DestroyChildren();
        popup.picture.With(image.Stretch());
        popup._itemDescription.Self.Active = popup.Ask(price, currency, buy);
    }
}
