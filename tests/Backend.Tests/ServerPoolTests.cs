using System.Diagnostics;
using System.Runtime.Versioning;
using Backend.Matchmaking;

namespace Backend.Tests;

/// <summary>Scripts stand in for the game.</summary>
[UnsupportedOSPlatform("windows")]
public sealed class ServerPoolTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("backend-pool-").FullName;

    async Task<TestBackend> StartWith(string what)
    {
        var file = Path.Combine(folder, "server");
        File.WriteAllText(file, $"#!/bin/sh\n{what}\n");
        File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var backend = await TestBackend.Start("--ReadyServers", "4", "--MatchServer", file);
        backend.Service<ServerPool>().Open();
        return backend;
    }

    static async Task<int[]> Until(TestBackend backend, Func<int[], bool> isSo)
    {
        int[] running = [];
        await TestBackend.Until(() =>
        {
            running = [.. backend.Service<ServerPool>().Processes.Select(process => process.Id)];
            if (isSo(running)) return true;
            backend.Time.Advance(TimeSpan.FromSeconds(1));
            return false;
        });
        return running;
    }

    [Fact]
    public async Task It_replaces_a_server_that_dies_and_leaves_none_behind()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There is no shell.");
        await using var backend = await StartWith("exec sleep 300");
        var pool = backend.Service<ServerPool>();
        var first = await Until(backend, running => running.Length == 2);
        Assert.Equal([27100, 27101], pool.Processes.Select(process => process.Port));
        Process.GetProcessById(first[0]).Kill();
        var last = await Until(backend, running => running.Length == 2 && !running.Contains(first[0]));
        var stopping = pool.StoppingAsync(default);
        await Until(backend, _ => stopping.IsCompleted && !last.Any(IsRunning));
    }

    static bool IsRunning(int id)
    {
        try
        {
            using var process = Process.GetProcessById(id);
            return !process.HasExited;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    [Fact]
    public async Task It_tries_a_program_that_never_starts_less_and_less_often()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There is no shell.");
        await using var backend = await StartWith($"echo x >> {folder}/starts; exit 1");
        for (var second = 0; second < 120; second++)
        {
            backend.Time.Advance(TimeSpan.FromSeconds(1));
            await Task.Delay(20);
        }
        Assert.InRange(File.ReadAllLines($"{folder}/starts").Length, 4, 16);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
