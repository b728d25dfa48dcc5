using GameCore.Multiplayer;
using Workbench.Play;

namespace Workbench.Battle;

/// <summary>What the frames of a whole match cost a player's device, and what a quiet one leaves to the garbage collector.</summary>
static class MatchMeasurements
{
    const double QuietSeconds = 2;

    public static void Run()
    {
        using var world = new World(new() { IsHeadless = false, Seed = 1 });
        world.Slot<Engine.Screen>().Size = new(1080, 1920);
        world.Run(() =>
        {
            GameProgram.Define(world);
            PracticeMatch.Start("Mara", 432);
        });
        var person = new Person(world);
        person.WaitForScene(BattleScene.Name);
        person.WaitFor("the first second", () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 30);
        person.Wait(2); // the last of the opening
        var quiet = Allocations(person, QuietSeconds);
        Console.WriteLine($"quiet frames: {quiet[quiet.Count / 2]} bytes each, {quiet.Count(static bytes => bytes == 0) * 100 / quiet.Count} % "
            + $"of them none, {quiet.Average():0} on average, at most {quiet[^1]}");

        var first = person.Work.Count;
        var collections = GC.CollectionCount(0);
        person.WaitFor("the end", static () => !ClientMatchManager.GamePlaying, 330, () => person.Fight());
        person.Wait(9);
        var work = person.Work.Skip(first).Order().Select(static seconds => seconds * 1000).ToList();
        Console.WriteLine($"{work.Count:N0} frames: {work.Average():0.00} ms on average, 99 % below {work[work.Count * 99 / 100]:0.00}, "
            + $"99.9 % below {work[work.Count * 999 / 1000]:0.0}, at most {work[^1]:0.0}; {GC.CollectionCount(0) - collections} collections");
        Console.WriteLine($"the longest: {Worst(person.Work.Skip(first))}");
    }

    /// <summary>The seconds of the match in which a player may have noticed something.</summary>
    static string Worst(IEnumerable<double> work) => string.Join(", ", work.Index().OrderByDescending(static frame => frame.Item)
        .Take(8).Select(static frame => $"{frame.Item * 1000:0} ms at {frame.Index / 60.0:0.0} s"));

    static List<long> Allocations(Person person, double seconds)
    {
        var frames = new List<long>(1000);
        for (var i = 0; i < seconds * 60; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            person.Step();
            frames.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        frames.Sort();
        return frames;
    }
}
