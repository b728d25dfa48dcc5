using System.Diagnostics;
using Engine.Interface;
using GameCore.UI;
using Workbench.Gallery;

namespace Workbench;

/// <summary>What it takes to open the collection, of which a player has seen everything.</summary>
static class CollectionMeasurements
{
    public static void Run()
    {
        using var world = new World();
        world.Slot<Screen>().Size = new(1080, 1920);
        world.Run(() => CollectionPages.Fill()(world));
        for (var i = 0; i < 120; i++) Frame(world);
        var times = new double[60];
        for (var i = 0; i < times.Length; i++)
        {
            Go(world, UIFitAndSlideController.Home);
            times[i] = Go(world, UIFitAndSlideController.Cards);
        }
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++) Frame(world);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Console.WriteLine($"Whoever comes back to the whole collection waits {times[0]:0.00} ms for the longest frame, "
            + $"and {times.Order().ElementAt(times.Length / 2):0.00} ms from then on (worst {times[1..].Max():0.00}), with its picture; "
            + $"at rest a frame allocates {allocated / 200} bytes.");
    }

    /// <summary>The longest frame on the way to a page.</summary>
    static double Go(World world, int page)
    {
        var longest = Frame(world, () => UIFitAndSlideController.Instance.MoveToPanel(page));
        for (var rest = 0; rest < 60; rest++) longest = Math.Max(longest, Frame(world));
        return longest;
    }

    static double Frame(World world, Action? work = null)
    {
        var start = Stopwatch.GetTimestamp();
        if (work is not null) world.Run(work);
        world.Step();
        world.Slot<Canvases>().Picture();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
