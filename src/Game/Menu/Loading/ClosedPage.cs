using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What the screens have in common on which nobody can play: a sky full of light, and things that come one by one.</summary>
static class ClosedPage
{
    const float SecondsBetween = 0.25f;

    static readonly ShapeLook rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    /// <param name="light">Where it comes from, as a share of the screen.</param>
    /// <param name="parts">Counted on a phone's page of 1080 × 1920.</param>
    public static SceneObject Build(string name, Gradient sky, Vector2 light, Color glow, params ReadOnlySpan<IScenePart?> parts)
    {
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080, 1920).With(parts);
        page.LocalScale = new(Portraits.PageScale);
        return Sheet(name, 0, Layer("Sky", new Shape(new(default) { Fill = sky })),
            Layer("Rays", new TurningRays(rays)).Pin(light, 0, 0, 2900, 2900), Glow(glow).Pin(light, 0, 0, 1200, 1200),
            Layer("Streaks", new FallingLight()), page);
    }

    /// <summary>Words in one line, as large as there is room for.</summary>
    public static Text Line(string words, float size, TextLook look)
    {
        var line = Label(words, size, look);
        line.MinFontSize = size / 2;
        return line;
    }

    public static IEnumerator<Wait> PopIn(IEnumerable<SceneObject> elements)
    {
        SceneObject[] all = [.. elements];
        foreach (var element in all) element.LocalScale = default;
        foreach (var element in all)
        {
            element.Active = true;
            element.ScaleTo(1, 1, Ease.OutBounce).RealTime();
            yield return Wait.RealSeconds(SecondsBetween);
        }
    }
}
