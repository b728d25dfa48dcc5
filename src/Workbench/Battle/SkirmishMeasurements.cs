using System.Diagnostics;

namespace Workbench.Battle;

/// <summary>What a step of a battle costs with more and more units that all fight.</summary>
static class SkirmishMeasurements
{
    static readonly string[] army =
        ["Knight", "Barbarians", "BazookaTroop", "Wasp", "CruiserTank", "BigFist", "Barbarians", "Knight"];

    public static void Run(string? only)
    {
        var army = only is null ? SkirmishMeasurements.army : [only];
        Fight(120, army).Dispose(); // until the runtime has optimised the hot paths
        foreach (var units in (int[])[120, 200, 400]) Measure(units, army);
    }

    /// <summary>Two armies that have met and can't die.</summary>
    static Skirmish Fight(int units, string[] army)
    {
        var fight = new Skirmish();
        fight.PlaceObjectives();
        for (var i = 0; i < units; i++)
        {
            var (team, at) = (i % 2 == 0 ? Skirmish.Blue : Skirmish.Red, i / 2);
            fight.Place(army[at % army.Length], team, -7.5f + at % 14 * 1.15f,
                (team == Skirmish.Blue ? -1 : 1) * (3 + at / 14 * 0.9f));
        }
        fight.World.Run(() =>
        {
            foreach (var unit in fight.Units) unit.maxHp = unit.CurrentHp = 60000; // nobody leaves while we measure
        });
        fight.World.Advance(12);
        return fight;
    }

    static void Measure(int units, string[] army)
    {
        using var fight = Fight(units, army);
        var times = new double[1000];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            fight.World.Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        Console.WriteLine($"{units,4} units fighting {times[500],8:0.000} ms a step "
            + $"(mean {times.Average():0.000}, worst {times[^1]:0.000}), {allocated / times.Length} bytes");
    }
}
