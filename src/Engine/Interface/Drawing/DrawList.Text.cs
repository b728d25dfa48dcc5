using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.Interface;

public sealed partial class DrawList
{
    const uint NoCell = 1023;

    /// <summary>
    /// Text that was laid out before, with the lower left corner of its box at a point. Each glyph is one quad with all
    /// its rims. Where those of neighbours meet, the nearer glyph draws both, so that they join and shadows don't add up.
    /// </summary>
    public void Text(TextLayout text, Vector2 corner, in TextLook look)
    {
        if (Alpha <= 0) return;
        var size = text.FontSize;
        var (outline, rim, drop) = (look.OutlineWidth, look.RimWidth, look.ShadowDrop);
        var reach = Math.Min(outline + rim, GlyphAtlas.WidestRim);
        outline = Math.Min(outline, reach);
        rim = reach - outline;
        var isPlain = reach <= 0 && drop <= 0;

        var (top, bottom) = (Pack(look.Color), Pack(look.Bottom ?? look.Color));
        var (line, edge, shadow) = (Pack(look.Outline), Pack(look.Rim), Pack(look.Shadow));
        if (isPlain) line = edge = shadow = 0;

        var glyphs = CollectionsMarshal.AsSpan(text.Glyphs);
        Vector2 last = default;
        Quad waiting = default; // until its right neighbour is known
        foreach (ref var glyph in glyphs)
        {
            var style = glyph.Style >= 0 ? text.Styles[glyph.Style] : default;
            if (text.Text[glyph.Letter] == Markup.Icon)
            {
                if (style.Icon is { } icon) DrawIcon(icon, corner + glyph.Position, size);
                continue;
            }
            if (char.IsWhiteSpace(text.Text[glyph.Letter])) continue;
            var found = Glyphs.Find(glyph.Face, glyph.Id, glyph.Cell);
            if (found < 0) continue;
            glyph.Cell = found;
            ref readonly var cell = ref Glyphs[found];

            var half = new Vector2(GlyphAtlas.Side / 2f / cell.Scale * size);
            var center = corner + glyph.Position + cell.Center * size;
            var quad = Start(center, -half - new Vector2(0, drop * size), half);
            quad.Set(QuadForm.Glyph, QuadPaint.Along);
            quad.Cells = (uint)found | NoCell << 10 | NoCell << 20;
            quad.Edge = new(glyph.Face.Bolder * size, outline * size, rim * size, drop * size);
            quad.Extra.X = look.OutlineDrop * size;
            quad.Stops.X = cell.Scale / size;
            // The colours run over the letters' height, from their feet up.
            quad.Flow = new(0, -1 / (0.7f * size), (corner.Y + glyph.Position.Y + 0.7f * size - center.Y) / (0.7f * size), 0);
            (quad.Color0, quad.Color1) = style.Color is { } own ? (Pack(own), Pack(own)) : (top, bottom);
            (quad.Color2, quad.Color3, quad.Color4) = (line, edge, shadow);
            if (!isPlain)
            {
                if (waiting.Up != default)
                {
                    Introduce(ref waiting, ref quad, center - last);
                    Add(waiting);
                }
                (waiting, last) = (quad, center);
            }
            else Add(quad);
        }
        if (waiting.Up != default) Add(waiting);
    }

    /// <summary>Tells two neighbours where the other is.</summary>
    static void Introduce(ref Quad left, ref Quad right, Vector2 between)
    {
        left.Cells = left.Cells & ~(NoCell << 20) | (right.Cells & NoCell) << 20;
        right.Cells = right.Cells & ~(NoCell << 10) | (left.Cells & NoCell) << 10;
        (left.Corners, left.Stops.Z) = (new(left.Corners.X, left.Corners.Y, between.X, between.Y), right.Stops.X);
        (right.Corners, right.Stops.Y) = (new(-between.X, -between.Y, 0, 0), left.Stops.X);
    }

    void DrawIcon(Sprite icon, Vector2 pen, float size)
    {
        var height = size * 1.15f;
        Picture(new(pen.X, pen.Y + 0.3f * size - height / 2, height * icon.Size.X / icon.Size.Y, height), icon, new(Color.White));
    }
}
