/*
 * Measures the real menu in a world that is not headless and runs in real time. Run waits for the
 * main scene, visits each page for its longest first-visit frame and its cost at rest, then drags
 * a finger to and fro. All of this goes through Frame, which advances the world, closes the
 * input's frame and builds the picture, so every figure includes drawing up the page.
 */
using System.Diagnostics;
using Engine.Interface;
using GameCore.UI;

namespace Workbench;

/// <summary>What a frame of the menu costs, at rest on each page and while a finger slides the pages.</summary>
static class MenuMeasurements
{
    const int Frames = 600;

    /// <summary>
    /// The index is what MoveToPanel receives, so the order here must match that of the panels; the
    /// names are only printed.
    /// </summary>
    static readonly string[] pages = ["shop", "cards", "battle", "events", "clan"];

    public static void Run()
    {
        using var world = new World(new() { IsHeadless = false }) { IsRealTime = true };
        world.Run(() => Gallery.Gallery.Pages["menu"](world));
        while (world.Scenes.Active.Name != MainScene.Name) Step(world, 1);
        Step(world, 120);
        for (var page = 0; page < pages.Length; page++)
        {
            // Closures share a for loop's variable; the copy ties this one to the current page.
            var at = page;
            world.Run(() => UIFitAndSlideController.Instance.MoveToPanel(at));
            // Max draws the 720 frames one by one, 12 seconds at 60 a second. The sleep lies
            // outside the time Frame returns.
            var worst = Enumerable.Range(0, 12 * 60).Max(_ =>
            {
                Thread.Sleep(2); // files are read meanwhile
                return Frame(world);
            });
            Console.WriteLine($"{pages[page]}, first visit{"",-18} {worst:0.0} ms in the longest frame");
            Measure(world, $"{pages[page]}, at rest", static _ => { });
        }
        world.Run(() => UIFitAndSlideController.Instance.MoveToPanel(UIFitAndSlideController.Home));
        Step(world, 120);
        var fingers = world.Slot<Input>();
        fingers.Press(new Vector2(540, 900));
        // The finger stays pressed and swings between x = 40 and 1040, once in about 126 frames.
        // Frame 0 gives 540, where it was pressed, so the slide starts without a jump.
        Measure(world, "sliding between three pages", frame => fingers.Move(new(540 + 500 * MathF.Sin(frame * 0.05f), 900)));
    }

    static void Step(World world, int frames)
    {
        for (var i = 0; i < frames; i++) Frame(world);
    }

    static double Frame(World world)
    {
        var start = Stopwatch.GetTimestamp();
        world.Frame(1 / 60.0);
        world.Slot<Input>().EndFrame();
        world.Slot<Canvases>().Picture();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void Measure(World world, string what, Action<int> act)
    {
        var (times, bytes, quiet) = (new double[Frames], 0L, 0);
        for (var i = 0; i < Frames; i++)
        {
            // The action runs before the clock and the byte count are read, so only the frame's
            // answer to it is measured.
            act(i);
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            Frame(world);
            var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            (bytes, quiet) = (bytes + allocated, quiet + (allocated == 0 ? 1 : 0));
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        // With 600 sorted times this is index 594, which has 594 times, or 99 %, before it.
        Console.WriteLine($"{what,-32} {times.Average():0.000} ms a frame, 99 % below {times[Frames * 99 / 100]:0.00}; "
            + $"{bytes / (double)Frames:0} bytes allocated, {quiet} of {Frames} frames none");
    }
}
