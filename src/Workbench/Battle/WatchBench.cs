using System.Collections.Concurrent;

namespace Workbench.Battle;

/// <summary>Plays many matches on all cores, and tells what went wrong in them.</summary>
static class WatchBench
{
    public static void Run(Arguments arguments)
    {
        var (mode, first) = (MatchBench.ModeOf(arguments), (ulong)arguments.Number("seed", 1));
        var breaches = new ConcurrentBag<string>();
        Parallel.For(0, (int)arguments.Number("matches", 500), i =>
        {
            foreach (var breach in Watch.Over(first + (ulong)i, mode)) breaches.Add(breach);
        });
        foreach (var breach in breaches.Order()) Console.WriteLine(breach);
        Console.WriteLine($"{breaches.Count} breaches");
    }
}
