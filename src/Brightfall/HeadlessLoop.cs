using System.Diagnostics;

namespace Brightfall;

/// <summary>Runs a world without a window: sixty frames a second, by the clock on the wall.</summary>
static class HeadlessLoop
{
    const double FrameTime = 1 / 60.0;

    public static void Run(World world)
    {
        var last = Stopwatch.GetTimestamp();
        while (!world.IsQuitting)
        {
            var passed = Stopwatch.GetElapsedTime(last).TotalSeconds;
            last = Stopwatch.GetTimestamp();
            world.Frame(passed);
            var rest = FrameTime - Stopwatch.GetElapsedTime(last).TotalSeconds;
            if (rest > 0) Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
    }
}
