using GameData.Analytics;
using VersionSystem;

namespace Game.Analytics;

/// <summary>
/// Brings the events to the backend, some of them every few seconds. While it is away they are kept in a file of the
/// profile, also beyond the end of the game.
/// </summary>
public sealed class AnalyticsSender
{
    const int Most = 200;
    const double Pause = 3, LongestPause = 60;

    /// <summary>Whoever quits does not wait longer than this.</summary>
    public TimeSpan LastChance { get; set; } = TimeSpan.FromSeconds(1);

    public static AnalyticsSender Current => World.Current.Slot<AnalyticsSender>();

    readonly AnalyticsQueue queue = AnalyticsQueue.Current;
    readonly KeptEvents kept = new(World.Current.Options.ProfileFolder);
    List<AnalyticsEvent> leaving = [];
    bool isStarted;

    /// <summary>Runs from the first call until the game ends.</summary>
    public async void Start()
    {
        if (isStarted) return;
        isStarted = true;
        var world = World.Current;
        queue.Return(await Task.Run(kept.Read));
        world.Quitting += SendTheRest;
        for (var pause = Pause; !world.IsQuitting; pause = await Send() ? Pause : Math.Min(pause * 2, LongestPause))
            await world.Scheduler.Delay(pause, realTime: true);
    }

    async Task<bool> Send()
    {
        leaving = queue.Take(Most, HttpUtils.PlayerKey);
        var isDone = leaving.Count == 0 || await Deliver(leaving);
        if (!isDone) queue.Return(leaving);
        leaving = [];
        queue.Sign(HttpUtils.PlayerKey);
        var rest = queue.Waiting;
        if (!isDone || (kept.Exists && rest.Length == 0)) await Task.Run(() => kept.Write(rest));
        return isDone;
    }

    void SendTheRest()
    {
        queue.Return(leaving); // who has them already passes over them
        var last = queue.Take(Most, HttpUtils.PlayerKey);
        if (last.Count > 0 && !(Task.Run(() => Deliver(last)) is var sent && sent.Wait(LastChance) && sent.Result))
            queue.Return(last);
        queue.Sign(HttpUtils.PlayerKey);
        kept.Write(queue.Waiting);
    }

    /// <summary>Whether the events are off our hands: the backend has them, or will never want them.</summary>
    static async Task<bool> Deliver(List<AnalyticsEvent> events)
    {
        var batch = new AnalyticsBatch
        {
            Build = $"{VersionSettings.Instance.CurrentBuildType} {VersionSettings.Instance.androidVersion}",
            Device = HttpUtils.DeviceId,
            Events = events,
        };
        var address = HttpUtils.ANALYSIS_BASE_URL + AnalyticsBatch.Path;
        var reply = CommandLine.Current.IsDedicatedServer
            ? await GameServerHttpService.PostAsync<int>($"{address}/Server", batch)
            : await HttpService.PostAsync<int>(address, batch);
        return reply.Error is null || reply.StatusCode is 400 or 403 or 413;
    }
}
