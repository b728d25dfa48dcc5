/*
 * Draws a sample sheet of shapes, texts, clips and arcs by hand, on a page 1080 units wide. Draw
 * paints the background and then calls one method for each section; every section has a fixed band
 * of heights, so to make one taller means moving those below it. Later shapes cover earlier ones,
 * hence the order within each section matters. Clips are pushed on the shared list and have to be
 * popped by the method that pushed them, or they would cut what follows.
 */
using Engine.Interface;
using Game.Look;

namespace Workbench.Gallery;

/// <summary>Everything that shapes can do, beyond the widgets that use them.</summary>
static class LooksPage
{
    /// <summary>
    /// The common base of the forms below: the parts given as shares are set to zero, so that each
    /// form states its own radius, rim and shadow.
    /// </summary>
    static readonly ShapeLook plate = Looks.Sun.OnPaper() with { RadiusShare = 0, LipShare = 0, EdgeHeight = 0, Glint = default, Sheen = default };

    public static void Draw(Painter page)
    {
        // Goes first, since it would cover everything else, and takes the painter's height to fill
        // the page whatever its length.
        page.Shape(0, 0, 1080, page.Height, new(default, default, 0) { Fill = Palette.Noon });
        Forms(page);
        Faces(page);
        Light(page);
        Clips(page);
        Skies(page);
    }

    static void Faces(Painter page)
    {
        page.Heading("Faces", 60);
        var faces = new (string, ShapeLook, TextLook)[]
        {
            ("Sun", Looks.Sun, Letters.Dark), ("Leaf", Looks.Leaf, Letters.Dark), ("Sky", Looks.Sky, Letters.Light),
            ("Coral", Looks.Coral, Letters.Light), ("Violet", Looks.Violet, Letters.Light), ("Pale", Looks.Pale, Letters.Dark),
            ("Off", Looks.Off, new(Palette.OffInk)), ("Dusk", Looks.Dusk, Letters.Light),
        };
        for (var i = 0; i < faces.Length; i++)
        {
            var (name, look, text) = faces[i];
            // Four to a row: index 5 lands at x 286, y 256.
            var (x, y) = (24 + i % 4 * 262, 110 + i / 4 * 146);
            page.Shape(x, y, 246, 112, look);
            page.Text(name, Letters.Button, x + 123, y + 50, text);
        }
    }

    static void Forms(Painter page)
    {
        page.Heading("Forms", 440);
        page.Shape(24, 490, 340, 104, plate with { Form = Looks.Pennant, Radius = 14, Rim = Color.White, RimWidth = 6, ShadowDrop = 8, ShadowBlur = 0 });
        page.Text("Settings", Letters.Heading, 194, 532, Letters.Dark);
        page.Shape(400, 470, 272, 150, plate with { Form = Looks.Gable, Radius = 34, Rim = Color.White, RimWidth = 6 });
        page.Text("Cards", Letters.Button, 536, 560, Letters.Dark);

        Color blue = "#3F87FF";
        // The badge is three shapes and a number around one centre, (768, 538). The shapes shrink
        // from 104 to 86 to 62, so to move the badge means moving all four together.
        var badge = plate with { Form = Looks.Badge, Radius = 5, Top = blue, Bottom = blue, Rim = Color.White, RimWidth = 6, ShadowDrop = 6, ShadowBlur = 0 };
        page.Shape(716, 486, 104, 104, badge);
        page.Shape(725, 495, 86, 86, new ShapeLook("#76A9FF", "#3A63D0", 2) { Form = Looks.Badge });
        page.Shape(737, 507, 62, 62, new("#3A63D0", 31));
        page.Text("7", 44, 768, 538, Letters.Light);

        page.Shape(866, 486, 66, 104, plate with { Form = Looks.Diamond, Radius = 4, Rim = Color.White, RimWidth = 7, ShadowDrop = 6, ShadowBlur = 0 });
        page.Text("4", 56, 899, 538, Letters.Outlined);
        page.Shape(970, 486, 86, 104, Looks.Empty);
    }

    static void Light(Painter page)
    {
        page.Heading("Light", 680);
        page.Shape(24, 730, 500, 300, Looks.Violet with { LipShare = 0, LipHeight = 14, Radius = 56 });
        // Ends 14 short of the plate's height, which is the height of its lip, so the light stays
        // on the face and leaves the lip alone.
        page.List.PushClip(page.At(24, 730, 500, 286), 56);
        // Much larger than the plate but with the same centre, (274, 880), so the rays reach past
        // its edges and the clip trims them.
        page.Shape(-76, 580, 700, 600, new(Color.White.Fade(0.28f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 16, RayTurn = 0.2f });
        page.Shape(124, 730, 300, 300, new(Palette.SunText.Fade(0.7f), Palette.SunText.Fade(0), 0) { Focus = Vector2.Zero });
        page.List.PopClip();
        page.Text("Rays and a glow", Letters.Button, 274, 880, Letters.Outlined);

        page.Shape(556, 730, 500, 42, Looks.Well);
        page.Shape(561, 735, 300, 32, Looks.BlueFill);
        page.Text("310/500", 30, 806, 752, Letters.Outlined);
        page.Shape(556, 796, 500, 42, Looks.Well);
        page.Shape(561, 801, 420, 32, Looks.LeafFill);
        page.Shape(536, 790, 48, 50, Looks.Upgrade);

        for (var i = 0; i < 3; i++)
        {
            // Arc is called on the list itself, so the page's point has to be converted by At
            // first; an empty area serves to get its corner.
            var center = page.At(640 + i * 160, 940, 0, 0).Min;
            page.List.Arc(center, 56, 16, 0, 1, Palette.Well);
            // Start and length both grow: the three arcs run from 0 to 0.12, from 0.1 to 0.52 and
            // from 0.2 to 0.92 of the ring.
            page.List.Arc(center, 56, 16, i * 0.1f, i * 0.1f + 0.12f + i * 0.3f, Palette.SunText);
        }
    }

    static void Clips(Painter page)
    {
        page.Heading("Clips", 1090);
        page.List.PushClip(page.At(24, 1140, 500, 260), 48);
        for (var i = 0; i < 6; i++) page.Shape(-20 + i * 100, 1160 + i * 20, 160, 160, Looks.Frames[i]);
        // Nested in the clip above, so the dimming that follows falls on the rounded area except
        // the hole. Two pops then undo the hole and the clip, in that order.
        page.List.PushHole(page.At(180, 1190, 180, 120), 40);
        page.Shape(24, 1140, 500, 260, new(Palette.Dimming));
        page.List.PopClip();
        page.List.PopClip();

        var edge = page.At(556, 1140, 500, 260);
        page.Shape(556, 1140, 500, 260, Looks.Own with { RadiusShare = 0, Radius = 48 });
        page.List.PushClip(edge, 48);
        // Begins above the clip and is wider than it, so its top and sides are cut off and only
        // the lower edge crosses the field.
        page.Shape(540, 1100, 532, 200, Looks.Foe with { Form = valley, Radius = 0, RadiusShare = 0, RimWidth = 8, ShadowDrop = 12, ShadowBlur = 0 });
        page.List.PopClip();

        // The shape lies around its own origin, from -70 to 70 and -50 to 50, so it turns and
        // grows about its middle: -20, 0 and 20 degrees at scales 0.5, 0.8 and 1.1.
        for (var i = 0; i < 3; i++)
            page.Turned(650 + i * 150, 1270, -20 + i * 20, 0.5f + i * 0.3f, list => list.Shape(new(-70, -50, 140, 100), Looks.Sun));
    }

    static readonly Form valley = new(new(0, 1), new(1, 1), new(1, 0, 0, 60), new(0.5f, 0), new(0, 0, 0, 60));

    static void Skies(Painter page)
    {
        page.Heading("Skies and frames", 1460);
        var skies = new[] { Palette.Dawn, Palette.Morning, Palette.Noon, Palette.Afternoon, Palette.Evening };
        for (var i = 0; i < skies.Length; i++)
            page.Shape(24 + i * 209, 1510, 196, 160, new(default, default, 32) { Fill = skies[i], Rim = Color.White, RimWidth = 5 });
        // Six frames end at x 1056, which leaves the same margin of 24 as on the left; a seventh
        // would run off the page.
        for (var i = 0; i < Looks.Frames.Length; i++)
            page.Shape(24 + i * 174, 1700, 162, 190, Looks.Frames[i]);
    }
}
