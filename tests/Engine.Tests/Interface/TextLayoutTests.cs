/*
 * Lays out short texts and checks their lines, carets, fonts, size and styles. Layout makes a new
 * layout through world.Run, and Lines reads the rows back from the height of the carets, so line
 * breaks are tested through the same carets that a text field would need. A caret is a place
 * before the letter with its index, and the index after the last letter is valid too. Heights grow
 * upwards from the bottom of the last line, and a line is 1.3 times the font size high, 52 at
 * Size.
 */
using Engine.Interface;

namespace Engine.Tests;

public class TextLayoutTests : TestWorld
{
    const float Size = 40;

    TextLayout Layout(string text, float width = 0, TextAlign align = TextAlign.Left, bool isRich = false)
    {
        var layout = new TextLayout { IsRich = isRich };
        world.Run(() => layout.Set(text, Fonts.Default, Size, width, align));
        return layout;
    }

    /// <summary>
    /// Letters whose carets have the same height form a row, and rows come in the order of the
    /// text. Trimming takes off the space or line break at which a row ended.
    /// </summary>
    static string[] Lines(TextLayout layout) =>
        [.. layout.Text.Select((letter, i) => (letter, Row: layout.Caret(i).Y)).GroupBy(l => l.Row, l => l.letter)
            .Select(line => string.Concat(line).Trim())];

    [Theory]
    [InlineData("Lobs heavy shells over walls", 260, new[] { "Lobs heavy", "shells over", "walls" })]
    [InlineData("one\ntwo three", 0, new[] { "one", "two three" })]
    [InlineData("Donaudampfschifffahrt", 200, new[] { "Donaudam", "pfschifffa", "hrt" })] // longer than a line
    [InlineData("山田太郎山田太郎", 170, new[] { "山田太郎", "山田太郎" })] // no spaces to break at
    [InlineData("şimdi değiştir", 200, new[] { "şimdi", "değiştir" })]
    public void Text_breaks_where_words_do(string text, float width, string[] lines)
    {
        var layout = Layout(text, width);
        Assert.Equal(lines, Lines(layout));
        Assert.Equal(lines.Length, layout.LineCount);
        // Three lines, for example, are 3 * 40 * 1.3 = 156 high.
        Assert.Equal(lines.Length * Size * 1.3f, layout.Size.Y, 0.01);
        if (width > 0) Assert.InRange(layout.Size.X, 1, width);
    }

    [Fact]
    public void Lines_are_aligned_within_the_widest()
    {
        var (left, center, right) = (Layout("wide line\nx"), Layout("wide line\nx", 0, TextAlign.Center),
            Layout("wide line\nx", 0, TextAlign.Right));
        // Caret 10 stands before the "x", after nine letters and the line break. The room beside
        // the "x" is the widest line less the width of "x": none of it goes before the letter on
        // the left, half in the centre and all on the right.
        var free = left.Size.X - Layout("x").Size.X;
        Assert.Equal(new[] { 0, free / 2, free }, new[] { left, center, right }.Select(l => l.Caret(10).X), Near);
        // The first line is itself the widest and so begins at 0 however it is aligned.
        Assert.All([left, center, right], layout => Assert.Equal(0, layout.Caret(0).X, 0.01));
    }

    static bool Near(float a, float b) => Math.Abs(a - b) < 0.01f;

    [Theory]
    [InlineData("ÇĞİÖŞÜçğıöşü", "Baloo2_800ExtraBold")]
    [InlineData("नमस्ते", "Baloo2_800ExtraBold")]
    [InlineData("Марина", "Nunito_800ExtraBold")]
    [InlineData("عليكم", "BalooBhaijaan2_800ExtraBold")]
    [InlineData("Ελένη", "DejaVuSans-Bold")]
    [InlineData("ไทย", "Mitr_600SemiBold")]
    [InlineData("김민준", "Jua_400Regular")]
    [InlineData("山田", "DroidSansFallbackFull")]
    [InlineData("😀", "NotoEmoji_700Bold")]
    public void Every_name_shows_something_readable(string name, string font)
    {
        var glyphs = Layout(name).Glyphs;
        Assert.NotEmpty(glyphs);
        // Glyph 0 is what a font shows for a letter that it lacks, so the right font alone is not
        // enough.
        Assert.All(glyphs, glyph => Assert.Equal((font, true), (glyph.Face.Name, glyph.Id != 0)));
    }

    [Theory]
    [InlineData("Mara", false)]
    [InlineData("שלום", true)]
    [InlineData("Ali عليكم 12", false)]
    public void A_finger_finds_the_caret_that_it_sees(string text, bool isRightToLeft)
    {
        var layout = Layout(text);
        // Runs up to and including the length, since the caret may stand behind the last letter.
        for (var i = 0; i <= text.Length; i++)
        {
            var caret = layout.Caret(i);
            Assert.InRange(caret.X, 0, layout.Size.X + 0.01f);
            // Compares places and not indices, because two indices may share one place where the
            // reading direction changes. The 5 lifts the point from the bottom edge of the line
            // into it.
            Assert.Equal(caret, layout.Caret(layout.IndexAt(caret + new Vector2(0, 5))));
        }
        // Where text reads from the right, its first caret is further right than its last. The
        // mixed text begins with Latin letters and so runs from the left as a whole.
        Assert.Equal(isRightToLeft, layout.Caret(0).X > layout.Caret(text.Length).X);
    }

    [Fact]
    public void A_number_among_words_that_read_from_the_right_keeps_its_order()
    {
        var layout = Layout("عليكم 12");
        // Five letters and a space come first, so 6 and 7 are the two digits, and the 1 has to
        // stand left of the 2.
        Assert.True(layout.Caret(6).X < layout.Caret(7).X);
    }

    [Fact]
    public void Carets_stand_on_their_line()
    {
        // A width of 160 breaks the text at its space: the first line lies from 52 to 104, the
        // second from 0 to 52.
        var layout = Layout("first second", 160);
        Assert.Equal(new Vector2(0, Size * 1.3f), layout.Caret(0));
        Assert.Equal(new Vector2(0, 0), layout.Caret(6));
        // Points beside a line go to its nearest end: 6 is the start of "second" and 12 its end.
        // At height 60 the upper line is met, and its end is 5, before the space.
        Assert.Equal(6, layout.IndexAt(new(-50, 10)));
        Assert.Equal(12, layout.IndexAt(new(500, 10)));
        Assert.Equal(5, layout.IndexAt(new(500, 60)));
    }

    [Fact]
    public void Numbers_that_count_stand_still()
    {
        var layout = new TextLayout { CountsEvenly = true };
        var widths = new HashSet<float>();
        world.Run(() =>
        {
            foreach (var number in new[] { "1 111", "4 980", "7 777" })
            {
                layout.Set(number, Fonts.Default, Size);
                // The set keeps exact values, so a difference of any size between the widths would
                // give it a second entry.
                widths.Add(layout.Size.X);
            }
        });
        Assert.Single(widths);
    }

    [Fact]
    public void Text_shrinks_into_its_room_but_no_further_than_it_may()
    {
        var layout = new TextLayout();
        world.Run(() => layout.Fit("A rather long title", Fonts.Default, 20, 72, new(300, 80), wraps: false));
        // At least 290 of 300 must be used, so that a size which merely fits, such as the
        // smallest, does not pass.
        Assert.InRange(layout.Size.X, 290, 300);
        world.Run(() => layout.Fit("A rather long title", Fonts.Default, 20, 72, new(300, 120), wraps: true));
        Assert.Equal(2, layout.LineCount);
        // Two lines of 1.3 times the font size between 100 and 120 mean a size of about 38 to 46,
        // well above what fits in one line.
        Assert.InRange(layout.Size.Y, 100, 120);
        // Nothing of this length fits into 30 by 30, so the size stops at the lower limit of 20
        // and the text sticks out.
        world.Run(() => layout.Fit("A rather long title", Fonts.Default, 20, 72, new(30, 30), wraps: false));
        Assert.Equal(20, layout.FontSize);
    }

    [Theory]
    [InlineData("a <b>bold</b> <color=#FF0000>red</color> end", "a bold red end", 4)]
    [InlineData("1 < 2 <i>x</i> <color=#REDRED>", "1 < 2 <i>x</i> <color=#REDRED>", 0)]
    [InlineData("</b></color>", "</b></color>", 0)]
    public void Rich_text_loses_its_marks_and_keeps_all_else(string text, string shown, int styles)
    {
        // Each of the four marks in the first text gives one entry in Styles. Marks that are
        // unknown, have no valid colour or close what was never opened stay as text.
        var layout = Layout(text, isRich: true);
        Assert.Equal(shown, layout.Text);
        Assert.Equal(styles, layout.Styles.Count);
        // Unless IsRich is set, even valid marks are shown as they are.
        Assert.Equal(text, Layout(text).Text);
    }

    [Fact]
    public void Text_that_stays_is_not_laid_out_again()
    {
        var layout = Layout("Searching... 0:08");
        // Layout has already set this text with the same font, size, width and alignment, so each
        // of the 100 calls must notice that nothing has changed and allocate nothing.
        world.Run(() => Assert.Equal(0, Allocated.By(() =>
        {
            for (var i = 0; i < 100; i++) layout.Set("Searching... 0:08", Fonts.Default, Size);
        })));
    }
}
