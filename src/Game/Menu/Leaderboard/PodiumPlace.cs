/*
 * Draws one podium column with its figure, name and score, and switches it between empty and
 * taken. The constructor fixes position and size by place; Show fills the column and animates it,
 * and Clear takes it back to grey. LeaderBoardPanel owns three of these and reuses them for each
 * new set of players.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>One of the three columns that the best stand on. It is grey until somebody does.</summary>
sealed class PodiumPlace : BoxPart
{
    /// <summary>
    /// The foot reaches behind the list, which starts at 962: the winner's column goes from 572 to
    /// 1272. That leaves it long enough while it rises from below.
    /// </summary>
    const float Width = 320, Below = 700;

    static readonly ShapeLook empty = Stand("#C9C3EE", "#8E86D0");
    /// <summary>
    /// Indexed by place. Y counts downwards, so the winner's 572 stands highest, in the middle
    /// between the second on the left and the third on the right.
    /// </summary>
    static readonly (ShapeLook Look, float X, float Y, float Figure)[] places =
    [
        (Stand("#FFE866", "#FFB21C"), 380, 572, 350), (Stand("#EAF0FF", "#A4B8E8"), 32, 650, 320), (Stand("#FFCBA0", "#E88850"), 728, 690, 310),
    ];

    readonly int place;
    readonly Shape stand = new(empty);
    readonly SceneObject column, words;
    readonly LargeArt figure = new();
    readonly Text name = Label("", 50), score = Label("", 40);

    /// <param name="place">From 0, the best.</param>
    public PodiumPlace(int place)
    {
        this.place = place;
        var (_, x, y, size) = places[place];
        name.MinFontSize = 28;
        words = Layer("Words",
            Label($"{place + 1}", 112).At(0, 18, Width, 112),
            name.At(16, 122, Width - 32, 60),
            Plate(new(Color.White.Fade(0.69f), 24), new LineLayout { Margins = new(14, 4, 24, 4), Spacing = 8 },
                Icon("trophy_plain", 52),
                score).Fitted().Pin(new(0.5f, 1), 0, -190)).Hidden();
        // For the winner's 350 the figure is 434 high and begins 357 above the stand, so its
        // lowest 77 overlap the stand.
        column = Layer("Column", figure.At((Width - size) / 2, -size * 1.02f, size, size * 1.24f), Layer("Stand", stand, words));
        Layer($"Place{place + 1}", this, column).At(x, y, Width, Below);
    }

    static ShapeLook Stand(Color top, Color bottom) => new(top, bottom, 44)
    {
        Corners = new(44, 44, 0, 0), Rim = Color.White, RimWidth = 6, Edge = Color.White.Fade(0.56f), EdgeHeight = 8,
        Shadow = Palette.Shadow.Fade(0.3f), ShadowDrop = 16, ShadowBlur = 24,
    };

    public void Clear()
    {
        // A slide still under way would move the column again after the reset below.
        column.KillTweens();
        column.Box().AnchoredPosition = default;
        stand.Look = empty;
        figure.Art = null;
        words.Active = false;
    }

    /// <summary>The column rises, and who has won it lands on top.</summary>
    public void Show(GetBestTrophScoreDto player)
    {
        stand.Look = places[place].Look;
        words.Active = true;
        (name.Value, score.Value) = (player.Name ?? "", Texts.Number(player.TrophyScore));
        figure.Art = BackgroundDatabase.Instance.AvatarOf(player.UserId)?.Figure;
        // Starts 240 below its resting place. Only the inner column moves; the outer layer keeps X
        // and Y, so 0 is the resting place for all three.
        column.Box().AnchoredPosition = new(0, -240);
        column.SlideTo(Axis.Y, 0, 0.35f, Ease.OutBack).RealTime();
        figure.Self.LocalScale = new(0.4f);
        // Starts 0.1 seconds after the column and so ends after it, at 0.45 against 0.35 seconds.
        figure.Self.ScaleTo(1, 0.35f, Ease.OutBack).Delay(0.1f).RealTime();
    }
}
