/*
 * Cuts a text into runs and has HarfBuzz turn each into glyphs, measured in em so that the result
 * doesn't depend on the font size. The public Shape empties the caller's two lists, lets Split
 * fill the runs, then has the private Shape append the glyphs run by run. Afterwards each run
 * knows its slice of the shared glyph list. Runs stay in the order of the text, and one buffer is
 * reused for all of them.
 */
using System.Globalization;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine.Interface;

/// <summary>A glyph of a text, placed in em within its run, and on the lines once they are broken.</summary>
struct Glyph
{
    public FontFace Face;
    public uint Id;

    /// <summary>The first letter that it stands for.</summary>
    public int Letter;
    public float Advance;
    public Vector2 Offset;
    public Vector2 Position;
    public int Style;

    /// <summary>Where the atlas had it last time.</summary>
    public int Cell;
}

/// <summary>Letters of one font, one script and one direction; their glyphs follow each other from left to right.</summary>
record struct TextRun(int Start, int End, FontFace Face, Script Script, int Level, int Style)
{
    /// <summary>
    /// Both stay 0 while Split compares runs, because they take part in the record's equality.
    /// </summary>
    public int FirstGlyph, GlyphCount;

    /// <summary>
    /// Odd levels read right to left. Level 2, a number within right-to-left text, is even and so
    /// keeps its digits from left to right.
    /// </summary>
    public readonly bool IsRightToLeft => (Level & 1) == 1;
}

/// <summary>Turns letters into glyphs: joins Arabic letters, places marks, kerns pairs.</summary>
sealed class TextShaper
{
    readonly Buffer buffer = new();
    readonly UnicodeFunctions unicode = UnicodeFunctions.Default;

    public static TextShaper Current => World.Current.Slot<TextShaper>();

    public void Shape(string text, FontFace main, FontFace bold, List<TextStyle> styles, List<TextRun> runs, List<Glyph> glyphs)
    {
        runs.Clear();
        glyphs.Clear();
        Split(text, main, bold, styles, runs);
        foreach (ref var run in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(runs))
        {
            // Set before shaping, which subtracts it to find each glyph's position within the run.
            run.FirstGlyph = glyphs.Count;
            Shape(text, run, glyphs);
            run.GlyphCount = glyphs.Count - run.FirstGlyph;
        }
    }

    void Split(string text, FontFace main, FontFace bold, List<TextStyle> styles, List<TextRun> runs)
    {
        var fonts = Fonts.Current;
        var (style, inRightToLeft) = (-1, false);
        TextRun run = default;
        for (var i = 0; i < text.Length;)
        {
            Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out var length);
            while (style + 1 < styles.Count && styles[style + 1].Start <= i) style++;
            // Starts from the current run, so a combining mark keeps the font, script and level of
            // the letter before it.
            var next = run with { Style = style };
            if (!IsAttached(letter) || run.Face is null)
            {
                next.Face = fonts.For(letter.Value, style >= 0 && styles[style].IsBold ? bold : main);
                var script = letter.IsAscii ? char.IsAsciiLetter((char)letter.Value) ? Script.Latin : Script.Common
                    : unicode.GetScript((uint)letter.Value);
                // Punctuation and spaces have no script of their own and keep the run's, so a
                // comma doesn't end a Latin run.
                if (script != Script.Common && script != Script.Inherited) next.Script = script;
                else if (run.Face is null) next.Script = Script.Common;
                // After a Hebrew word, "12" gets level 2, and a space gets 1 only if another
                // right-to-left letter comes next.
                if (IsRightToLeft(letter.Value)) (next.Level, inRightToLeft) = (1, true);
                else if (Rune.IsLetter(letter)) (next.Level, inRightToLeft) = (0, false);
                else if (Rune.IsDigit(letter)) next.Level = inRightToLeft ? 2 : 0;
                else next.Level = inRightToLeft && IsRightToLeftNext(text, i) ? 1 : 0;
            }
            // Spaces and digits before the first word join it.
            if (run.Face == next.Face && run.Script == Script.Common) run.Script = next.Script;
            // Start and End are levelled out, so only font, script, level and style can end a run.
            // An icon opens a new one regardless.
            if (run != next with { Start = run.Start, End = run.End } || text[i] == Markup.Icon)
            {
                if (run.End > run.Start) runs.Add(run);
                run = next with { Start = i };
            }
            run.End = i += length;
        }
        if (run.End > run.Start) runs.Add(run);
    }

    static bool IsAttached(Rune letter) => !letter.IsAscii && Rune.GetUnicodeCategory(letter) is
        UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark
        or UnicodeCategory.Format;

    /// <summary>
    /// The Arabic digits 0x660 to 0x669 are left out, so that they are levelled as digits.
    /// </summary>
    static bool IsRightToLeft(int letter) =>
        letter is >= 0x590 and < 0x900 and not (>= 0x660 and <= 0x669) or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFEFF;

    /// <summary>
    /// The first letter or digit from here on decides; a digit or the end of the text gives false.
    /// </summary>
    static bool IsRightToLeftNext(string text, int from)
    {
        foreach (var letter in text.AsSpan(from).EnumerateRunes())
            if (Rune.IsLetterOrDigit(letter)) return IsRightToLeft(letter.Value);
        return false;
    }

    void Shape(string text, TextRun run, List<Glyph> glyphs)
    {
        buffer.ClearContents();
        // Passing the whole text with a range lets letters join across the run's edges, and keeps
        // clusters as indices into the whole text.
        buffer.AddUtf16(text.AsSpan(), run.Start, run.End - run.Start);
        buffer.Direction = run.IsRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        buffer.Script = run.Script;
        // Fills in only what is still unset, such as the language.
        buffer.GuessSegmentProperties();
        run.Face.Shaper.Shape(buffer);
        var places = buffer.GetGlyphPositionSpan();
        var perUnit = 1 / run.Face.UnitsPerEm;
        foreach (ref readonly var info in buffer.GetGlyphInfoSpan())
        {
            ref readonly var place = ref places[glyphs.Count - run.FirstGlyph];
            var letter = (int)info.Cluster;
            // Control characters such as a line feed take no width, and an icon takes 1.15 em
            // whatever the font says. With 1000 units per em, an advance of 600 becomes 0.6.
            glyphs.Add(new Glyph
            {
                Face = run.Face, Id = info.Codepoint, Letter = letter, Style = run.Style,
                Advance = text[letter] < ' ' ? 0 : text[letter] == Markup.Icon ? 1.15f : place.XAdvance * perUnit,
                Offset = new Vector2(place.XOffset, place.YOffset) * perUnit,
            });
        }
    }
}
