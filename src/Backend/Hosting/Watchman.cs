namespace Backend.Hosting;

/// <summary>Ends the backend when the last game of this machine has gone. Games hold a file while they run.</summary>
sealed class Watchman(BackendSettings settings, IHostApplicationLifetime host, TimeProvider time) : BackgroundService
{
    // Whoever restarts the game finds everything as it was.
    const int RoundsToWait = 6;
    static readonly TimeSpan round = TimeSpan.FromSeconds(5);

    /// <summary>A game of another build doesn't wait for that.</summary>
    public static void Map(IEndpointRouteBuilder owner) =>
        owner.MapPost(BackendAddress.End, static (IHostApplicationLifetime host) => host.StopApplication());

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        var file = Path.Combine(settings.Folder, "in-use");
        using var clock = new PeriodicTimer(round, time);
        for (var unused = 0; unused < RoundsToWait; unused = IsHeld(file) ? 0 : unused + 1)
            if (!await Next(clock, stopping)) return;
        host.StopApplication();
    }

    static async Task<bool> Next(PeriodicTimer clock, CancellationToken stopping)
    {
        try
        {
            return await clock.WaitForNextTickAsync(stopping);
        }
        catch (OperationCanceledException)
        {
            return false;
        }
    }

    static bool IsHeld(string file)
    {
        try
        {
            using var free = new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return false;
        }
        catch (DirectoryNotFoundException)
        {
            return false; // with its folder everything is gone
        }
        catch (IOException)
        {
            return true;
        }
    }
}
