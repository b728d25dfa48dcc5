using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Workbench;

/// <summary>What it costs to load everything that ships, and what comes back when it is released.</summary>
static class ContentCost
{
    public static void Measure()
    {
        using var world = new World { IsRealTime = true };
        foreach (var pack in PackFolder.At(world.Options.AssetFolder).Catalogue.Packs)
            Console.WriteLine($"{$"the pack {pack}, {pack.Files.Count} files",-40} {pack.Size / 1e6,8:0.00} MB");
        var before = Memory();
        var (files, seconds, worst, loaded) = LoadAll(world);
        Console.WriteLine($"{$"{files} files of media, read in the background",-40} {seconds * 1000,8:0} ms, "
            + $"{(loaded - before) / 1e6:0} MB; longest frame {worst * 1000:0.0} ms");
        var start = Stopwatch.GetTimestamp();
        world.Content.UnloadUnused();
        var spent = Stopwatch.GetElapsedTime(start);
        Console.WriteLine($"{"the same, released",-40} {spent.TotalMilliseconds,8:0} ms, {(Memory() - before) / 1e6:0} MB left");
    }

    static long Memory() => GC.GetTotalMemory(forceFullCollection: true);

    /// <summary>In a method of its own, so that nothing is kept by what it has touched.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static (int Files, double Seconds, double Worst, long Memory) LoadAll(World world)
    {
        var start = Stopwatch.GetTimestamp();
        var handles = world.Content.Keys.Select(world.Content.Load<Asset>).ToList();
        var worst = 0.0;
        while (handles.Exists(handle => !handle.IsDone))
        {
            var frame = Stopwatch.GetTimestamp();
            world.Step();
            worst = Math.Max(worst, Stopwatch.GetElapsedTime(frame).TotalSeconds);
            Thread.Sleep(1);
        }
        var (seconds, memory) = (Stopwatch.GetElapsedTime(start).TotalSeconds, Memory());
        foreach (var handle in handles) handle.Release();
        return (handles.Count, seconds, worst, memory);
    }
}
