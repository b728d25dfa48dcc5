namespace GameCore.UI;

/// <summary>How screens wait for the backend. A button that does so tells the player of a <see cref="Refusal"/>.</summary>
public static class Ask
{
    const int Most = 6;

    /// <summary>Waits for a request that calls back.</summary>
    /// <exception cref="Refusal">The backend has refused, or not answered.</exception>
    public static Task<T> For<T>(Action<Action<T>, OnError> request)
    {
        var answer = new TaskCompletionSource<T>();
        request(answer.SetResult, error => answer.SetException(new Refusal(error.Error?.Reason)));
        return answer.Task;
    }

    /// <summary>
    /// Asks again as long as no answer comes, for a while: the backend may be on its way back. Only for what it does once,
    /// however often it is asked.
    /// </summary>
    public static async Task<HttpResultDto<T>> UntilAnswered<T>(Func<Task<HttpResultDto<T>>> request)
    {
        for (var tries = 1; ; tries++)
        {
            var reply = await request();
            if (reply.Result is not null || reply.StatusCode != 0 || tries == Most) return reply;
            await World.Current.Scheduler.Delay(0.5 * tries, realTime: true);
        }
    }
}
