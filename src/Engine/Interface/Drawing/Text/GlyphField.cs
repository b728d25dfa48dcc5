using System.Runtime.CompilerServices;

namespace Engine.Interface;

/// <summary>
/// Draws a glyph as distances from its outline, so that the window can draw it sharp at any size, with rims of any
/// width. Each point is a byte: <see cref="Zero"/> on the outline, more inside.
/// </summary>
static class GlyphField
{
    /// <summary>Points along a side.</summary>
    public const int Side = 128;

    /// <summary>The finest resolution, in points for an em. Large glyphs get less, so as to fit.</summary>
    public const float PointsPerEm = 88;

    /// <summary>How far outside the outline distances are known, in points. A rim can be this wide.</summary>
    public const float Reach = 16;

    public const float Zero = 170, StepsPerPoint = Zero / Reach;

    public static float Scale(Rect ink) =>
        Math.Min(PointsPerEm, (Side - 2 * Reach) / Math.Max(0.01f, Math.Max(ink.Width, ink.Height)));

    public static void Draw(FontFace face, uint glyph, Vector2 center, float scale, Span<byte> field)
    {
        var unit = scale / face.UnitsPerEm;
        var lines = face.Outline(glyph, 3 / unit);
        for (var i = 0; i < lines.Count; i++) lines[i] = (ToField(lines[i].From), ToField(lines[i].To));
        Vector2 ToField(Vector2 point) => (point - center * face.UnitsPerEm) * unit + new Vector2(Side / 2f);

        Span<float> nearest = new float[Side * Side];
        nearest.Fill(Reach * Reach);
        Span<sbyte> turns = new sbyte[Side * (Side + 1)];
        foreach (var line in lines)
        {
            if (!IsInside(lines, line)) Measure(line, nearest);
            Wind(line, turns);
        }
        for (var y = 0; y < Side; y++)
        {
            var winding = 0;
            for (var x = 0; x < Side; x++)
            {
                winding += turns[y * (Side + 1) + x];
                var distance = MathF.Sqrt(nearest[y * Side + x]) * (winding != 0 ? 1 : -1);
                field[y * Side + x] = (byte)Math.Clamp(Zero + distance * StepsPerPoint + 0.5f, 0, 255);
            }
        }
    }

    /// <summary>Fonts draw letters from overlapping pieces; a line that has ink on both sides is no edge.</summary>
    static bool IsInside(List<(Vector2 From, Vector2 To)> lines, (Vector2 From, Vector2 To) line)
    {
        var along = Vector2.Normalize(line.To - line.From);
        var (middle, aside) = ((line.From + line.To) / 2, new Vector2(-along.Y, along.X) * 0.02f);
        return Winding(lines, middle + aside) != 0 && Winding(lines, middle - aside) != 0;
    }

    static int Winding(List<(Vector2 From, Vector2 To)> lines, Vector2 point)
    {
        var winding = 0;
        foreach (var (from, to) in lines)
            if (from.Y > point.Y != to.Y > point.Y && Crossing(from, to, point.Y) < point.X)
                winding += to.Y > from.Y ? 1 : -1;
        return winding;
    }

    static float Crossing(Vector2 from, Vector2 to, float y) => from.X + (to.X - from.X) * (y - from.Y) / (to.Y - from.Y);

    /// <summary>Marks where the line turns outside to inside in each row of points that it crosses.</summary>
    static void Wind((Vector2 From, Vector2 To) line, Span<sbyte> turns)
    {
        var (low, high) = (Math.Min(line.From.Y, line.To.Y), Math.Max(line.From.Y, line.To.Y));
        for (var y = Math.Max(0, (int)MathF.Ceiling(low - 0.5f)); y < Side && y + 0.5f < high; y++)
        {
            var x = (int)Math.Clamp(MathF.Ceiling(Crossing(line.From, line.To, y + 0.5f) - 0.5f), 0, Side);
            turns[y * (Side + 1) + x] += (sbyte)(line.To.Y > line.From.Y ? 1 : -1);
        }
    }

    /// <summary>Notes the squared distance from the line to each point near it, where it is the nearest so far.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // most of the work, and the first page waits for it
    static void Measure((Vector2 From, Vector2 To) line, Span<float> nearest)
    {
        var min = Vector2.Min(line.From, line.To) - new Vector2(Reach);
        var max = Vector2.Max(line.From, line.To) + new Vector2(Reach);
        var along = line.To - line.From;
        var perLength = 1 / along.LengthSquared();
        for (var y = Math.Max(0, (int)min.Y); y < Math.Min(Side, max.Y); y++)
        {
            for (var x = Math.Max(0, (int)min.X); x < Math.Min(Side, max.X); x++)
            {
                var point = new Vector2(x + 0.5f, y + 0.5f) - line.From;
                var distance = (point - along * Math.Clamp(Vector2.Dot(point, along) * perLength, 0, 1)).LengthSquared();
                ref var known = ref nearest[y * Side + x];
                if (distance < known) known = distance;
            }
        }
    }
}
