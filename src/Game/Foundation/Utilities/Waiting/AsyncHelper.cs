namespace _Utilities;

/// <summary>Waits that ask on the world's own thread, so their conditions may look at anything.</summary>
public static class AsyncHelper
{
    public delegate bool ConditionHandler();

    /// <summary>Asks at once, then every few milliseconds of real time, until the condition is false.</summary>
    public static async Task WaitWhile(ConditionHandler condition, int pollingRateMs = 50)
    {
        while (condition()) await World.Current.Scheduler.Delay(pollingRateMs / 1000.0, realTime: true);
    }

    public static Task GetCancellationTokenTask(CancellationToken token)
    {
        var cancelled = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        token.Register(cancelled.SetResult);
        return cancelled.Task;
    }
}
