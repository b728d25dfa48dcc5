namespace _Utilities;

public static class AsyncHelper
{
    public delegate bool ConditionHandler();

    /// <summary>Waits in real time until the condition is false, on the world's thread.</summary>
    public static async Task WaitWhile(ConditionHandler condition, int pollingRateMs = 50)
    {
        while (condition()) await World.Current.Scheduler.Delay(pollingRateMs / 1000.0, realTime: true);
    }
}
