/// <summary>
/// Waits that ask on a thread of their own, with a limit in milliseconds. Their conditions must not touch the game's
/// objects; for those there is <see cref="_Utilities.AsyncHelper"/>.
/// </summary>
public static class TaskExtensions
{
    /// <exception cref="TimeoutException">The condition was still true when the time was up.</exception>
    public static async Task WaitWhile(Func<bool> condition, int frequency = 25, int timeout = -1)
    {
        using var stop = new CancellationTokenSource();
        try
        {
            await Task.Run(() => Poll(condition, frequency, stop.Token)).WaitAsync(TimeSpan.FromMilliseconds(timeout));
        }
        finally
        {
            stop.Cancel();
        }
    }

    public static Task WaitUntil(Func<bool> condition, int frequency = 25, int timeout = -1) =>
        WaitWhile(() => !condition(), frequency, timeout);

    /// <summary>A condition that fails has nothing left to wait for.</summary>
    static async Task Poll(Func<bool> condition, int frequency, CancellationToken stop)
    {
        try
        {
            while (condition()) await Task.Delay(frequency, stop);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            World.CurrentOrNone?.Logger.Exception(error);
        }
    }
}
