/*
 * Builds small element trees in canvas groups, steps the world once through Drawn and checks the
 * quads in the resulting picture.
 */
using Engine.Interface;
using static Engine.Interface.Elements;

namespace Engine.Tests.Interface;

/// <summary>What is drawn of elements and the groups that they are in.</summary>
public class PictureTests : InterfaceWorld
{
    static SceneObject Painted() => new("Painted") { new Shape(new(Color.White)) };

    Quad[] Drawn()
    {
        Step();
        return world.Slot<Canvases>().Picture().Quads.ToArray();
    }

    [Theory]
    [InlineData(false, false, 64)]
    [InlineData(false, true, 64)]
    [InlineData(true, false, 128)]
    public void Groups_fade_what_is_in_them_together(bool ignoresParents, bool isOnCanvas, int alpha)
    {
        // White at half of a half has an alpha of about 64 of 255; with IgnoresParents only the
        // inner half counts, which gives 128.
        var inner = Layer("Inner", new CanvasGroup { Alpha = 0.5f, IgnoresParents = ignoresParents }, Painted());
        if (isOnCanvas) inner.Add(new Canvas { Order = 1 });
        Show(Layer("Outer", new CanvasGroup { Alpha = 0.5f }, inner));
        Assert.Equal(alpha, (int)(Assert.Single(Drawn()).Color0 >> 24));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    [InlineData(1)]
    public void What_hangs_over_the_edge_is_seen_however_much_is_in_colour(float colored)
    {
        // Pinned at -60 and 40 high, the element ends 20 short of the card, so cutting to the
        // card's own bounds would lose it.
        var card = Show(Layer("Card", new CanvasGroup { Colored = colored }, Painted().Pin(default, 50, -60, 40, 40)));
        card.Sized(200, 300);
        Assert.Single(Drawn());
    }
}
