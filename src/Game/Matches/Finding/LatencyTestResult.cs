using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace GameCore.Multiplayer;

/// <summary>How far the regions were when the player measured them last. Opponents are met where it is near for both.</summary>
public sealed class LatencyTestResult : Saveable<LatencyTestResult>
{
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(1200);
    static readonly byte[] probe = [0xFF, 0xFF, 0, 0];

    public List<LatencyRegion> Latencies = [];
    public long LastLatencyCheckTimeStamp;

    /// <summary>Asks one region after the other. Without a list from the backend, what was known stays.</summary>
    public static async Task TestLatenciesAsync()
    {
        if ((await TicketService.GetLatencyServers()).Result is not { Count: > 0 } servers) return;
        var latencies = new List<LatencyRegion>();
        foreach (var server in servers.DistinctBy(static server => server.Region))
        {
            var address = SessionList.AddressOf(server.Address, server.BesideBackend);
            latencies.Add(new() { region = server.Region, latency = await Task.Run(() => Ping(address)) });
        }
        foreach (var known in latencies)
            AnalyticManager.Matchmaking.HandlePlayFabActiveRegionNameAndPing(known.region, known.latency);
        Data.Latencies = latencies;
        Data.LastLatencyCheckTimeStamp = new DateTimeOffset(World.Current.Time.UtcNow).ToUnixTimeSeconds();
        Data.Save();
        MatchmakingManager.CurrentPlayfabRegion = Nearest(latencies);
        Log.Info($"Latencies: {string.Join(", ", latencies.Select(static known => $"{known.region} {known.latency} ms"))}");
    }

    /// <summary>Empty when nobody has answered.</summary>
    public static string Nearest(IEnumerable<LatencyRegion> latencies) =>
        latencies.Where(static known => known.latency > 0).MinBy(static known => known.latency)?.region ?? "";

    /// <summary>Milliseconds there and back; 0 when there is no answer.</summary>
    static async Task<int> Ping(string address)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        using var limit = new CancellationTokenSource(patience);
        try
        {
            await socket.ConnectAsync(IPEndPoint.Parse(address), limit.Token);
            var start = Stopwatch.GetTimestamp();
            await socket.SendAsync(probe, limit.Token);
            await socket.ReceiveAsync(new byte[probe.Length], limit.Token);
            return Math.Max(1, (int)Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or FormatException)
        {
            return 0;
        }
    }
}

/// <summary>Stands in the menu: measures the regions once, while the player looks around.</summary>
public sealed class LatencyTest : Scenelet
{
    protected override void OnStart()
    {
        if (HttpUtils.HasToken() && MatchmakingManager.CurrentPlayfabRegion.Length == 0) _ = LatencyTestResult.TestLatenciesAsync();
    }
}
