using System.Diagnostics;
using Engine.Network;

namespace Brightfall;

/// <summary>Runs a world without a window, by the clock on the wall.</summary>
static class HeadlessLoop
{
    const double FrameTime = 1 / 60.0;

    /// <summary>Whoever knocks at an idle server waits no longer than this.</summary>
    const double IdleFrameTime = 1 / 20.0;

    public static void Run(World world)
    {
        var network = world.Slot<Network>();
        var last = Stopwatch.GetTimestamp();
        while (!world.IsQuitting)
        {
            var passed = Stopwatch.GetElapsedTime(last).TotalSeconds;
            last = Stopwatch.GetTimestamp();
            world.Frame(passed);
            var isIdle = network is { Sessions.Own: not null, IsConnected: false };
            var rest = (isIdle ? IdleFrameTime : FrameTime) - Stopwatch.GetElapsedTime(last).TotalSeconds;
            if (rest > 0) Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
    }
}
