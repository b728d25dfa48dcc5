/*
 * Plays the shooting range at 30 and at 144 frames a second and gathers what goes wrong in one
 * shared list, which becomes a single exception at the very end. For each rate, Run makes a Round
 * with a world of its own, whose Marksman clears the targets with both weapons and then counts
 * shots. The counts are compared across the rates, RestlessHand adds its findings, and Film runs
 * only if a file was named.
 */
using Engine.Desktop;

namespace Workbench.Play;

/// <summary>A scripted player clears a row of targets with each weapon, the shots of a minute are counted, and a restless hand does all at once.</summary>
static class RangeBench
{
    static readonly int[] rates = [30, 144];

    public static void Run(Arguments arguments)
    {
        var faults = new List<string>();
        var shots = new List<int>();
        foreach (var rate in rates)
        {
            using var round = new Round(rate, faults);
            foreach (var weapon in (string[])["MosinNagart", "MG42"]) round.Clear(weapon);
            shots.Add(round.ShotsInAMinute());
            Console.WriteLine($"{rate} frames a second: {shots[^1]} shots a minute");
        }
        // The counts have to be equal to the shot: 900 and 901 would already be a fault.
        if (shots.Distinct().Count() > 1) faults.Add("The machine gun fires faster on some machines than on others.");
        faults.AddRange(RestlessHand.Faults());
        // Filmed before the faults are thrown, so that a failed run leaves its pictures, too.
        if (arguments.Word(0) is { } file) Film(file, arguments);
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults));
        Console.WriteLine("Every target has fallen, and no haste has confused the view.");
    }

    /// <summary>The same without a clock to keep, as one sees it.</summary>
    static void Film(string file, Arguments arguments)
    {
        using var display = VirtualDisplay.StartIfNeeded();
        var world = new World(new() { IsHeadless = false, Arguments = ["--touch"] });
        using var window = new DesktopWindow(world, new() { Size = (360, 640), IsHidden = true });
        var strip = new FilmStrip((int)arguments.Number("columns", 8));
        var marksman = new Marksman(world);
        marksman.Enter(1);
        var next = 0.0;
        marksman.Stepped = () =>
        {
            if (world.Time.RealNow < next) return;
            // Counted from this picture and not from when it was due, so a slow step is not
            // followed by a burst of pictures.
            next = world.Time.RealNow + arguments.Number("every", 0.3);
            strip.Add(window.Picture());
        };
        foreach (var weapon in (string[])["MosinNagart", "MG42"]) marksman.Clear(weapon, 1 / 30.0, most: 3);
        PictureFile.Save(strip.Join(), file);
    }

    sealed class Round : IDisposable
    {
        readonly World world = new(new() { IsHeadless = false, Arguments = ["--touch"] });
        readonly Marksman marksman;
        readonly List<string> faults;
        readonly int rate;

        public Round(int rate, List<string> faults)
        {
            (this.rate, this.faults, marksman) = (rate, faults, new(world));
            // Listens before the range is entered, so that errors while entering count as well.
            world.Logger.Written += line =>
            {
                if (line.Level >= LogLevel.Error) faults.Add(line.Text);
            };
            marksman.Enter(rate);
        }

        public void Clear(string weapon)
        {
            // The 1.0 matters: 1 / rate would be a whole-number division and give 0.
            var left = marksman.Clear(weapon, 1.0 / rate);
            if (left > 0) faults.Add($"{left} targets still stand before the {weapon} at {rate} frames a second.");
        }

        /// <summary>With a magazine that never ends and a barrel that never gets hot.</summary>
        public int ShotsInAMinute() => marksman.CountShots(1.0 / rate);

        public void Dispose() => world.Dispose();
    }
}
