using Engine.Desktop;
using GameCore.Multiplayer;
using VelnorHttpService;

namespace Workbench.Play;

/// <summary>A scripted player starts the game, taps Battle and plays to the end, as often as asked; a film strip shows it.</summary>
static class PlayBench
{
    const double LongestMatch = 330;

    public static void Run(Arguments arguments)
    {
        var file = arguments.Word(0, "FILE.png");
        var battles = (int)arguments.Number("battles", 1);
        var pause = arguments.Number("every", 20);
        var width = (int)arguments.Number("width", 360);
        using var world = new World(new() { IsHeadless = false, Seed = (ulong)arguments.Number("seed", 1) });
        world.Logger.Written += static line =>
        {
            if (line.Level >= LogLevel.Warning) Console.WriteLine($"{line.Level}: {line.Text} {line.Error}");
        };
        using var display = VirtualDisplay.StartIfNeeded();
        using var window = new DesktopWindow(world, new() { Size = (width, width * 16 / 9), IsHidden = true });
        var (person, strip) = (new Person(world), new FilmStrip((int)arguments.Number("columns", 8)));
        void Shoot() => strip.Add(window.Picture());
        var backend = Directory.CreateTempSubdirectory("brightfall-play-"); // an account of its own, for this run only
        world.Run(() => LocalBackend.Current.Folder = backend.FullName);
        GameProgram.Start(world);
        var longest = arguments.Number("for", LongestMatch);
        for (var battle = 1; battle <= battles; battle++)
        {
            person.WaitForScene("MainScene");
            person.Wait(0.5);
            Shoot();
            if (!Play(person, world, battle, pause, longest, Shoot)) break;
            person.WaitForScene("MainScene");
            Shoot();
        }
        strip.Join().Save(file);
        Console.WriteLine($"{strip.Count} pictures in {file}");
    }

    /// <summary>Whether the match came to its end within the time.</summary>
    static bool Play(Person person, World world, int battle, double pause, double longest, Action shoot)
    {
        var tapped = person.Felt;
        person.Tap("Battle");
        person.Wait(1);
        shoot();
        person.WaitForScene(BattleScene.Name);
        person.Wait(0.8);
        shoot();
        person.WaitFor("the first second", () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 30);
        var (waited, firstFrame) = (person.Felt - tapped, person.Work.Count);
        person.Wait(0.3);
        shoot();

        var (shots, next) = (0, 0.0);
        var end = world.Time.RealNow + longest;
        person.WaitFor("the end", () => !ClientMatchManager.GamePlaying || world.Time.RealNow > end, LongestMatch, () =>
        {
            person.Fight(shots++ < 3 ? _ => shoot() : null);
            if (world.Time.RealNow < next) return;
            next = world.Time.RealNow + pause;
            shoot();
        });
        if (world.Time.RealNow > end) return false;
        var work = person.Work.Skip(firstFrame).Order().ToList();
        person.Wait(1);
        shoot();
        person.Wait(3);
        shoot();
        Console.WriteLine($"battle {battle}: {waited:0.0} s from the tap to the first second; a frame's work takes "
            + $"{work.Average() * 1000:0.00} ms, 99 % below {work[work.Count * 99 / 100] * 1000:0.00} ms, "
            + $"at most {work[^1] * 1000:0.0} ms");
        person.Tap("Continue");
        return true;
    }
}
