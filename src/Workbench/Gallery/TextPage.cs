/*
 * Draws a fixed sheet of lettering through a Painter, with positions counted down from the top.
 * Draw lays the background first and then lets each part paint over it in its own band of the
 * page. The parts share nothing but the painter, which keeps text layouts between calls.
 */
using Engine.Interface;
using Game.Look;

namespace Workbench.Gallery;

/// <summary>Letters at all sizes, in all scripts that players' names may have, turned, wrapped and coloured.</summary>
static class TextPage
{
    public static void Draw(Painter page)
    {
        page.Shape(0, 0, 1080, page.Height, new("#4A57CC"));
        page.Text("Victory 190", Letters.Result, 540, 130, Letters.Banner);
        Sizes(page);
        Names(page);
        Lines(page);
        Turns(page);
    }

    static void Sizes(Painter page)
    {
        page.Shape(24, 270, 1032, 510, Looks.Paper);
        var lines = new (string, float, string, float)[]
        {
            ("Battle 96", Letters.Battle, Letters.Heavy, 350), ("Title 72", Letters.Title, Letters.Heavy, 450),
            ("Heading 50", Letters.Heading, Letters.Heavy, 532), ("Button 40", Letters.Button, Letters.Heavy, 592),
            ("Label 32 · Şimdi değiştir", Letters.Label, Letters.Heavy, 644),
            ("Body 33: Lobs heavy shells over walls.", Letters.BodySize, Letters.Body, 692),
            ("Small 26, never smaller", 26, Letters.Bold, 736),
        };
        foreach (var (text, size, font, y) in lines) page.Text(text, size, 64, y, Letters.Dark, TextAlign.Left, font);
        // The step in x runs before the size grows, so it uses the width of the letters just
        // drawn: size 20 at 560, 30 at 598, 40 at 649.
        for (var (size, x) = (20, 560f); size <= 70; x += size * 1.3f + 12, size += 10)
            page.Text("aŞ", size, x, 350, Letters.Soft, TextAlign.Left);
        page.Text("Gradient", 100, 800, 500, new("#FF9A3D") { Bottom = "#E2405A" });
        page.Text("ABCÇDEFGĞHIİJKLMNOÖPRSŞTUÜVYZ\nabcçdefgğhıijklmnoöprsştuüvyz", 26, 800, 640, Letters.Soft);
    }

    static void Names(Painter page)
    {
        page.Heading("Any player's name", 850);
        var names = new[]
        {
            "Mara", "Çağrı Şimşek", "Марина", "Ελένη", "محمد علي", "שלום", "नमस्ते", "สมชาย", "山田太郎", "李小龙", "김민준", "Nguyễn",
            "Հայկ", "ნინო", "x_Wolf_99 😀",
        };
        for (var i = 0; i < names.Length; i++)
        {
            // Five to a row: name 7 is in column 2 of row 1, at x = 24 + 418 = 442 and y = 896 +
            // 88 = 984.
            var (x, y) = (24 + i % 5 * 209, 896 + i / 5 * 88);
            page.Shape(x, y, 196, 72, Looks.Dusk);
            // The last name, number 14, is set smaller than the others.
            page.Text(names[i], i < 14 ? 32 : 26, x + 98, y + 36, Letters.Light);
        }
    }

    const string Tale = "Lobs <b>heavy shells</b> over walls. Strong against <color=#B81F42>crowds</color>, but slow. Costs 5 energy.";

    static void Lines(Painter page)
    {
        page.Heading("Lines", 1200);
        foreach (var align in Enum.GetValues<TextAlign>())
        {
            var x = 24 + (int)align * 350;
            page.Shape(x, 1246, 332, 268, Looks.Paper with { Radius = 40 });
            // The point that the text hangs on: 28 units inside the left or right edge, or the
            // middle of the 332 wide plate.
            var edge = align switch { TextAlign.Left => x + 28, TextAlign.Center => x + 166, _ => x + 304 };
            // Painter keeps layouts by text, size and width but not by alignment. The hundredth
            // added to the size gives each alignment a layout of its own, where one shared layout
            // would be set anew each time.
            page.Text(Tale, 32 + (int)align * 0.01f, edge, 1374, Letters.Dark, align, Letters.Body, 280, isRich: true);
        }
    }

    static void Turns(Painter page)
    {
        page.Heading("Turned and scaled", 1570);
        var word = new TextLayout();
        // One layout serves all four turns; drawing it from minus half its size makes it turn
        // around its middle.
        word.Set("Brightfall", Letters.Heavy, 60);
        // Runs through angles 24, 8, -8, -24 and scales 0.3, 0.6, 0.9, 1.2. The square of i widens
        // the steps as the word grows: x is 110, 300, 530, 800.
        for (var i = 0; i < 4; i++)
            page.Turned(110 + i * 170 + i * i * 20, 1680 - i * 10, 24 - i * 16, 0.3f + i * 0.3f, list => list.Text(word, -word.Size / 2, Letters.Banner));
        page.Text("VS", 240, 900, 1800, Letters.Outlined);
        page.Text("Next reward", 34, 160, 1850, Letters.Outlined);
        page.Text("+1 240", 34, 400, 1850, Letters.Outlined);
    }
}
