using System.Diagnostics;
using Engine.Desktop;
using Engine.Network;
using GameArchitecture;
using GameCore.Multiplayer;
using GameCore.Tutorial;

namespace Workbench.Play;

/// <summary>A game in a window that nobody sees, the person who plays it, and pictures of what there was to see.</summary>
sealed class PlayedGame : IDisposable
{
    const double LongestMatch = 330;

    /// <summary>Seconds in which a tower falls and its crown rises: they are worth more pictures.</summary>
    const double TowerFalls = 3;

    readonly Arguments arguments;
    readonly VirtualDisplay? display;
    readonly DesktopWindow window;
    double looksAt;

    public PlayedGame(Arguments arguments, params string[] switches) : this(arguments, options => options with { Arguments = switches }) { }

    public PlayedGame(Arguments arguments, Func<WorldOptions, WorldOptions> change)
    {
        this.arguments = arguments;
        World = new(change(new()
        {
            IsHeadless = false, Seed = (ulong)arguments.Number("seed", 1), ProfileFolder = arguments["profile"],
        }))
        { IsRealTime = true };
        var least = arguments["log"] is null ? LogLevel.Warning : LogLevel.Info;
        World.Logger.Written += line =>
        {
            if (line.Level >= least) Console.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {line.Level}: {line.Text} {line.Error}");
        };
        if (arguments["language"] is { } language) World.Run(() => GeneralSettingsData.Data.currentLanguage = language);
        var width = (int)arguments.Number("width", 360);
        display = VirtualDisplay.StartIfNeeded();
        var device = DeviceProfile.Named(arguments["device"] ?? "phone");
        window = new(World, new() { Device = device, Size = (width, width * device.Height / device.Width), IsHidden = true });
        (Person, Strip) = (new(World), new((int)arguments.Number("columns", 8)));
        if (arguments["closely"] is not null) Person.Stepped = LookClosely;
    }

    public World World { get; }
    public Person Person { get; }

    /// <summary>A game that goes on after another one goes on with its pictures, too.</summary>
    public FilmStrip Strip { get; init; }

    /// <summary>Follows every move of the screens between which one fights.</summary>
    void LookClosely()
    {
        if (World.Time.RealNow < looksAt || Person.Sees(static () => IsPlaying)) return;
        looksAt = World.Time.RealNow + arguments.Number("closely", 0.2);
        Shoot();
    }

    /// <summary>Without a file for them, no pictures are taken.</summary>
    public void Shoot()
    {
        if (arguments.Word(0) is not null) Strip.Add(window.Picture());
    }

    /// <summary>Draws what there is to see meanwhile, as a window does.</summary>
    public void Look(double seconds)
    {
        for (var end = World.Time.RealNow + seconds; World.Time.RealNow < end;)
        {
            Person.Wait(0.2);
            window.Picture();
        }
    }

    /// <summary>What a picture costs, with the share of the screen that the stage colours.</summary>
    public string Count()
    {
        window.CountsPixels = true;
        window.Picture();
        window.CountsPixels = false;
        return $"{window.Statistics}";
    }

    public void Save()
    {
        if (arguments.Word(0) is { } file && !Strip.IsEmpty) Strip.Join().Save(file);
    }

    /// <summary>Whether the match came to its end within the time.</summary>
    public bool PlayMatch(Action begin, bool withDrags = true)
    {
        var tapped = Stopwatch.GetTimestamp();
        begin();
        Person.Wait(1);
        Shoot();
        Person.WaitForScene(BattleScene.Name);
        Person.Wait(0.8);
        Shoot();
        Person.WaitFor("the first second", static () => SceneSetupManager.CurrentInstance.StartGameSetupCompleted, 30);
        var (waited, firstFrame) = (Stopwatch.GetElapsedTime(tapped).TotalSeconds, Person.Work.Count);
        var (startedAt, before) = (World.Time.RealNow, Traffic);
        Person.Wait(0.3);
        Shoot();
        if (withDrags) Greet();
        Person.Answers.Clear();
        if (!Fight(withDrags ? 3 : 0)) return false;
        var (seconds, after) = (World.Time.RealNow - startedAt, Traffic);
        var work = Person.Work.Skip(firstFrame).Order().ToList();
        Console.WriteLine($"{waited:0.0} s from the tap to the first second; a frame's work takes "
            + $"{work.Average() * 1000:0.00} ms, 99 % below {work[work.Count * 99 / 100] * 1000:0.00} ms, at most {work[^1] * 1000:0.0} ms; "
            + $"{(after.Received - before.Received) / seconds:0} bytes/s received, {(after.Sent - before.Sent) / seconds:0} sent; "
            + $"a drop becomes a unit within {Person.Answers.DefaultIfEmpty().Average() * 1000:0} ms, "
            + $"at most {Person.Answers.DefaultIfEmpty().Max() * 1000:0} ms");
        SeeTheEnd();
        return true;
    }

    /// <summary>Takes a picture every two seconds.</summary>
    public void LookAround(double seconds)
    {
        for (; seconds > 0; seconds -= 2)
        {
            Person.Wait(Math.Min(2, seconds));
            Shoot();
        }
    }

    void Greet()
    {
        foreach (var button in (string[])["Emotes", "Emote.Hello"])
        {
            Person.Tap(button);
            Person.Wait(0.4);
            Shoot();
        }
    }

    (long Sent, long Received, long PacketsSent) Traffic => World.Slot<Network>().Traffic;

    bool Fight(int shownDrags)
    {
        if (arguments["newcomer"] is "quick" or "wild" && Person.Sees(static () => TutorialManager.IsTutorialActive))
            World.Run(static () => ServerMatchManager.Instance.EndGame(Architecture.SinglePlayerID, GameEndType.Normal));
        var (pause, next, closelyUntil, crowns) = (arguments.Number("every", 20), 0.0, 0.0, (0, 0));
        var end = World.Time.RealNow + arguments.Number("drop", arguments.Number("for", LongestMatch));
        Person.WaitFor("the end", () => !IsPlaying || World.Time.RealNow > end, LongestMatch, () =>
        {
            Person.Fight(shownDrags-- > 0 ? _ => Shoot() : null);
            var now = World.Run(static () => ClientMatchManager.Instance?.Crowns ?? default);
            if (now != crowns) (crowns, closelyUntil, next) = (now, World.Time.RealNow + TowerFalls, 0);
            if (World.Time.RealNow < next) return;
            next = World.Time.RealNow + (World.Time.RealNow < closelyUntil ? 0.4 : pause);
            Shoot();
        });
        return World.Time.RealNow <= end;
    }

    /// <summary>Who is silent for too long, as on a machine with too much to do, is back in the menu.</summary>
    public static bool IsPlaying => ClientMatchManager.GamePlaying && Engine.World.Current.Scenes.Active.Name == BattleScene.Name;

    void SeeTheEnd()
    {
        if (World.Scenes.Active.Name != BattleScene.Name) return;
        for (var moment = 0; moment < 14; moment++)
        {
            Person.Wait(0.8);
            Shoot();
        }
        Person.Tap("Continue");
        Person.Wait(0.5);
        Shoot();
    }

    public void Dispose()
    {
        window.Dispose();
        display?.Dispose();
        World.Dispose();
    }
}
