using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using ItemSystem.Obtainables;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>How rewards look where they wait: along a road, in a calendar, in a pass.</summary>
public static class Gifts
{
    const string Folder = "pictures/treasure/";
    static readonly string[] pictures = ["coins_1", "coins_2", "gem", "gems_1", "gems_2", "crown"];

    /// <summary>The small pictures of cards come with the menu.</summary>
    public static string[] Needs => [.. pictures.Select(static name => Folder + name), .. ChestPictures.All];

    /// <summary>A day of the calendar tells its things in records of its own.</summary>
    public static RewardItem Of(Item item) => new() { ItemType = item.ItemType, ItemId = $"{item.ItemId}", Amount = item.Amount, ChestType = item.ChestType };

    /// <summary>What a step of the trophy road grants.</summary>
    public static RewardItem Of(IObtainable item) => new()
    {
        ItemId = item.ObtainableID ?? "", Amount = item.ObtainableCount, ChestType = item.ItemCard is Chest chest ? chest.type : null,
        ItemType = item.Type switch
        {
            ObtainableType.Card => ItemType.Card,
            ObtainableType.Chest => ItemType.Chest,
            ObtainableType.Diamond => ItemType.Gem,
            _ => ItemType.Coin,
        },
    };

    /// <summary>A picture of it, as high as wide; cards are small ones in the frame of their rarity.</summary>
    public static SceneObject Picture(RewardItem gift, float size) => gift.ItemType switch
    {
        ItemType.Card when CardOf(gift) is { } card => Framed(card, size),
        ItemType.Chest => Image(ChestPictures.Of($"{gift.ChestType}".ToLowerInvariant()), size),
        ItemType.Gem => Image(Folder + (gift.Amount < 20 ? "gem" : gift.Amount < 100 ? "gems_1" : "gems_2"), size),
        _ => Image(Folder + (gift.Amount <= 400 ? "coins_1" : "coins_2"), size),
    };

    static SceneObject Image(string key, float size) => new Image
    {
        Sprite = World.Current.Content.Find<Sprite>(key), KeepsAspect = true, CatchesInput = false,
    }.Sized(size, size).Self;

    /// <summary>A card too small for its strip.</summary>
    public static SceneObject Framed(Card card, float size)
    {
        var (width, height, edge) = (size * 0.73f, size * 0.87f, size * 0.035f);
        var rarity = (int)(GameTables.Current.Card(card.Name)?.Rarity ?? 0);
        var figure = new Image { Sprite = card.CardSprite, KeepsAspect = true, CatchesInput = false }
            .Pin(new(0.5f), 0, -height * 0.06f, width * 1.35f, height * 1.35f);
        var frame = Looks.Frames[rarity] with { Radius = width * 0.24f, RimWidth = edge, ShadowDrop = 6, ShadowBlur = 10 };
        return Layer("Card",
            Plate(frame, Layer("Window", new Mask { Radius = width * 0.18f }, figure).Stretch(edge * 1.4f)).Sized(width, height)).Sized(size, size);
    }

    static Card? CardOf(RewardItem gift) => CardsList.Instance.AllCardsList.GetCardByBackendID(gift.ItemId);

    /// <summary>"×5" for cards, nothing for a chest.</summary>
    public static string Amount(RewardItem gift) => gift.ItemType switch
    {
        ItemType.Card => $"×{Texts.Number(gift.Amount)}",
        ItemType.Chest => "",
        _ => Texts.Number(gift.Amount),
    };

    /// <summary>What it is, in words.</summary>
    public static string Name(RewardItem gift) => gift.ItemType switch
    {
        ItemType.Card => CardOf(gift) is { } card ? CardFaces.NameOf(card) : "",
        ItemType.Chest => $"Chest.{gift.ChestType}".ToLowerInvariant().Replace("chest.", "Chest."),
        ItemType.Gem => "Gifts.Gems",
        _ => "Gifts.Coins",
    };

    /// <summary>A round check on what one has already.</summary>
    public static SceneObject Tick(float size)
    {
        var look = new ShapeLook("#9BF07A", "#2FB544", size)
        {
            RadiusShare = 0.5f, Rim = Color.White, RimWidth = size * 0.06f, Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 8, ShadowBlur = 12,
        };
        return Plate(look, Icon("sign_check", size * 0.68f)).Named("Tick").Sized(size, size);
    }
}
