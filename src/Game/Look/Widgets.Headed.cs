using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    static readonly ShapeLook headRays = new(Color.White.Fade(0.22f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    /// <summary>
    /// A sheet of paper with a coloured head. Light comes from a point of it, counted from the upper left, where a picture
    /// stands that may reach over the edge. The parts keep places of their own.
    /// </summary>
    public static SceneObject HeadedPaper(
        Vector2 size, float headHeight, Shape head, Vector2 light, Action? onClose, params ReadOnlySpan<IScenePart?> parts)
    {
        var paper = Plate(Looks.Paper with { Radius = 56 },
            Layer("Head", new Mask(), head.Stretch(),
                Layer("Rays", new TurningRays(headRays)).At(light.X - 1100, light.Y - 1100, 2200, 2200),
                Glow("#FFF3B0A0").At(light.X - 290, light.Y - 290, 580, 580)).At(0, 0, size.X, headHeight)).Named("Paper").Sized(size.X, size.Y);
        return paper.With(parts).With(onClose is null ? null : CloseButton(onClose).Pin(new(1, 1), 28, 28, 104, 104));
    }

    public static ModifiedButton CloseButton(Action onClose) =>
        IconButton("sign_cross", Looks.Coral, onClose, 104).Sounding(SoundType.WindowClose).Named("Close");

    /// <summary>The colours of a head, round where the paper is.</summary>
    public static ShapeLook Head(Gradient colors) => new(default) { Fill = colors, Corners = new(56, 56, 0, 0) };
}
