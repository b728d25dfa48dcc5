using System.Runtime.InteropServices;

namespace Engine.Interface;

public sealed partial class TextLayout
{
    /// <summary>How far the baseline lies below a line's centre, in em.</summary>
    const float BaselineDrop = 0.3f;

    /// <summary>Where a caret before each letter stands; the last one is behind all.</summary>
    float[] carets = [];

    void Place(float size, TextAlign align)
    {
        if (carets.Length <= Text.Length) carets = new float[advances.Length + 1];
        var widest = 0f;
        foreach (var line in lines) widest = Math.Max(widest, line.Width);
        Size = new Vector2(widest, lines.Count * LineHeight) * size;
        for (var i = 0; i < lines.Count; i++)
        {
            var free = widest - lines[i].Width;
            var left = align switch { TextAlign.Left => 0, TextAlign.Center => free / 2, _ => free };
            Place(lines[i], new(left, (lines.Count - i - 0.5f) * LineHeight - BaselineDrop), size);
        }
    }

    /// <summary>Places a line's runs, those that read from the right in their own order, and its carets.</summary>
    void Place(Line line, Vector2 pen, float size)
    {
        Array.Fill(carets, pen.X * size, line.Start, line.End - line.Start + 1);
        for (var i = 0; i < runs.Count;)
        {
            var next = i + 1;
            if (runs[i].Level > 0)
                while (next < runs.Count && runs[next].Level > 0) next++;
            if (runs[i].End > line.Start && runs[i].Start < line.End || next > i + 1)
                for (var j = i; j < next; j++) Place(runs[runs[i].Level > 0 ? next - 1 - (j - i) : j], line, ref pen, size);
            i = next;
        }
    }

    void Place(TextRun run, Line line, ref Vector2 pen, float size)
    {
        var of = CollectionsMarshal.AsSpan(glyphs).Slice(run.FirstGlyph, run.GlyphCount);
        foreach (ref var glyph in of)
        {
            if (glyph.Letter < line.Start || glyph.Letter >= line.End) continue;
            glyph.Position = (pen + glyph.Offset) * size;
            var (before, behind) = (pen.X * size, (pen.X + glyph.Advance) * size);
            pen.X += glyph.Advance;
            carets[glyph.Letter] = run.IsRightToLeft ? behind : before;
            // What follows stands behind it until it is placed itself.
            var after = glyph.Letter + 1;
            while (after < run.End && advances[after] == 0 && after < line.End) carets[after++] = run.IsRightToLeft ? before : behind;
            if (after >= line.End || after == run.End) carets[after] = run.IsRightToLeft ? before : behind;
        }
    }

    /// <summary>The lower end of a caret before a letter, from the lower left corner of the box.</summary>
    public Vector2 Caret(int index)
    {
        index = Math.Clamp(index, 0, Text.Length);
        if (carets.Length == 0) return default;
        var line = lines.FindLastIndex(l => l.Start <= index);
        return new(carets[index], (lines.Count - 1 - line) * LineHeight * FontSize);
    }

    /// <summary>The place in the text whose caret is nearest to a point of the box.</summary>
    public int IndexAt(Vector2 point)
    {
        if (lines.Count == 0) return 0;
        var row = Math.Clamp((int)((Size.Y - point.Y) / (LineHeight * FontSize)), 0, lines.Count - 1);
        var (start, end) = (lines[row].Start, lines[row].End);
        if (row < lines.Count - 1 && end > start && end == lines[row + 1].Start) end--; // it belongs to the next line
        var nearest = start;
        for (var i = start; i <= end; i++)
        {
            if (i < Text.Length && char.IsLowSurrogate(Text[i])) continue;
            if (Math.Abs(carets[i] - point.X) < Math.Abs(carets[nearest] - point.X)) nearest = i;
        }
        return nearest;
    }
}
