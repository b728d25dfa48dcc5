namespace Workbench;

/// <summary>Names every reference that does not resolve and every rule that a table breaks.</summary>
static class Check
{
    public static void Run()
    {
        using var world = new World(new() { IsHeadless = false });
        world.Run(() => GameProgram.Define(world));
        var faults = GameCheck.Run(world);
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults));
        Console.WriteLine("All content is sound.");
    }
}
