/*
 * Builds one day of the daily reward calendar as a small tile or, for the last day, as a wide one.
 * The constructor first settles the colours from the state and the last-day flag, then calls one
 * of two local functions that lay out title, gifts, button and tick with those same colours. After
 * that only the state is kept, because the landing animation needs it to choose its resting size.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>
/// The trophy tiles and the levels of the king's journey use these states too, so a new one must be
/// given a look in each of their switches.
/// </summary>
public enum DayState { Locked, Collect, Collected }

/// <summary>A day of the calendar, with what it brings.</summary>
public sealed class DailyRewardUISegment : BoxPart
{
    static readonly ShapeLook
        later = new("#F1EAFF", "#DFD3F8", 44) { Lip = "#C3B1EA", LipHeight = 10 },
        had = new("#C9F2D0", 44),
        now = Looks.Sun with { Radius = 44, RadiusShare = 0, LipShare = 0, LipHeight = 12, RimWidth = 8, Glint = default, Sheen = default },
        last = Looks.Violet with
        { Radius = 44, RadiusShare = 0, LipShare = 0, LipHeight = 10, RimWidth = 0, Glint = default, Sheen = default, Shadow = default },
        rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    readonly DayState state;

    public DailyRewardUISegment(int day, IReadOnlyList<RewardItem> gifts, DayState state, bool isLast, Func<Task> collect)
    {
        this.state = state;
        // The first arm that fits wins, so the state goes before the place: a last day already
        // collected gets the plain green look, and only a locked last day turns violet.
        var look = (state, isLast) switch { (DayState.Collected, _) => had, (DayState.Collect, _) => now, (_, true) => last, _ => later };
        var letters = (state, isLast) switch
        {
            (DayState.Collected, _) => new(Palette.Gain),
            (DayState.Locked, true) => Letters.Light,
            (DayState.Locked, _) => Letters.Soft,
            _ => Letters.Dark,
        };
        var title = Label("", 32, letters);
        title.Localized = new("Daily.Number") { ["DAY"] = day };
        // The last day differs in its layout in all three states, not just in its colours.
        Layer($"Day{day}", this, new Shape(look), isLast ? Wide() : Small());

        SceneObject Small()
        {
            var isNow = state == DayState.Collect;
            // A small tile shows the first gift alone, so the list must hold at least one; the
            // wide tile goes through the whole list.
            var amount = Label(Gifts.Amount(gifts[0]), 46, letters);
            return Layer("Content", title.Pin(new(0.5f, 1), 0, -16), Faded(Gifts.Picture(gifts[0], 190)).Pin(new(0.5f, 1), 0, isNow ? -50 : -62, 190, 190),
                isNow ? Plate(new(Color.White, 20), amount).Pin(new(1, 1), -24, -160, 100, 62) : amount.Pin(new(0.5f, 0), 0, 46),
                isNow ? Button("Chests.Collect", Looks.Leaf.OnPaper(), collect).Named("Collect").Pin(new(0.5f, 0), 0, 30, 248, 88) : null,
                state == DayState.Collected ? Gifts.Tick(112).Pin(new(0.5f, 1), 0, -96, 112, 112) : null);
        }

        SceneObject Wide()
        {
            var isNow = state == DayState.Collect;
            var content = Layer("Content", new Mask { Radius = 44 },
                isNow ? null : new Shape(rays).At(-560, -720, 1800, 1800),
                Glow("#FFF3B090").At(0, -80, 480, 480));
            // Today's row is packed closer and starts at the left, which leaves the right side to
            // the Collect button.
            var row = Row(isNow ? 16 : 60, [.. gifts.Select(gift => Row(8,
                Faded(Gifts.Picture(gift, 210)),
                Label(Gifts.Amount(gift), isNow ? 50 : 64, letters)))]);
            return content.With(title.Pin(new(0, 1), 40, -14), row.Pin(new(isNow ? 0 : 0.5f, 0.5f), isNow ? 30 : 0, -10),
                isNow ? Button("Chests.Collect", Looks.Leaf.OnPaper(), collect).Named("Collect").Pin(new(1, 0.5f), -32, 0, 248, 104) : null,
                state == DayState.Collected ? Gifts.Tick(112).Pin(new(1, 0.5f), -40, 0, 112, 112) : null);
        }

        SceneObject Faded(SceneObject picture) => state == DayState.Collected ? picture.With(new CanvasGroup { Alpha = 0.6f }) : picture;
    }

    /// <summary>It lands on the paper; today's goes on breathing.</summary>
    public void Land()
    {
        // Today's tile settles a little larger than the rest, at 1.06, which is also where its
        // breathing starts.
        var rest = state == DayState.Collect ? 1.06f : 1;
        var landing = Self.ScaleTo(1.1f, 0.2f, Ease.OutBack).RealTime().Then().ScaleTo(rest, 0.1f);
        // The endless swing between 1.06 and 1.1 begins in the callback, once the landing is over;
        // started earlier, two animations would pull at the same scale.
        if (state == DayState.Collect) landing.Then(() => Self.ScaleTo(1.1f, 0.7f, Ease.InOutSine).RealTime().Repeat(back: true));
    }
}
