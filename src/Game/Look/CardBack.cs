using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Look;

/// <summary>The side that all cards have in common.</summary>
public static class CardBack
{
    static readonly ShapeLook
        frame = Looks.Frames[0] with { Fill = new("#8F5CF2", "#6A3FD0", "#42209A"), RimWidth = 6 },
        inner = new("#4A2AA8", "#7B4DE0", 24) { Rim = Palette.SunText, RimWidth = 4 },
        rays = new("#FFFFFF38", "#FFFFFF10", 24) { Focus = Vector2.Zero, Rays = 12 };

    /// <summary>As large as a <see cref="CardTile"/>.</summary>
    public static SceneObject Build() => Layer("Back", new Shape(frame),
        Plate(inner, new Shape(rays).Stretch(), new Crystal().Sized(88, 142)).Stretch(15));
}
