using Engine.Interface;
using ItemSystem.Obtainables;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A reward that is about to be taken, large.</summary>
public sealed class ArenaCardUIItem : BoxPart
{
    public const float Width = 460;

    const float CardScale = 1.74f;

    static readonly ShapeLook count = new(Color.White, 34) { Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 10, ShadowBlur = 14 };

    readonly SceneObject picture;

    /// <param name="isOptional">It is taken in place of the other.</param>
    public ArenaCardUIItem(IObtainable item, bool isOptional)
    {
        (ObtainableID, IsOptional) = (item.ObtainableID, isOptional);
        var gift = Gifts.Of(item);
        var card = Card = item.ItemCard as Card;
        picture = card is not null ? CardOf(card, gift) : Layer("Picture", Gifts.Picture(gift, 640));
        var name = Label(card is not null ? CardFaces.NameOf(card) : Gifts.Name(gift), card is null ? 72 : 50, Letters.Outlined);
        if (card is null && gift.ItemType != ItemType.Chest) name.Value = $"{Gifts.Amount(gift)} {new LocalizedText(Gifts.Name(gift)).Value}";
        Layer("Thing", this, new CanvasGroup(), picture.At(0, 0, Width, 500), name.Pin(new(0.5f, 1), 0, -528), card is null ? null : Copies(card));
    }

    public string? ObtainableID { get; }
    public bool IsOptional { get; }

    /// <summary>None when it is coins, gems or a chest.</summary>
    public Card? Card { get; }

    static SceneObject CardOf(Card card, RewardItem gift)
    {
        var tile = new CardTile(new CardArt { Card = card });
        CardFaces.Show(tile, card);
        tile.Level.Value = $"{Math.Max(1, CardStanding.Of(card).Level)}";
        tile.Self.LocalScale = new(CardScale);
        return Layer("Card", Layer("Tile", tile), Plate(count, Label(Gifts.Amount(gift), 60)).Named("Count").Pin(new(1, 1), 0, 24, 116, 96));
    }

    /// <summary>How many of it the player has. A card that he has not found yet has nothing to count.</summary>
    static SceneObject Copies(Card card)
    {
        var standing = CardStanding.Of(card);
        if (standing.Level == 0) return Badge("Chests.New", out _).Pin(new(0.5f, 1), 0, -608);
        var bar = CopiesBar(standing.Copies, standing.Needed);
        bar.Self.LocalScale = new(1.5f);
        return Layer("Copies", bar).At(Width / 2 - 105, 612, 210, 42);
    }

    /// <summary>The player has got it.</summary>
    public void Shine() => picture.ScaleTo(1.12f, 0.3f, Ease.OutBack).RealTime();

    /// <summary>The other one has been taken.</summary>
    public void GoDark()
    {
        Self.FadeGroupTo(0, 0.4f).RealTime();
        Self.SlideTo(Axis.Y, Self.Box().AnchoredPosition.Y - 500, 0.5f, Ease.InCubic).RealTime();
    }
}
