using System.Diagnostics;
using System.Net;
using System.Text.Json;
using Engine.Desktop;
using Engine.Network;
using GameCore.Multiplayer;
using GameData;
using VelnorHttpService;
using Workbench.Economy;
using GameMode = GameCore.Multiplayer.GameMode;

namespace Workbench.Play;

/// <summary>
/// Two people, each in a game of his own, fight each other on a real match server; the film strip shows both views, one
/// below the other.
/// </summary>
static class DuelBench
{
    const string Introduction = "I am ";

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
        var ids = await Task.WhenAll(players.Select(player => player.Meet()));
        var server = await FindServer(backend.Keys, new(Guid.NewGuid().ToString(), [.. ids], IsFriendly: false, (int)ModeIn(arguments)));
        Console.WriteLine($"players {ids[0]} and {ids[1]} meet on {server.HostName}");

        using var stop = new CancellationTokenSource();
        await Task.WhenAll(players.Select(player =>
        {
            var link = new RoughLink(IPEndPoint.Parse(server.Endpoint).Port) { Delay = arguments.Number("delay", 0) };
            _ = Task.Factory.StartNew(() => Run(link, stop.Token), TaskCreationOptions.LongRunning);
            return player.Play(server with { Endpoint = $"{link.EndPoint}" });
        }));
        await stop.CancelAsync();
        FilmStrip.Below([.. players.Select(player => player.Views)], (int)arguments.Number("width", 360),
            (int)arguments.Number("columns", 12)).Save(file);
        foreach (var player in players) player.Leave();
        Console.WriteLine($"both views in {file}");
    }

    static GameMode ModeIn(Arguments arguments) => arguments["mode"] == "capture" ? GameMode.CaptureArea : GameMode.Clash;

    /// <summary>A server takes some seconds to start.</summary>
    static async Task<ListedSession> FindServer(BackendKeys keys, AllocateServer match)
    {
        using var line = BackendClient.LineTo(keys);
        var asking = BackendClient.MatchServer(keys, line);
        for (var patience = Stopwatch.StartNew(); ; await Task.Delay(500))
        {
            try
            {
                return await asking.Post<ListedSession>(SessionPaths.Allocate, match);
            }
            catch (InvalidOperationException) when (patience.Elapsed < TimeSpan.FromSeconds(30)) { }
        }
    }

    static void Run(RoughLink link, CancellationToken stop)
    {
        for (; !stop.IsCancellationRequested; Thread.Sleep(1)) link.Run();
        link.Dispose();
    }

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
            string[] asked = [.. ((string[])["for", "every", "width", "mode", "log"]).SelectMany(name =>
                arguments[name] is { } value ? (string[])[$"--{name}", value] : [])];
            process = Process.Start(new ProcessStartInfo(LocalBackend.ProgramFile("Workbench"),
                ["duel", Views[^1], "--backend", backend, "--profile", folder, "--columns", "1000", .. more, .. asked])
            {
                RedirectStandardInput = true, RedirectStandardOutput = true,
            })!;
        }

        /// <summary>Waits until the player has an account.</summary>
        public async Task<long> Meet()
        {
            Start(drop is null ? [] : ["--drop", drop]);
            while (await process.StandardOutput.ReadLineAsync() is { } line)
            {
                if (line.StartsWith(Introduction, StringComparison.Ordinal)) return long.Parse(line[Introduction.Length..]);
                Console.WriteLine(line);
            }
            throw new InvalidOperationException("A player could not start the game.");
        }

        public async Task Play(ListedSession server)
        {
            await process.StandardInput.WriteLineAsync(JsonSerializer.Serialize(server));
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

    /// <summary>Tells who it is, hears where the match is, and plays. After a crash the game itself knows the way back.</summary>
    static void Play(Arguments arguments, string backend)
    {
        using var game = new PlayedGame(arguments, "--backend", backend);
        GameProgram.Start(game.World);
        if (arguments["returns"] is not null)
        {
            game.PlayMatch(static () => { }, withDrags: false);
            game.Save();
            return;
        }
        game.Person.WaitForScene("MainScene");
        game.Person.WaitFor("an account", static () => UserCardManager.Instance?.GameState is not null, 20);
        game.Person.Wait(0.5);
        game.Shoot();
        game.World.Run(static () => Console.WriteLine($"{Introduction}{UserCardManager.Instance!.GameState!.UserId}"));
        var server = JsonSerializer.Deserialize<ListedSession>(Console.ReadLine()!)!;
        var isOver = game.PlayMatch(withDrags: false, begin: () => game.World.Run(() =>
            MatchmakingManager.JoinAssignedServer(SessionList.Read(server), ModeIn(arguments))));
        game.Save();
        if (isOver || arguments["drop"] is null) return;
        using var self = Process.GetCurrentProcess();
        self.Kill(); // nobody says goodbye
    }
}
