using Engine.Graphics;
using Engine.Interface;
using GameCore.ArenaSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>An arena on the road: its island and the cards to be found from here on, with the steps above it.</summary>
public sealed class ArenaPopupArenaUISegment : BoxPart
{
    const float Head = 474, ToNext = 399;
    const int CardsShown = 3;

    static readonly ShapeLook asks = new(Palette.Well.Fade(0.8f), 26), more = new(Palette.Well.Fade(0.8f), 30);

    public static float HeightOf(Arena arena) => Head + arena.Rewards.Count * ArenaRewardUISegment.Height;

    /// <param name="below">None below the first arena.</param>
    /// <param name="top">Where it begins, from the road's upper end.</param>
    public ArenaPopupArenaUISegment(Arena arena, int number, Arena? below, float top, int highest, Action<ArenaRewardUISegment> open, Action<Arena> showCards)
    {
        // The first island stands on the left, the next on the right.
        var isLeft = number % 2 == 1;
        var steps = arena.Rewards.OrderBy(static reward => reward.TrophiesToUnlock).ToArray();
        var head = top + steps.Length * ArenaRewardUISegment.Height;
        var road = new List<ArenaTrophyIndicatorSidebar>();
        if (below is { Rewards.Count: > 0 and var count })
            road.Add(new(
                below.Rewards.Max(static reward => reward.TrophiesToUnlock), arena.TrophiesToUnlock,
                head + Head + ArenaRewardUISegment.Height / 2, Head - ToNext + ArenaRewardUISegment.Height / 2)
            {
                RoomOnRight = (IsOnLeft(count - 1), !isLeft)
            });
        var (from, start) = (arena.TrophiesToUnlock, head + (isLeft ? 20 : 175));
        for (var i = 0; i < steps.Length; i++)
        {
            var place = head - (i + 0.5f) * ArenaRewardUISegment.Height;
            road.Add(new(from, steps[i].TrophiesToUnlock, start, start - place) { RoomOnRight = (i == 0 ? !isLeft : IsOnLeft(i - 1), IsOnLeft(i)) });
            (from, start) = (steps[i].TrophiesToUnlock, place);
        }
        Sidebars = road;

        Layer(arena.Name, this, Layer("Road", [.. road.Select(piece => piece.Under(top))]));
        for (var i = 0; i < steps.Length; i++)
            Self.With(new ArenaRewardUISegment(steps[i], highest >= steps[i].TrophiesToUnlock, IsOnLeft(i), open)
                .At(0, head - top - (i + 1) * ArenaRewardUISegment.Height, 1080, ArenaRewardUISegment.Height));
        var island = new Image { Sprite = arena.ArenaMinimapPrefabReference.Find<Sprite>(), KeepsAspect = true, CatchesInput = false };
        Self.With(
            isLeft ? island.At(10, head - top - 11, 500, 500) : island.At(500, head - top - 85, 600, 600),
            Words(arena, number, showCards).At(isLeft ? 588 : 56, head - top + 30, 484, Head));
        this.Sized(1080, HeightOf(arena));
    }

    /// <summary>The rewards stand now on this side of the rail, now on that.</summary>
    static bool IsOnLeft(int step) => step % 2 == 0;

    /// <summary>From the lowest up.</summary>
    public IReadOnlyList<ArenaTrophyIndicatorSidebar> Sidebars { get; }

    static SceneObject Words(Arena arena, int number, Action<Arena> showCards)
    {
        var count = Label("", 40, Letters.Outlined);
        count.Localized = new("Arenas.Number") { ["NUMBER"] = number };
        var name = Label($"Menu.Arena.{arena.Name}", 96, Letters.Outlined).At(0, 36, 484, 104);
        (name.Align, name.MinFontSize) = (TextAlign.Left, 60);
        var cards = arena.RarestCards.ToArray();
        var row = new SceneObject("Cards");
        for (var i = 0; i < Math.Min(CardsShown, cards.Length); i++) row.With(Gifts.Framed(cards[i], 150).At(i * 120 - 24, 0, 150, 124));
        if (cards.Length > CardsShown)
            row.With(Plate(more, Label($"+{cards.Length - CardsShown}", 40, Letters.Light)).Named("More").At(CardsShown * 120, 2, 104, 120));
        var open = new Button();
        open.Clicked.Bind(() => showCards(arena));
        return Layer("Words",
            count.Pin(new(0, 1)),
            name,
            Plate(asks, new LineLayout { Margins = new(16, 6, 28, 6), Spacing = 10 },
                Icon("trophy", 60),
                Label(Texts.Number(arena.TrophiesToUnlock), 40, Letters.Light),
                UIInfo.Spot("Info.Trophies").Stretch().Loose()).Named("Asks").Fitted().Pin(new(0, 1), 0, -148),
            cards.Length == 0 ? null : row.With(open, new TouchArea()).At(0, 240, 480, 124));
    }
}
