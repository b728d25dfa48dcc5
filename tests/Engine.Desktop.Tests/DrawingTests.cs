using Engine.Graphics;
using Engine.Interface;

namespace Engine.Desktop.Tests;

[Collection("window")]
public class DrawingTests
{
    static readonly Color blue = "#0000FF", red = "#FF0000", green = "#00FF00";

    /// <summary>Draws on a blue square of 100 units and pixels, and reads pixels back by their place in units.</summary>
    static Func<int, int, Color> Draw(Action<DrawList> draw)
    {
        using var world = new World();
        using var window = new DesktopWindow(world, new() { Size = (100, 100), IsHidden = true });
        var list = new DrawList { Transform = new(1, 0, 0, -1, 0, 100) };
        world.Run(() =>
        {
            list.Shape(new(0, 0, 100, 100), new(blue));
            draw(list);
        });
        using var target = new PictureTarget(window.Gl, 100, 100);
        using var renderer = new DrawListRenderer(window.Gl);
        window.Gl.Viewport(0, 0, 100, 100);
        world.Run(() => renderer.Draw(list, Matrix4x4.CreateOrthographicOffCenter(0, 100, 100, 0, -1, 1)));
        var picture = target.Read();
        return (x, y) =>
        {
            var at = ((99 - y) * 100 + x) * 4;
            return new(picture.Pixels[at] / 255f, picture.Pixels[at + 1] / 255f, picture.Pixels[at + 2] / 255f);
        };
    }

    static void AssertColor(Color expected, Color actual)
    {
        var difference = Vector4.Abs(expected.ToVector() - actual.ToVector());
        Assert.True(Math.Max(difference.X, Math.Max(difference.Y, difference.Z)) < 0.02f, $"{actual} instead of {expected}");
    }

    [Fact]
    public void Shapes_pictures_and_letters_land_where_they_should()
    {
        // Two by two: red, green above white, clear.
        var texture = new Texture(2, 2, [255, 0, 0, 255, 0, 255, 0, 255, 255, 255, 255, 255, 0, 0, 0, 0]) { IsSharp = true };
        var other = new Texture(1, 1, [255, 255, 255, 255]);
        var text = new TextLayout();
        var at = Draw(list =>
        {
            list.Shape(new(10, 60, 30, 30), new(red, 10) { Lip = green, LipHeight = 5, Rim = Color.White, RimWidth = 4 });
            list.Picture(new(60, 60, 30, 30), new(texture, new(0, 0, 2, 2)), new(Color.White));
            list.Picture(new(90, 90, 10, 10), new(other, new(0, 0, 1, 1)), new(green));
            list.PushClip(new(10, 10, 20, 20), 10);
            list.PushHole(new(10, 10, 10, 20));
            list.Shape(new(0, 0, 50, 50), new(red));
            list.PopClip();
            list.PopClip();
            text.Set("l", Fonts.Default, 80); // one upright stroke
            list.Alpha = 0.5f;
            list.Text(text, new(70 - text.Size.X / 2, 30 - text.Size.Y / 2), new(Color.White));
        });

        AssertColor(red, at(25, 75));
        AssertColor(green, at(25, 62));
        AssertColor(Color.White, at(25, 57));
        AssertColor(Color.White, at(7, 75));
        AssertColor(blue, at(8, 58)); // the round corner

        AssertColor(red, at(67, 82));
        AssertColor(green, at(82, 82));
        AssertColor(Color.White, at(67, 67));
        AssertColor(blue, at(82, 67));

        AssertColor(green, at(95, 95));

        AssertColor(red, at(25, 20));
        AssertColor(blue, at(15, 20)); // in the hole
        AssertColor(blue, at(28, 28)); // the clip's round corner
        AssertColor(blue, at(35, 20));

        AssertColor(new(0.5f, 0.5f, 1), at(70, 30));
        AssertColor(blue, at(55, 30));
    }

    [Fact]
    public void Each_of_many_pictures_shows_its_own()
    {
        var at = Draw(static list =>
        {
            for (var i = 0; i < 20; i++)
                list.Picture(new(i * 5, 0, 5, 5), new(new(1, 1, [(byte)(i * 10), 0, 0, 255]), new(0, 0, 1, 1)), new(Color.White));
        });
        for (var i = 0; i < 20; i++) AssertColor(new(i * 10 / 255f, 0, 0), at(i * 5 + 2, 2));
    }

    [Fact]
    public void A_shadow_below_joined_letters_is_one()
    {
        var text = new TextLayout();
        var look = new TextLook(Color.White)
        {
            Outline = Color.Black, OutlineWidth = 0.15f, Shadow = red.Fade(0.5f), ShadowDrop = 0.4f,
        };
        var at = Draw(list =>
        {
            text.Set("ooo", Fonts.Default, 40);
            list.Text(text, new(50 - text.Size.X / 2, 50 - text.Size.Y / 2), look);
        });
        var shades = Enumerable.Range(0, 100).Select(x => at(x, 26)).Where(c => c.R > 0.1f).ToList();
        Assert.InRange(shades.Count, 20, 90);
        Assert.All(shades, shade => Assert.InRange(shade.R, 0, 0.52f));
    }
}
