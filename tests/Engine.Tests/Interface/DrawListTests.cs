using Engine.Graphics;
using Engine.Interface;

namespace Engine.Tests;

public class DrawListTests : TestWorld
{
    static readonly ShapeLook plain = new(Color.White);

    /// <summary>Draws on a canvas of 100 by 100 whose pixels are half a unit wide.</summary>
    static DrawList List() => new() { Transform = new(2, 0, 0, -2, 0, 200) };

    [Fact]
    public void A_shape_lands_at_its_pixels()
    {
        var list = List();
        list.Transform = Matrix3x2.CreateTranslation(10, 0) * list.Transform;
        list.Shape(new(0, 0, 20, 10), plain);
        var quad = list.Quads[0];
        Assert.Equal((new Vector2(40, 190), new Vector2(10, 5)), (quad.Origin, quad.Half));
        Assert.Equal((new Vector2(2, 0), new Vector2(0, -2)), (quad.Right, quad.Up));
    }

    [Theory]
    [InlineData(0, 0, 10, 10, 1)]
    [InlineData(35, 35, 10, 10, 1)]
    [InlineData(60, 0, 10, 10, 0)]
    [InlineData(0, 60, 10, 10, 0)]
    [InlineData(45, 45, 10, 10, 0)] // inside the outer clip only
    public void What_no_clip_shows_is_left_out(float x, float y, float width, float height, int drawn)
    {
        var list = List();
        list.PushClip(new(0, 0, 50, 50));
        list.PushClip(new(-20, -20, 60, 60), 8);
        list.Shape(new(x, y, width, height), plain);
        list.PopClip();
        list.PopClip();
        Assert.Equal(drawn, list.Quads.Length);
    }

    [Fact]
    public void Clips_nest_and_end()
    {
        var list = List();
        var area = new Rect(0, 0, 10, 10);
        list.PushClip(area);
        list.Shape(area, plain);
        list.PushHole(area, 3);
        list.Shape(area, plain);
        list.PopClip();
        list.Shape(area, plain);
        list.PopClip();
        list.Shape(area, plain);
        var (outer, inner, again, free) = (list.Quads[0].Clip, list.Quads[1].Clip, list.Quads[2].Clip, list.Quads[3].Clip);
        Assert.Equal((outer, -1), (again, free));
        Assert.Equal((outer, -1), ((int)list.Facts[inner + 3].X, (int)list.Facts[inner + 3].Y));
    }

    [Fact]
    public void A_call_draws_from_eight_pictures()
    {
        var list = List();
        var sprites = Enumerable.Range(0, 10).Select(_ => new Sprite(new Texture(1, 1, new byte[4]), new(0, 0, 1, 1))).ToArray();
        foreach (var sprite in sprites.Append(sprites[9]).Append(sprites[0]))
            list.Picture(new(0, 0, 10, 10), sprite, new(Color.White));
        Assert.Equal([new(0, 0), new(8, 8)], list.Batches);
        Assert.Equal(11, list.Textures.Count);
        Assert.Equal([0, 1, 1, 2], list.Quads[8..].ToArray().Select(quad => (int)(quad.Kind >> 16)));
    }

    [Fact]
    public void A_picture_that_fills_is_cut_and_not_squeezed()
    {
        var list = List();
        var sprite = new Sprite(new Texture(4, 4, new byte[64]), new(0, 0, 4, 4));
        list.Picture(new(0, 0, 10, 10), sprite, new(Color.White) { Fill = 0.5f });
        Assert.Equal((new Vector2(2.5f, 5), new Vector4(0, 0, 0.5f, 1)), (list.Quads[0].Half, list.Quads[0].Flow));
    }

    [Theory]
    [InlineData(0.625f, 0.5f)]
    [InlineData(0.9f, 1)]
    public void A_gradient_ends_with_its_last_colour(float place, float green) =>
        Assert.Equal(green, new Gradient((0, Color.Black), (0.5f, Color.Black), (0.75f, new(0, 1, 0))).At(place).G);

    [Fact]
    public void Letters_that_made_room_for_others_are_drawn_anew() => world.Run(() =>
    {
        var (atlas, font) = (new GlyphAtlas(), Fonts.Current[Fonts.Default]);
        for (var glyph = 0u; glyph < GlyphAtlas.Capacity; glyph++) atlas.Find(font, glyph, 0);
        for (var frame = 0; frame < 2; frame++) atlas.Deliver(static (_, _) => { });
        foreach (var glyph in (uint[])[600, 0]) Assert.Equal(glyph, atlas[atlas.Find(font, glyph, 1)].Glyph);
    });

    [Fact]
    public void Letters_know_their_neighbours_only_when_their_rims_can_meet() => world.Run(() =>
    {
        var (list, text) = (List(), new TextLayout());
        text.Set("a b", Fonts.Default, 20);
        list.Text(text, default, new(Color.White));
        list.Text(text, default, new(Color.White) { Outline = Color.Black, OutlineWidth = 0.1f });
        Assert.Equal(4, list.Quads.Length);
        var cells = list.Quads.ToArray().Select(q => (Own: q.Cells & 1023, Left: q.Cells >> 10 & 1023, Right: q.Cells >> 20)).ToArray();
        var (a, b) = (cells[0].Own, cells[1].Own);
        Assert.Equal([(a, 1023u, 1023u), (b, 1023u, 1023u), (a, 1023u, b), (b, a, 1023u)], cells);
    });

    [Fact]
    public void An_idle_frame_allocates_nothing() => world.Run(() =>
    {
        var (list, text) = (List(), new TextLayout());
        var form = Form.Star(10, 0.8f);
        text.Set("Battle", Fonts.Default, 40);
        void Frame()
        {
            list.Clear();
            list.PushClip(new(0, 0, 50, 50), 5);
            list.Shape(new(0, 0, 20, 20), new(Color.White, 5) { Form = form, Shadow = Color.Black, ShadowBlur = 5 });
            list.Text(text, default, new(Color.White) { Outline = Color.Black, OutlineWidth = 0.1f });
            list.PopClip();
        }
        Frame();
        Frame();
        Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 50; i++) Frame();
        }));
    });
}
