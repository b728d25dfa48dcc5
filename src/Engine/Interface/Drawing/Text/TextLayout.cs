using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.Interface;

public enum TextAlign { Left, Center, Right }

/// <summary>
/// Text broken into lines and measured, in canvas units. It is made anew only when something about it changes.
/// </summary>
public sealed partial class TextLayout
{
    readonly List<TextStyle> styles = [];
    readonly List<TextRun> runs = [];
    readonly List<Glyph> glyphs = [];
    readonly List<Line> lines = [];
    float[] advances = [];
    (string Text, string Font, bool IsRich, bool CountsEvenly) shaped = ("", "", false, false);
    (float Size, float Width, TextAlign Align, float LineHeight) placed;

    record struct Line(int Start, int End, float Width);

    /// <summary>What is shown, without marks.</summary>
    public string Text { get; private set; } = "";

    /// <summary>The size of the box that the text fills. Shorter lines are aligned in it.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size of the letters.</summary>
    public float FontSize => placed.Size;

    public int LineCount => lines.Count;

    /// <summary>From line to line, in em.</summary>
    public float LineHeight { get; set; } = 1.3f;

    /// <summary>Gives all digits the same width, so that a number that counts stands still.</summary>
    public bool CountsEvenly { get; set; }

    /// <summary>Reads the marks of <see cref="Markup"/>. Never set it for words that players write.</summary>
    public bool IsRich { get; set; }

    /// <summary>Finds the icons that a rich text names.</summary>
    public Func<string, Sprite?>? Icons { get; set; }

    /// <summary>The font of the bold parts of a rich text.</summary>
    public string BoldFont { get; set; } = "";

    internal List<Glyph> Glyphs => glyphs;
    internal List<TextStyle> Styles => styles;

    /// <summary>Lays the text out; a width of 0 never breaks lines.</summary>
    public void Set(string text, string font, float size, float width = 0, TextAlign align = TextAlign.Left)
    {
        var changed = Shape(text, font);
        if (!changed && placed == (size, width, align, LineHeight)) return;
        placed = (size, width, align, LineHeight);
        Break(width / size);
        Place(size, align);
    }

    /// <summary>Lays the text out in the largest size at which it fits into the room, within bounds.</summary>
    public void Fit(string text, string font, float smallest, float largest, Vector2 room, bool wraps,
        TextAlign align = TextAlign.Left)
    {
        Shape(text, font);
        var size = largest;
        if (!Fits(largest))
        {
            for (size = smallest; largest - size > 0.5f;)
            {
                var middle = (size + largest) / 2;
                if (Fits(middle)) size = middle;
                else largest = middle;
            }
        }
        Set(text, font, size, wraps ? room.X : 0, align);

        bool Fits(float size)
        {
            Break(wraps ? room.X / size : 0);
            placed = default;
            var widest = 0f;
            foreach (var line in lines) widest = Math.Max(widest, line.Width);
            return widest * size <= room.X + 0.01f && lines.Count * LineHeight * size <= room.Y + 0.01f;
        }
    }

    bool Shape(string text, string font)
    {
        if (shaped == (text, font, IsRich, CountsEvenly)) return false;
        shaped = (text, font, IsRich, CountsEvenly);
        styles.Clear();
        Text = IsRich ? Markup.Read(text, Icons, styles) : text;
        var fonts = Fonts.Current;
        TextShaper.Current.Shape(Text, fonts[font], fonts[BoldFont], styles, runs, glyphs);
        if (advances.Length < Text.Length) advances = new float[Math.Max(16, Text.Length * 2)];
        Array.Clear(advances);
        foreach (ref var glyph in CollectionsMarshal.AsSpan(glyphs))
        {
            if (CountsEvenly && char.IsAsciiDigit(Text[glyph.Letter]))
                (glyph.Offset.X, glyph.Advance) = (glyph.Offset.X + (DigitWidth - glyph.Advance) / 2, DigitWidth);
            advances[glyph.Letter] += glyph.Advance;
        }
        return true;
    }

    const float DigitWidth = 0.61f;

    void Break(float width)
    {
        lines.Clear();
        var (start, opening, x) = (0, 0, 0f);
        for (var i = 0; i < Text.Length; i++)
        {
            if (Text[i] == '\n')
            {
                AddLine(start, i);
                (start, opening, x) = (i + 1, i + 1, 0);
                continue;
            }
            x += advances[i];
            if (width > 0 && x > width + 0.001f && i > start && advances[i] > 0 && Text[i] != ' ')
            {
                var end = opening > start ? opening : i; // a word longer than the line breaks anywhere
                AddLine(start, end);
                (start, opening, x) = (end, end, 0);
                for (var j = start; j <= i; j++) x += advances[j];
            }
            if (MayBreakAfter(i)) opening = i + 1;
        }
        AddLine(start, Text.Length);
    }

    bool MayBreakAfter(int letter) =>
        Text[letter] is ' ' or '-' or '\u200B' or (>= '\u2E80' and < '\uA000') or (>= '\uAC00' and < '\uD7B0')
        && letter + 1 < Text.Length && Text[letter + 1] is not ('\u3001' or '\u3002' or '\uFF01' or '\uFF0C' or '\uFF1F');

    void AddLine(int start, int end)
    {
        var (last, width) = (end, 0f);
        while (last > start && Text[last - 1] == ' ') last--;
        for (var i = start; i < last; i++) width += advances[i];
        lines.Add(new(start, end, width));
    }
}
