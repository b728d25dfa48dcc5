using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>All that a chest held, the rarest first, and the button that takes it.</summary>
public sealed class ChestSummary : Scenelet
{
    const float Apart = 0.08f, RowHeight = 410;

    static readonly ShapeLook sink = new(Palette.Well.Fade(0.72f), 32) { Edge = Palette.Shadow.Fade(0.5f), EdgeHeight = 4 };

    readonly Image openChestImage = new() { KeepsAspect = true, CatchesInput = false };
    readonly Text title = Label("", 96, Letters.Banner);
    readonly SceneObject rewards = Layer("Rewards");

    public ChestSummary(Action onCollect) => _ = new SceneObject("Summary")
    {
        this, Glow("#FFE9A0B0").At(90, -150, 900, 900), openChestImage.At(326, 28, 428, 428), title.Pin(new(0.5f, 1), 0, -424), rewards,
        Button("Chests.Collect", Looks.Sun with { RimWidth = 8 }, onCollect, 72).Sounding(SoundType.CollectedTick).Named("Collect").At(230, 1616, 620, 168),
    }.Stretch().Hidden();

    /// <param name="newCards">Those that the player has only since now.</param>
    public void Show(Chest? chest, IReadOnlyList<ChestItem> items, Func<Card, CardStanding> standing, IReadOnlySet<Card> newCards)
    {
        rewards.DestroyChildren();
        Self.Active = true;
        openChestImage.Sprite = chest?.openChestSprite ?? World.Content.Find<Sprite>(ChestPictures.OpenOf("super"));
        title.Key = ChestOpeningPopup.TitleOf(chest);
        ChestItem[] cards = [.. items.Where(static item => item.Card is not null).Reverse()];
        var (count, perRow) = (cards.Length, cards.Length switch { <= 3 => 3, 4 => 2, _ => 3 });
        var (scale, top) = count switch { > 6 => (0.86f, 736f), > 3 => (1, 760), _ => (1.2f, 960) }; // from the first row's middle
        var first = count > perRow && count % perRow > 0 ? count % perRow : perRow; // the short row is above
        var order = 0;
        for (int row = 0, next = 0; next < count; row++)
        {
            var inRow = Math.Min(row == 0 ? first : perRow, count - next);
            for (var i = 0; i < inRow; i++, next++)
            {
                var tile = Tile(cards[next], standing(cards[next].Card!).Level, newCards.Contains(cards[next].Card!)).Sized(CardTile.Size.X, CardTile.Size.Y);
                tile.Box().AnchorMin = tile.Box().AnchorMax = new(0.5f, 1);
                tile.Box().AnchoredPosition = new((i - (inRow - 1) / 2f) * 341, -(top + row * RowHeight * scale));
                tile.LocalScale = new(0.001f);
                rewards.With(Layer("Place", tile));
                // The rarest lands last.
                tile.ScaleTo(1.12f * scale * 1.1f, 0.16f, Ease.OutCubic).Delay(Apart * (count - 1 - order++)).RealTime().Then().ScaleTo(1.12f * scale, 0.1f);
            }
        }
        ChestItem[] sums = [.. items.Where(static item => item.Card is null)];
        for (var i = 0; i < sums.Length; i++)
        {
            var x = sums.Length == 1 ? 308 : 64 + 488 * i;
            rewards.With(Sum(sums[i]).At(x, count == 0 ? 960 : 1420, 464, 128));
        }
    }

    static SceneObject Sum(ChestItem item) => Plate(sink, Row(16, new Image
    {
        Sprite = World.Current.Content.Find<Sprite>($"pictures/treasure/{(item.Type == ItemType.Coin ? "coins_1" : "gem")}"), KeepsAspect = true,
        CatchesInput = false,
    }.Sized(136, 136), Label($"+{Texts.Number(item.Amount)}", 50, Letters.Light)));

    static SceneObject Tile(ChestItem item, int level, bool isNew)
    {
        var tile = new CardTile();
        CardFaces.Show(tile, item.Card!);
        tile.Level.Value = $"{Math.Max(1, level)}";
        var name = Label(CardFaces.NameOf(item.Card!), 31, Letters.Outlined);
        (name.MinFontSize, name.Box.Fits) = (18, Fit.None);
        return tile.With(
            Plate(new(Color.White, 18) { Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 4, ShadowBlur = 8 },
                Label($"×{item.Amount}", 34)).Pin(new(1, 1), 18, 18, 92, 56),
            isNew ? Badge("Chests.New", out _).Pin(new(0.5f, 1), 0, 26) : null,
            name.Pin(new(0.5f, 0), 0, -50, 270, 44)).Self;
    }

    public void Hide()
    {
        rewards.DestroyChildren();
        Self.Active = false;
    }
}
