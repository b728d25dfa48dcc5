/*
 * Draws the backdrop of the king's journey: an evening sky, and a mountain with rays, snow and a
 * flag. Peaks, snow and flag are given as corner points in page coordinates and go through one
 * path, which pushes the sides outwards, scales the corners into a unit box and places the shape
 * back where they were. Snow and flag then replace the fading fill that this path gives them.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The mountain that a king climbs, level by level, with his flag on top.</summary>
static class JourneySky
{
    static readonly Gradient evening = new((0, "#FFB057"), (0.16f, "#FF8F7E"), (0.34f, "#C06AC8"), (0.6f, "#6B5CDC"), (1, "#4A3BB4"));
    static readonly ShapeLook rays = new(Color.White.Fade(0.22f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    public static SceneObject Build() => Layer("Sky", new Shape(new(default) { Fill = evening }));

    /// <summary>Stands on the page, so that it is as large as the page.</summary>
    public static SceneObject Mountain() => Layer("Mountain",
        Layer("Rays", new TurningRays(rays)).At(-530, -1030, 2400, 2400), Glow("#FFF3B0").At(370, -130, 640, 640),
        Peak("#B56BD0", "#8F64D8", (-60, 640), (210, 300), (330, 420), (420, 340), (760, 680)),
        Peak("#9A6BF0", "#6B5CDC", (330, 680), (672, 168), (1010, 680)),
        Peak("#7F4FE6", "#6B5CDC", (672, 168), (1010, 680), (700, 680), (760, 420), (690, 340)),
        Snow((672, 168), (578, 308), (632, 290), (668, 340), (712, 286), (764, 306)),
        Peak("#7450DC", "#6B5CDC", (760, 700), (950, 420), (1160, 700)),
        new Shape(new(Color.White, 7)).At(665, 44, 14, 132), Flag());

    static Shape Peak(Color top, Color bottom, params (float X, float Y)[] corners) => Outline(12, top, bottom, corners);

    /// <summary>Corners are places on the page, and become round beyond them.</summary>
    static Shape Outline(float round, Color top, Color bottom, (float X, float Y)[] places)
    {
        // Rounding cuts into the corners, so the outline is first grown by the same radius.
        var corners = Grow([.. places.Select(static place => new Vector2(place.X, place.Y))], round);
        var (left, right) = (corners.Min(static c => c.X), corners.Max(static c => c.X));
        var (high, low) = (corners.Min(static c => c.Y), corners.Max(static c => c.Y));
        // The form wants places from 0 to 1 with y upwards, hence the flip: the highest corner on
        // the page gets 1, the lowest 0. The corners must span some width and height, or this
        // divides by zero.
        var form = new Form([.. corners.Select(c => new FormCorner((c.X - left) / (right - left), 1 - (c.Y - high) / (low - high)))]);
        var fades = new Gradient((0, top), (0.5f, Color.Lerp(top, bottom, 0.5f)), (1, bottom.Fade(0))); // into the sky below
        return new Shape(new(default, round) { Form = form, Fill = fades }).At(left, high, right - left, low - high);
    }

    /// <summary>Moves each side outwards. The page counts y downwards, and the corners run clockwise or against it.</summary>
    static Vector2[] Grow(Vector2[] corners, float by)
    {
        // The sum is twice the signed area. It is positive for corners that run clockwise on the
        // page, like the flag's, and negative for the snow's, so either order grows outwards.
        var turn = corners.Select((corner, i) => Cross(corner, corners[(i + 1) % corners.Length])).Sum() > 0 ? by : -by;
        return [.. corners.Select((corner, i) =>
        {
            // Neighbouring corners must differ, since a side without length has no direction.
            var into = Vector2.Normalize(corner - corners[(i + corners.Length - 1) % corners.Length]);
            var away = Vector2.Normalize(corners[(i + 1) % corners.Length] - corner);
            var outwards = new Vector2(into.Y + away.Y, -into.X - away.X);
            // Moves the corner so that both its sides shift by exactly the given distance. At a
            // right angle the sum of the two normals is (1, -1) with squared length 2, so with 12
            // the corner (100, 0) goes to (112, -12).
            return corner + outwards * (turn * 2 / outwards.LengthSquared());
        })];

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    /// <summary>
    /// The first corner is the summit at (672, 168), which two of the peaks share; they have to
    /// move together.
    /// </summary>
    static Shape Snow(params (float X, float Y)[] corners)
    {
        var snow = Peak(Color.White, Color.White, corners);
        // The fill from the outline fades to nothing at its foot, which would let the snow vanish
        // there; without it the plain colours count.
        snow.Look = snow.Look with { Fill = null, Top = Color.White, Bottom = Color.White };
        return snow;
    }

    static Shape Flag()
    {
        // Grown by 4, the left side comes to 680, right beside the pole that ends at 679.
        var flag = Outline(4, "#FFE14A", "#FFC23A", [(684, 50), (792, 84), (684, 120)]);
        flag.Look = flag.Look with { Fill = null, Top = "#FFE14A", Bottom = "#FFC23A", Rim = Color.White, RimWidth = 8 };
        return flag;
    }
}
