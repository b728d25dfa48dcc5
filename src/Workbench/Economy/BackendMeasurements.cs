using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;

namespace Workbench.Economy;

/// <summary>What it costs to serve many players at once: from one file, or from a PostgreSQL database.</summary>
static class BackendMeasurements
{
    /// <summary>A server that lasts as long as the program in it, and is told by the environment.</summary>
    const string OnPostgreSql = "BRIGHTFALL_POSTGRESQL=\"Host=$PGHOST;Port=$PGPORT;Username=$PGUSER;Password=$PGPASSWORD;Database=bench\" exec \"$0\" backend";

    /// <summary>Measures both, one after the other.</summary>
    public static void Compare(Arguments arguments)
    {
        Console.WriteLine("On SQLite:");
        Run(arguments);
        Console.WriteLine("On PostgreSQL:");
        try
        {
            using var other = Process.Start("pg_virtualenv", ["sh", "-c", OnPostgreSql, Environment.ProcessPath!]);
            other.WaitForExit();
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Console.WriteLine("There is none here: install the package postgresql.");
        }
    }

    public static void Run(Arguments arguments) => Task.Run(async () =>
    {
        var start = Stopwatch.StartNew();
        await using var host = await BackendHost.Start("--StartTrophies", "1000");
        using var line = BackendClient.LineTo(host.Keys);
        var first = await BackendClient.NewPlayer(host.Keys, line);
        Console.WriteLine($"start to first answer  {start.ElapsedMilliseconds} ms");

        var count = (int)arguments.Number("players", 200);
        start.Restart();
        var players = await NewPlayers(host, line, count);
        Console.WriteLine($"{count} sign-ups at once  {start.ElapsedMilliseconds} ms, none failed");
        Console.WriteLine($"{count} players at once    p50 ms   p99 ms   a second");
        await Measure("game state", players, 20, player => player.State());
        await Measure("card catalogue", players, 5, player => player.Get<List<CardDto>>("CardClient/GetAllCards"));

        var road = await first.Get<List<TrophyDto>>("TrophyClient/GetTrophies");
        foreach (var step in road.Take(2))
            await Measure($"claim at {step.ReachPoint}", players, 1, player => player.Claim(step));

        var server = BackendClient.MatchServer(host.Keys, line);
        for (var i = 0; i < 3; i++) // the first ones warm it up
            await Measure("matches, start to end", players, 5, async player => await server.CloseMatch(await server.OpenMatch(player), 1, 0));

        await ClaimAtOnce(first, road[2]);
        await OpenChannels(host, players, (int)arguments.Number("channels", 1000));
    }).GetAwaiter().GetResult();

    static Task<BackendClient[]> NewPlayers(BackendHost host, HttpMessageHandler line, int count) =>
        Task.WhenAll(Enumerable.Range(0, count).Select(_ => BackendClient.NewPlayer(host.Keys, line)));

    static async Task Measure(string name, BackendClient[] players, int rounds, Func<BackendClient, Task> ask)
    {
        var whole = Stopwatch.StartNew();
        var times = (await Task.WhenAll(players.Select(async player =>
        {
            var own = new double[rounds];
            for (var round = 0; round < rounds; round++)
            {
                var begin = Stopwatch.GetTimestamp();
                await ask(player);
                own[round] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
            }
            return own;
        }))).SelectMany(own => own).Order().ToArray();
        var rate = times.Length / whole.Elapsed.TotalSeconds;
        var (half, most) = (times[times.Length / 2], times[times.Length * 99 / 100]);
        Console.WriteLine($"{name,-21} {half,8:0.0} {most,8:0.0} {rate,10:0}");
    }

    static async Task ClaimAtOnce(BackendClient player, TrophyDto step)
    {
        var gems = (await player.Purse()).Gems;
        var watch = Stopwatch.StartNew();
        var paid = await Task.WhenAll(Enumerable.Range(0, 100).Select(async _ =>
        {
            try
            {
                await player.Claim(step);
                return 1;
            }
            catch (InvalidOperationException)
            {
                return 0;
            }
        }));
        var time = watch.ElapsedMilliseconds;
        Console.WriteLine(
            $"100 claims at once: {paid.Sum()} answered, {(await player.Purse()).Gems - gems} gems, {time} ms");
    }

    static async Task OpenChannels(BackendHost host, BackendClient[] players, int count)
    {
        // More players than before, each with a line of its own.
        using var line = BackendClient.LineTo(host.Keys);
        var all = players.ToList();
        while (all.Count < count)
            all.AddRange(await NewPlayers(host, line, Math.Min(100, count - all.Count)));
        var before = GC.GetTotalMemory(true);
        using var invoker = new HttpMessageInvoker(line, disposeHandler: false);
        var watch = Stopwatch.StartNew();
        var sockets = await Task.WhenAll(all.Select(async player =>
        {
            var socket = new ClientWebSocket();
            var address = new Uri($"wss://{host.Keys.Channel}/socket/websocket?token={player.Token}&vsn=2.0.0");
            await socket.ConnectAsync(address, invoker, default);
            var join = Encoding.UTF8.GetBytes($$"""["1","1","quorvid:{{player.Id}}","phx_join",{}]""");
            await socket.SendAsync(join, WebSocketMessageType.Text, true, default);
            await socket.ReceiveAsync(new byte[1024], default);
            return socket;
        }));
        var opened = watch.ElapsedMilliseconds;
        var others = await players[0].Get<PotentialMatchablePlayers>("api/info/sessions?min_score=-1&max_score=100000");
        var size = (GC.GetTotalMemory(true) - before) / 1024 / count;
        Console.WriteLine(
            $"{sockets.Length} channels open after {opened} ms, {others.count} others, {size} KB each with both ends");
        foreach (var socket in sockets) socket.Dispose();
    }
}
