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
        var times = new double[100];
        for (var i = 0; i < times.Length; i++)
        {
            times[i] = Frame(world, static () => VevovuPanel.Instance.CancelReplaceCard()); // all tiles are bound anew
            for (var rest = 0; rest < 30; rest++) Frame(world);
        }
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++) Frame(world);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Console.WriteLine($"The whole collection opens in {times.Order().ElementAt(50):0.00} ms (worst {times.Max():0.00}), "
            + $"with its picture; at rest a frame allocates {allocated / 200} bytes.");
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
