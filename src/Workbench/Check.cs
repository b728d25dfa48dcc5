using Game.Presentation;
using GameData;

namespace Workbench;

/// <summary>Names every reference that does not resolve and every rule that a table breaks.</summary>
static class Check
{
    public static void Run()
    {
        using var world = new World(new() { IsHeadless = false });
        GameProgram.Define(world);
        List<string> faults =
        [
            .. ContentCheck.Run(world), .. Units.UnitCheck.Run(world), .. LooksCheck.Run(world),
            .. Units.SpellTemplates.Check(world), .. GameCore.Bots.BotCheck.Run(world), .. GameCore.Tutorial.TutorialCheck.Run(world),
            .. EconomyCheck.Run(GameTables.Of(world.Options.AssetFolder)),
        ];
        if (faults.Count > 0) throw new InvalidOperationException(string.Join('\n', faults));
        Console.WriteLine("All content is sound.");
    }
}
