using System.Diagnostics;
using System.Net.Security;
using System.Net.WebSockets;
using System.Text;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;

namespace Workbench.Economy;

/// <summary>What it costs to serve many players at once from one file.</summary>
static class BackendMeasurements
{
    const string App = "api/services/app/";

    public static void Run(Arguments arguments) => Task.Run(async () =>
    {
        var start = Stopwatch.StartNew();
        await using var host = await BackendHost.Start("--StartTrophies", "1000");
        using var line = BackendClient.LineTo(host.Keys);
        var first = await BackendClient.NewPlayer(host.Keys, line);
        Console.WriteLine($"start to first answer  {start.ElapsedMilliseconds} ms");

        var count = (int)arguments.Number("players", 200);
        var players = await Task.WhenAll(Enumerable.Range(0, count).Select(_ => BackendClient.NewPlayer(host.Keys, line)));
        Console.WriteLine($"{count} players at once    p50 ms   p99 ms   a second");
        await Measure("game state", players, 20, player => player.State());
        await Measure("card catalogue", players, 5, player => player.Get<List<CardDto>>(App + "CardClient/GetAllCards"));

        var road = await first.Get<List<TrophyDto>>(App + "TrophyClient/GetTrophies");
        foreach (var step in road.Take(2))
            await Measure($"claim at {step.ReachPoint}", players, 1, player => player.Post<ObtainResponseDto>(App + "TrophyClient/ObtainTrophy", new ObtainTrophyInput { Id = step.Id }));

        var server = BackendClient.MatchServer(host.Keys, line);
        var matches = new System.Collections.Concurrent.ConcurrentQueue<string>();
        await Measure("match start", players, 1, async player =>
        {
            var token = (await player.State()).MatchToken!;
            matches.Enqueue((await server.Post<HistoryDto>(App + "History/HistoryStart", new HistoryStartDto
            {
                Teams = [new() { UserTokens = [token] }, new() { UserTokens = [HistoryTeamInformation.Bot], Team = Team.Red }],
            })).Token!);
        });
        await Measure("match end", players, 1, _ => server.Post<HistoryDto>(App + "History/HistoryEnd", new HistoryEndDto
        {
            Token = matches.TryDequeue(out var token) ? token : "", TeamBlueRecord = new() { CrownCount = 1 }, TeamRedRecord = new(),
        }));

        await ClaimAtOnce(first, road[2]);
        await OpenChannels(host, players, (int)arguments.Number("channels", 1000));
    }).GetAwaiter().GetResult();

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
        Console.WriteLine($"{name,-21} {times[times.Length / 2],8:0.0} {times[times.Length * 99 / 100],8:0.0} {times.Length / whole.Elapsed.TotalSeconds,10:0}");
    }

    static async Task ClaimAtOnce(BackendClient player, TrophyDto step)
    {
        var gems = (await player.Purse()).Gems;
        var watch = Stopwatch.StartNew();
        var paid = await Task.WhenAll(Enumerable.Range(0, 100).Select(async _ =>
        {
            try
            {
                await player.Post<ObtainResponseDto>(App + "TrophyClient/ObtainTrophy", new ObtainTrophyInput { Id = step.Id });
                return 1;
            }
            catch (InvalidOperationException)
            {
                return 0;
            }
        }));
        Console.WriteLine($"100 claims of one reward at once: {paid.Sum()} paid, {(await player.Purse()).Gems - gems} gems, {watch.ElapsedMilliseconds} ms");
    }

    static async Task OpenChannels(BackendHost host, BackendClient[] players, int count)
    {
        // More players than before, each with a line of its own.
        using var line = BackendClient.LineTo(host.Keys);
        var all = players.ToList();
        while (all.Count < count)
            all.AddRange(await Task.WhenAll(Enumerable.Range(0, Math.Min(100, count - all.Count)).Select(_ => BackendClient.NewPlayer(host.Keys, line))));
        var before = GC.GetTotalMemory(true);
        using var invoker = new HttpMessageInvoker(line, disposeHandler: false);
        var watch = Stopwatch.StartNew();
        var sockets = await Task.WhenAll(all.Select(async player =>
        {
            var socket = new ClientWebSocket();
            await socket.ConnectAsync(new($"wss://{host.Keys.Channel}/socket/websocket?token={player.Token}&vsn=2.0.0"), invoker, default);
            await socket.SendAsync(Encoding.UTF8.GetBytes($"""["1","1","quorvid:{player.Id}","phx_join",{"{}"}]"""), WebSocketMessageType.Text, true, default);
            await socket.ReceiveAsync(new byte[1024], default);
            return socket;
        }));
        var opened = watch.ElapsedMilliseconds;
        var others = (await players[0].Get<PotentialMatchablePlayers>("api/info/sessions?min_score=-1&max_score=100000")).count;
        Console.WriteLine($"{sockets.Length} channels open after {opened} ms, {others} others counted, {(GC.GetTotalMemory(true) - before) / 1024 / count} KB each with both ends");
        foreach (var socket in sockets) socket.Dispose();
    }
}
