using HarfBuzzSharp;
using StbTrueTypeSharp;

namespace Engine.Interface;

/// <summary>One font file: its letters, how they follow each other, and their outlines.</summary>
public sealed unsafe class FontFace : IDisposable
{
    readonly string path;
    readonly Blob blob;
    readonly Face face;
    readonly Lazy<StbTrueType.stbtt_fontinfo> outlines;

    internal FontFace(string path, float bolder = 0)
    {
        (this.path, Bolder) = (path, bolder);

        // Given a path, the library finds nothing on Windows where a folder's name has letters of another alphabet.
        var content = File.ReadAllBytes(path);
        fixed (byte* start = content) blob = new Blob((nint)start, content.Length, MemoryMode.Duplicate);
        face = new Face(blob, 0);
        Shaper = new Font(face);
        UnitsPerEm = face.UnitsPerEm;
        outlines = new(() => StbTrueType.CreateFont(File.ReadAllBytes(this.path), 0)
            ?? throw new InvalidDataException($"{this.path} is no font."));
    }

    public string Name => Path.GetFileNameWithoutExtension(path);

    /// <summary>How far its strokes are widened on each side, in em.</summary>
    public float Bolder { get; }

    internal Font Shaper { get; }
    internal float UnitsPerEm { get; }

    public bool Has(int letter) => Shaper.TryGetNominalGlyph(letter, out _);

    /// <summary>The box around a glyph's ink, in em from its origin.</summary>
    internal Rect Ink(uint glyph) => Shaper.TryGetGlyphExtents(glyph, out var box)
        ? new(box.XBearing / UnitsPerEm, (box.YBearing + box.Height) / UnitsPerEm,
            box.Width / UnitsPerEm, -box.Height / UnitsPerEm)
        : default;

    /// <summary>A glyph's outline as closed runs of short lines, in font units. Safe to call from many threads.</summary>
    internal List<(Vector2 From, Vector2 To)> Outline(uint glyph, float step)
    {
        var lines = new List<(Vector2, Vector2)>();
        StbTrueType.stbtt_vertex* corners;
        var count = StbTrueType.stbtt_GetGlyphShape(outlines.Value, (int)glyph, &corners);
        Vector2 pen = default;
        for (var i = 0; i < count; i++)
        {
            ref var c = ref corners[i];
            Vector2 end = new(c.x, c.y), first = new(c.cx, c.cy), second = new(c.cx1, c.cy1);
            if (c.type == StbTrueType.STBTT_vmove)
            {
                pen = end;
                continue;
            }
            if (c.type == StbTrueType.STBTT_vline) first = second = (pen + end) / 2;
            if (c.type != StbTrueType.STBTT_vcubic) (first, second) = (pen + (first - pen) * 2 / 3, end + (first - end) * 2 / 3);
            var length = Vector2.Distance(pen, first) + Vector2.Distance(first, second) + Vector2.Distance(second, end);
            var pieces = (int)Math.Clamp(MathF.Ceiling(length / step), 1, 64);
            var from = pen;
            for (var piece = 1; piece <= pieces; piece++)
            {
                float t = piece / (float)pieces, s = 1 - t;
                var to = s * s * s * pen + 3 * s * s * t * first + 3 * s * t * t * second + t * t * t * end;
                if (to != from) lines.Add((from, to));
                from = to;
            }
            pen = end;
        }
        StbTrueType.stbtt_FreeShape(outlines.Value, corners);
        return lines;
    }

    public void Dispose()
    {
        Shaper.Dispose();
        face.Dispose();
        blob.Dispose();
    }
}
