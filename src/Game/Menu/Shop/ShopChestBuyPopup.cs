using _Scripts.ShopSystem;
using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using GameCore.ProfileSystem;
using PopupSystem;
using VelnorHttpService.Velnor.CardService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Tells what is in a chest before one buys it.</summary>
public sealed class ShopChestBuyPopup : BuyingPopup
{
    public const string Key = "ShopChestInfoPopup";

    readonly Text _itemName = Label("", 96, Letters.Light), _itemArenaName = Label("", 32, Letters.Light);
    readonly Image _itemImage = new() { KeepsAspect = true, CatchesInput = false };
    readonly SceneObject facts = Layer("Facts"), paper, buttons;

    ShopChestBuyPopup()
    {
        _itemName.MinFontSize = 56;
        _itemName.Align = TextAlign.Left;
        paper = HeadedPaper(new(Width, 1072), 420, new(Head(new(Looks.Violet.Top, Looks.Violet.Bottom))), new(270, 210), ClosePopup,
            _itemImage.At(-6, -100, 540, 540), _itemName.At(540, 92, 400, 100), Label("ChestInfo.Chest", 50, Letters.Light).Pin(new(0, 1), 540, -186),
            Row(10, Icon("map", 56), _itemArenaName).Pin(new(0, 1), 540, -258), facts.At(32, 452, Width - 64, 232),
            Shortage.At(32, 716, Width - 64, 96), buttons = Buttons(844));
        paper.LocalScale = new(Portraits.PageScale);
        Layer(nameof(ShopChestBuyPopup), this, paper);
    }

    public static SceneObject Build() => new ShopChestBuyPopup().Self;

    public static void ShowSample() => ShopItem.OpenBuyPopup(ShopManager.Instance!.Find("king_chest")!);

    public static async void Open(ProductDto product, ChestRow chest, Func<Task<bool>> buy)
    {
        if (await PopupManager.Show<ShopChestBuyPopup>(Key) is not { } popup) return;
        popup._itemName.Key = $"Menu.Chest.{chest.Name.ToLowerInvariant()}";
        popup._itemArenaName.Key = $"Menu.Arena.{ProfileManager.Instance.CurrentArena?.Name}";
        popup._itemImage.Sprite = World.Current.Content.Find<Sprite>(ChestPictures.Of($"{chest.Type}".ToLowerInvariant()));
        popup.ShowFacts(chest);
        var isEnough = popup.Ask(product.Price, product.CurrencyType, buy);
        popup.paper.Box().Height = isEnough ? 1000 : 1072;
        popup.buttons.Box().AnchoredPosition = new(0, isEnough ? 128 : 0);
    }

    void ShowFacts(ChestRow chest)
    {
        facts.DestroyChildren();
        var row = Row(20).Stretch();
        row.Require<LineLayout>().Stretches = true;
        row.With(Fact(Icon("cards", 112), $"×{chest.Fixed.Values.Sum()}", "ChestInfo.Cards"));
        foreach (var rarity in (CardRarityType[])[CardRarityType.Uncommon, CardRarityType.Rare])
            if (chest.Fixed.GetValueOrDefault(rarity) is > 0 and var count) row.With(Fact(ShopPictures.CardBack(rarity, 128), $"×{count}", $"Rarity.{rarity}"));
        row.With(Fact(ShopPictures.Treasure("coins_2", 128), Texts.Number(chest.Coins[1]), "Gifts.Coins"));
        facts.With(row);
    }

    static SceneObject Fact(IScenePart picture, string amount, string words) => Plate(Looks.Tint,
        Layer("Picture", picture).Pin(new(0.5f, 1), 0, -14, 128, 128),
        Label(amount, 40).Pin(new(0.5f, 1), 0, -142),
        Note(words).Pin(new(0.5f, 1), 0, -186)).Growing();
}
