using Engine.Interface;

namespace GameCore.UI;

/// <summary>
/// The hour of each page: one sky turns into the next while the pages slide. The battle page has the island's own, which
/// shows through.
/// </summary>
public sealed class MenuSky : Graphic
{
    static readonly ShapeLook?[] skies =
        [Sky(Palette.Dawn), Sky(Palette.Morning), null, Sky(Palette.Afternoon), Sky(Palette.Evening)];

    public required UIFitAndSlideController Pages { get; init; }

    static ShapeLook Sky(Gradient colors) => new() { Fill = colors };

    protected override void Draw(DrawList list, Rect area)
    {
        var place = Math.Clamp(Pages.Place, 0, skies.Length - 1);
        var (left, share) = ((int)place, place - (int)place);
        var alpha = list.Alpha;
        var right = Math.Min(left + 1, skies.Length - 1);
        if (skies[left] is { } under)
        {
            list.Alpha = skies[right] is null ? alpha * (1 - share) : alpha;
            list.Shape(area, under);
        }
        if (share > 0 && skies[right] is { } over)
        {
            list.Alpha = alpha * share;
            list.Shape(area, over);
        }
        list.Alpha = alpha;
    }
}
