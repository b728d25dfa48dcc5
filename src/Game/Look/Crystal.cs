using Engine.Interface;

namespace Game.Look;

/// <summary>The crystal that light becomes when it has fallen: the sign of the game, sharp at any size.</summary>
public sealed class Crystal : Graphic
{
    /// <summary>Its widest line, as a share of the height.</summary>
    const float Waist = 0.56f;

    static readonly ShapeLook
        rim = new(Color.White) { Form = Looks.Diamond, Shadow = Palette.Shadow.Fade(0.4f), ShadowBlur = 1 },
        gold = new("#FFB21C") { Form = Looks.Diamond };

    static readonly ShapeLook[] facets =
    [
        Facet("#FFF0C2", "#FFDC8A", new(0, Waist), new(0.5f, 1), new(0.5f, Waist - 0.06f)),
        Facet("#FFD56A", "#FFC13A", new(0.5f, Waist - 0.06f), new(0.5f, 1), new(1, Waist)),
        Facet("#FFC02C", "#FFA60F", new(0, Waist), new(0.5f, Waist - 0.06f), new(0.5f, 0)),
        Facet("#F7941D", "#E2700C", new(0.5f, 0), new(0.5f, Waist - 0.06f), new(1, Waist)),
    ];

    static ShapeLook Facet(Color top, Color bottom, params ReadOnlySpan<Vector2> corners) =>
        new(top, bottom, 0) { Form = new([.. corners.ToArray().Select(c => new FormCorner(c.X, c.Y))]) };

    public Crystal() => CatchesInput = false;

    protected override void Draw(DrawList list, Rect area)
    {
        var unit = area.Height / 100;
        list.Shape(area, rim with { Radius = 12 * unit, ShadowDrop = 5 * unit });
        list.Shape(Inner(area, 0.8f), gold with { Radius = 4 * unit });
        foreach (var facet in facets) list.Shape(Inner(area, 0.72f), facet);
    }

    /// <summary>A smaller one inside. It sits somewhat higher, where there is more room.</summary>
    static Rect Inner(Rect area, float share)
    {
        var (center, half) = (area.Center + new Vector2(0, area.Height * 0.016f), area.Size * share / 2);
        return Rect.FromCorners(center - half, center + half);
    }
}
