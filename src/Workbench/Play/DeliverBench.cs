/*
 * Lets a new player reach the first battle while content still arrives in a cache folder, and
 * kills the backend once on the way. The environment variables and the packs are set up first,
 * because the game starts the backend, which takes its settings from them. While WaitFor waits for
 * the battle, its callback kills the backend, takes pictures and taps Retry. At the end the battle
 * is left, and MenuMemory checks two practice battles.
 */
using System.Diagnostics;
using GameCore.Multiplayer;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>
/// A newcomer whose game came without most of its content, on a slow line, and with a backend that dies midway: all the way to
/// the first battle.
/// </summary>
static class DeliverBench
{
    public static void Run(Arguments arguments)
    {
        var folder = Directory.CreateTempSubdirectory("brightfall-deliver-").FullName;
        var assets = Path.Combine(folder, "assets");
        var entries = Delivery.Write(new WorldOptions().AssetFolder, folder);
        Environment.SetEnvironmentVariable("BRIGHTFALL_CONTENT", Path.Combine(folder, "packs")); // for the backend, which the game starts
        Environment.SetEnvironmentVariable("BRIGHTFALL_CONTENTSPEED", arguments["speed"] ?? "2000000");

        var packs = new RemotePacks(assets, Path.Combine(folder, "cache"));
        var start = Stopwatch.StartNew();
        using var game = new PlayedGame(arguments, options => options with { AssetFolder = assets, Packs = packs });
        game.World.Run(() => PlayBench.TakeOwnBackend(isNew: true));
        GameProgram.BeginEarly(game.World, Path.Combine(folder, "crashes"), packs);
        GameProgram.Start(game.World);

        // With kill=no the flag starts as true, which leaves the backend alone.
        var (next, isKilled) = (0.0, arguments["kill"] == "no");
        game.Person.WaitFor("the first battle", () => game.World.Scenes.Active.Name == BattleScene.Name
            && SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 300, () =>
        {
            // 10e6 is ten million bytes, printed as 10.0 MB. The flag is set at once, so this
            // happens a single time.
            if (!isKilled && Arrived() > 10e6)
            {
                isKilled = true;
                game.World.Run(() => LocalBackend.Current.Started!.Kill());
                Console.WriteLine($"{start.Elapsed.TotalSeconds,5:0.0} s: {Arrived() / 1e6:0.0} MB are here, and the backend dies");
            }
            // Pictures and taps come every two seconds unless told otherwise; the check above runs
            // at each call.
            if (game.World.Time.RealNow < next) return;
            next = game.World.Time.RealNow + arguments.Number("every", 2);
            game.Shoot();
            game.Person.TapIfThere("Retry");
        });
        game.Person.Wait(1);
        game.Shoot();
        game.Save();
        Console.WriteLine($"{start.Elapsed.TotalSeconds,5:0.0} s: the first battle, "
            + $"with {Arrived() / 1e6:0.0} of {entries.Sum(entry => entry.Size) / 1e6:0.0} MB");
        MenuMemory.Leave(game);
        MenuMemory.Check(game, battles: 2, seconds: 20, () => game.World.Run(static () => PracticeMatch.Start("Mara", 432)));

        // The folder may not be there yet, and a file may be gone once it is measured; both count
        // as zero.
        long Arrived() => Directory.Exists(Path.Combine(folder, "cache"))
            ? new DirectoryInfo(Path.Combine(folder, "cache")).EnumerateFiles().Sum(file => file.Exists ? file.Length : 0) : 0;
    }
}
