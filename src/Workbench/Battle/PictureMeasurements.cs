using System.Diagnostics;
using Engine.Desktop;
using Units;
using Workbench.Gallery.Battle;

namespace Workbench.Battle;

/// <summary>What a frame of a battle costs as players see it: everybody walks, fights and is drawn.</summary>
static class PictureMeasurements
{
    const double Frame = 1 / 60.0;

    static readonly string[] army = ["Knight", "Barbarians", "BazookaTroop", "Wasp", "CruiserTank", "Ozuren"];

    public static void Run()
    {
        foreach (var units in (int[])[0, 30, 60, 120]) Measure(units);
    }

    static void Measure(int units)
    {
        using var display = VirtualDisplay.StartIfNeeded(); // it ends with its window
        using var world = new World(new() { IsHeadless = false });
        world.Run(() =>
        {
            GameProgram.Define(world);
            world.Scenes.Define(new("Battle", () => BattleStage.Build(), _ => UnitTemplates.Load(army))
            {
                Needs = [.. BattleStage.Needs(world)],
            });
            world.Scenes.Load("Battle");
        });
        using var window = new DesktopWindow(world, new() { Size = (1080, 1920), IsHidden = true });
        while (world.Scenes.Active.Name != "Battle") window.Picture();
        var fight = new Skirmish(world, level: 5, hasClient: true);
        var spawn = Stopwatch.GetTimestamp();
        for (var i = 0; i < units; i++)
        {
            var (team, at) = (i % 2 == 0 ? Skirmish.Blue : Skirmish.Red, i / 2);
            var unit = fight.Put(army[at % army.Length], team, -7.5f + at % 12 * 1.35f,
                (team == Skirmish.Blue ? -1 : 1) * (3 + at / 12 * 1.4f));
            world.Run(() => unit.maxHp = unit.CurrentHp = 60000); // nobody leaves while we measure
        }
        var spawning = Stopwatch.GetElapsedTime(spawn).TotalMilliseconds / Math.Max(1, units);
        window.Picture(5);
        var steps = Median(200, () => world.Frame(Frame));
        var whole = Median(12, () => window.Picture(Frame));
        var fighting = Allocated(world);
        fight.GamePlaying = false;
        foreach (var unit in fight.Units) world.Run(() => unit.State.AnimationState = (int)AnimationState.Stopped);
        for (var i = 0; i < 240; i++) world.Frame(Frame); // what is under way ends
        Console.WriteLine($"{units,4} units: {steps:0.00} ms a frame for the game, {whole:0} ms with the picture "
            + $"(software renderer), {spawning:0.00} ms to make one; {fighting:0} bytes made a frame, {Allocated(world):0} "
            + $"while all stand; {window.Statistics}");
    }

    /// <summary>Bytes that a frame leaves to the garbage collector.</summary>
    static double Allocated(World world)
    {
        const int frames = 120;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++) world.Frame(Frame);
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames;
    }

    static double Median(int times, System.Action work)
    {
        var spent = new double[times];
        for (var i = 0; i < times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            spent[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(spent);
        return spent[times / 2];
    }
}
