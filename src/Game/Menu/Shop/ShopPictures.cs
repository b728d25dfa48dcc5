using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using VelnorHttpService.Velnor.CardService.Dto;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What the shop's tiles and popups show.</summary>
static class ShopPictures
{
    const string Folder = "pictures/treasure/";

    static readonly string[] packs = ["chest_cards", "coins_3", "gems_3"];

    public static string[] Needs => [.. packs.Select(static name => Folder + name), .. Gifts.Needs, .. ChestPictures.Opened];

    public static Image Treasure(string name, float size) => new Image
    {
        Sprite = World.Current.Content.Find<Sprite>(Folder + name), KeepsAspect = true, CatchesInput = false,
    }.Sized(size, size);

    /// <summary>Cards of which only the rarity is known.</summary>
    public static SceneObject CardBack(CardRarityType rarity, float size) => Plate(
        Looks.Frames[(int)rarity] with { Radius = size * 0.2f, RimWidth = size * 0.045f, ShadowDrop = 6, ShadowBlur = 10 },
        Icon("cards_plain", size * 0.62f)).Sized(size * 0.84f, size);
}
