using System.Diagnostics;
using GameCore.Multiplayer;
using GameData;

namespace Game.Tests.Matches.Finding;

/// <summary>
/// A whole match server on a thread of its own, which ends by itself after its match. All stand in one region: players who
/// have measured theirs pass others over.
/// </summary>
sealed class RunningServer : IDisposable
{
    readonly CancellationTokenSource stop = new();
    readonly Task life;

    public RunningServer(string backend, string region = "EastUs") =>
        life = Task.Run(() => Live(Path.Combine(backend, BackendKeys.File), region));

    public bool HasEnded => life.IsCompleted;

    void Live(string backend, string region)
    {
        using var world = new World(new() { Arguments = ["-batchmode", "-nographics", "--backend", backend] }) { IsRealTime = true };
        world.Run(() => MatchServerPlace.Current.Region = region);
        GameProgram.Start(world);
        for (var last = Stopwatch.GetTimestamp(); !world.IsQuitting && !stop.IsCancellationRequested; Thread.Sleep(5))
        {
            var now = Stopwatch.GetTimestamp();
            world.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
    }

    public void Dispose()
    {
        stop.Cancel();
        life.Wait();
    }
}
