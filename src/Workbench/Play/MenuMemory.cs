using System.Diagnostics;
using GameCore.Multiplayer;

namespace Workbench.Play;

/// <summary>What the menu holds before battles and after them: what a battle doesn't give back would add up.</summary>
static class MenuMemory
{
    const double Slack = 1.05;

    public static void Check(PlayedGame game, int battles, double seconds, Action begin)
    {
        var (before, stage) = (InMenu(game), "");
        List<long> during = [], after = [];
        for (var battle = 0; battle < battles; battle++)
        {
            begin();
            game.Person.WaitForScene(BattleScene.Name);
            game.Person.WaitFor("the first second", static () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 30);
            var end = game.World.Time.RealNow + seconds;
            game.Person.WaitFor("some fighting", () => game.World.Time.RealNow > end, 600, () => game.Person.Fight());
            game.Look(1);
            during.Add(Heap);
            stage = game.Count();
            Leave(game);
            after.Add(InMenu(game));
        }
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"{"heap in menu / battles / menu after each",-40} {before} / {string.Join(", ", during)} / {string.Join(", ", after)} MB, "
            + $"{process.WorkingSet64 >> 20} MB taken");
        Console.WriteLine($"{"stage in the match",-40} {stage}");
        if (after[^1] > before * Slack) throw new InvalidOperationException("Battles leave something behind in memory.");
    }

    public static void Leave(PlayedGame game) => game.World.Run(static () =>
    {
        Engine.Network.Network.Current.ShutdownNow();
        foreach (var battle in MissedBattle.Histories) MissedBattle.Forget(battle); // he knows what became of it
        MatchmakingManager.ReturnToMainscene();
    });

    static long InMenu(PlayedGame game)
    {
        game.Person.WaitForMenu();
        game.Look(3);
        return Heap;
    }

    static long Heap => GC.GetTotalMemory(forceFullCollection: true) / 1_000_000;
}
