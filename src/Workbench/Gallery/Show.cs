/*
 * Turns arguments into a world filled by one gallery page, then shows it in a window or saves
 * pictures of it. Open and Shoot both get their world from Fill, which finds the page by the first
 * word, sets up log and cast, and runs the page inside the world. Shoot goes on to take pictures
 * through a hidden window, cuts them into parts and joins the parts into strips. The world is
 * filled before the window is made around it and, being declared first, is disposed after it.
 */
using System.Diagnostics;
using System.Globalization;
using Engine.Desktop;
using Workbench.Play;

namespace Workbench.Gallery;

/// <summary>Shows a page of the gallery, in a window or as a picture.</summary>
static class Show
{
    public static void Open(Arguments arguments)
    {
        // Without a page name the known names are listed, and no world is made.
        if (arguments.Word(0) is null)
        {
            Console.WriteLine(string.Join('\n', Gallery.Pages.Keys));
            return;
        }
        using var world = Fill(arguments);
        using var window =
            new DesktopWindow(world, new() { Device = Device(arguments), Title = arguments.Word(0, "NAME") });
        window.Run();
    }

    public static void Shoot(Arguments arguments)
    {
        var file = arguments.Word(1, "FILE.png");
        var device = Device(arguments);
        using var world = Fill(arguments);
        using var display = VirtualDisplay.StartIfNeeded();
        // A size in the arguments wins over that of the device, while the device profile itself
        // stays in use.
        var size = Size(arguments) ?? (device.Width, device.Height);
        using var window = new DesktopWindow(world, new() { Device = device, Size = size, IsHidden = true })
        { CountsPixels = true };
        // Read without regard to the system's language, so that "1.5" means the same where a comma
        // is the decimal sign.
        var seconds = double.Parse(arguments["at"] ?? "1", CultureInfo.InvariantCulture);
        var watch = Stopwatch.StartNew();
        var cuts = Cuts(arguments, size);
        var strips = cuts.ConvertAll(_ => new FilmStrip((int)arguments.Number("columns", 6)));
        // The first picture takes the start time and the later ones the step: at 2, every 0.1 and
        // three pictures pass 2, 0.1, 0.1.
        for (var i = 0; i < (int)arguments.Number("pictures", 1); i++)
        {
            var picture = window.Picture(i == 0 ? seconds : arguments.Number("every", 0.1));
            for (var c = 0; c < cuts.Count; c++) strips[c].Add(FilmStrip.Cut(picture, cuts[c]));
        }
        var below = new FilmStrip(1);
        foreach (var strip in strips) below.Add(strip.Join());
        below.Join().Save(file);
        var cost = window.Statistics;
        Console.WriteLine($"{file} ({watch.Elapsed.TotalSeconds:0.0} s): {cost}");
    }

    static World Fill(Arguments arguments)
    {
        var name = arguments.Word(0, "NAME");
        if (!Gallery.Pages.TryGetValue(name, out var fill))
            throw new ArgumentException($"There is no page \"{name}\": try {string.Join(", ", Gallery.Pages.Keys)}.");
        var world = new World(new() { IsHeadless = false });
        world.Logger.Written += line =>
            Console.WriteLine($"{line.Level}: {line.Text}{(line.Error is { } e ? $"\n{e}" : "")}");
        var cast = world.Slot<Battle.Cast>();
        (cast.Names, cast.Foe, cast.Foes) =
            (arguments["units"]?.Split(',') ?? [], arguments["foe"], (int)arguments.Number("foes", 1));
        world.Run(() =>
        {
            // The language goes first, so that the page is filled with its texts; the quality goes
            // last, since ShowIn looks for a manager that the page may have brought along.
            if (arguments["language"] is { } language) Texts.Current.Locale = language;
            fill(world);
            if (arguments["quality"] is { } tier) ShowIn(Enum.Parse<QualityType>(tier, ignoreCase: true));
        });
        return world;
    }

    /// <summary>As if the player had chosen it; the best one too, which the game keeps for a first run.</summary>
    static void ShowIn(QualityType quality)
    {
        GeneralSettingsData.Data.QualityLevel = (int)quality;
        if (QualityManager.Instance is { } manager) manager.CurrentQuality = quality; // not all pages are of the game
        SettingsInitializer.Show(quality);
    }

    static DeviceProfile Device(Arguments arguments) => DeviceProfile.Named(arguments["device"] ?? "phone");

    /// <summary>Parts of the pictures, of one size: "400x580+0+30,400x580+680+30". Each gets a strip of its own.</summary>
    static List<(int X, int Y, int Width, int Height)> Cuts(Arguments arguments, (int Width, int Height) whole) =>
        arguments["cut"] is not { } text ? [(0, 0, whole.Width, whole.Height)]
            : [.. text.Split(',').Select(static cut => cut.Split('x', '+').Select(int.Parse).ToArray() is [var width, var height, var x, var y]
                ? (x, y, width, height) : throw new ArgumentException("--cut needs a form like 400x580+0+30."))];

    /// <summary>
    /// Null if no size is given, so that the caller can fall back on the device. "1080x1920" gives
    /// (1080, 1920); "1080x0" or "1080" throws.
    /// </summary>
    static (int, int)? Size(Arguments arguments)
    {
        if (arguments["size"] is not { } text) return null;
        var sides = text.Split('x');
        return sides.Length == 2 && int.TryParse(sides[0], out var width) && int.TryParse(sides[1], out var height)
            && width > 0 && height > 0
            ? (width, height) : throw new ArgumentException("--size needs a form like 1080x1920.");
    }
}
