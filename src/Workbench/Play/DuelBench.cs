using System.Diagnostics;
using System.Net;
using Engine.Desktop;
using Engine.Network;
using GameCore.Multiplayer;
using Quorvid;
using VelnorHttpService;
using Workbench.Economy;

namespace Workbench.Play;

/// <summary>
/// Two people, each in a game of his own, fight each other on a real match server; the film strip shows both views, one
/// below the other.
/// </summary>
static class DuelBench
{
    const string Ready = "Ready to battle";

    public static void Run(Arguments arguments)
    {
        if (arguments["backend"] is { } backend) Play(arguments, backend);
        else Host(arguments).GetAwaiter().GetResult();
    }

    // ---- The table ----

    static async Task Host(Arguments arguments)
    {
        var file = arguments.Word(0, "FILE.png");
        await using var backend = await BackendHost.Start(
            "--MatchServer", LocalBackend.ProgramFile("Brightfall"), "--StartTrophies", "400", "--ReadyServers", "1");
        List<Duelist> players = [new(arguments, backend.AddressFile, arguments["drop"]), new(arguments, backend.AddressFile)];
        await Task.WhenAll(players.Select(player => player.Meet()));
        await Task.WhenAll(players.Select(player => player.Play()));
        FilmStrip.Below([.. players.Select(player => player.Views)], (int)arguments.Number("width", 360),
            (int)arguments.Number("columns", 12)).Save(file);
        foreach (var player in players) player.Leave();
        Console.WriteLine($"both views in {file}");
    }

    static GameMode ModeIn(Arguments arguments) => arguments["mode"] == "capture" ? GameMode.CaptureArea : GameMode.Clash;

    /// <summary>A player's process as the host sees it.</summary>
    /// <param name="drop">Seconds of play after which the process dies; the player then starts the game again.</param>
    sealed class Duelist(Arguments arguments, string backend, string? drop = null)
    {
        readonly string folder = Directory.CreateTempSubdirectory("brightfall-duel-").FullName;
        Process process = null!;

        /// <summary>The pictures of each of the player's games.</summary>
        public List<string> Views { get; } = [];

        void Start(params ReadOnlySpan<string> more)
        {
            Views.Add(Path.Combine(folder, $"{Views.Count}.png"));
            string[] asked = [.. ((string[])["for", "every", "width", "mode", "log", "delay", "language"]).SelectMany(name =>
                arguments[name] is { } value ? (string[])[$"--{name}", value] : [])];
            process = Process.Start(new ProcessStartInfo(LocalBackend.ProgramFile("Workbench"),
                ["duel", Views[^1], "--backend", backend, "--profile", folder, "--columns", "1000", .. more, .. asked])
            {
                RedirectStandardInput = true, RedirectStandardOutput = true,
            })!;
        }

        /// <summary>Waits until the player sits before the menu.</summary>
        public async Task Meet()
        {
            Start(drop is null ? [] : ["--drop", drop]);
            while (await process.StandardOutput.ReadLineAsync() is { } line)
            {
                if (line == Ready) return;
                Console.WriteLine(line);
            }
            throw new InvalidOperationException("A player could not start the game.");
        }

        public async Task Play()
        {
            await process.StandardInput.WriteLineAsync();
            await Listen();
            if (drop is null) return;
            Start("--returns", "yes");
            await Listen();
        }

        public void Leave() => Directory.Delete(folder, recursive: true);

        async Task Listen()
        {
            while (await process.StandardOutput.ReadLineAsync() is { } line) Console.WriteLine($"{process.Id}: {line}");
            await process.WaitForExitAsync();
        }
    }

    // ---- One of the two ----

    /// <summary>Taps Battle together with the other. After a crash the game itself knows the way back.</summary>
    static void Play(Arguments arguments, string backend)
    {
        using var game = new PlayedGame(arguments, "--backend", backend);
        if (arguments["delay"] is not null)
            game.World.Slot<Network>().Sessions.Detour = server => LinkTo(server, arguments.Number("delay", 0));
        GameProgram.Start(game.World);
        if (arguments["returns"] is not null)
        {
            game.PlayMatch(static () => { }, withDrags: false);
            game.Save();
            return;
        }
        game.Person.WaitForMenu();
        game.Person.WaitFor("others", static () => QV.Status == ConnectionStatus.Connect, 20);
        game.Person.Wait(0.5);
        game.Shoot();
        Console.WriteLine(Ready);
        Console.ReadLine();
        var isOver = game.PlayMatch(withDrags: false, begin: () => game.World.Run(() =>
            MatchmakingManager.StartBattleMatchmaking(ModeIn(arguments))));
        game.Save();
        if (isOver || arguments["drop"] is null) return;
        using var self = Process.GetCurrentProcess();
        self.Kill(); // nobody says goodbye
    }

    /// <summary>A line to the match server that takes its time.</summary>
    static IPEndPoint LinkTo(IPEndPoint server, double delay)
    {
        var link = new RoughLink(server.Port) { Delay = delay };
        new Thread(() =>
        {
            for (; ; Thread.Sleep(1)) link.Run();
        })
        { IsBackground = true }.Start();
        return link.EndPoint;
    }
}
