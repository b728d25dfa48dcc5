namespace GameCore.UI;

/// <summary>
/// How screens wait for the backend. As long as no answer comes they ask again, for a while: it may be on its way back. So
/// this is for questions, and for what the backend does once, however often it is asked. Nobody asks for somebody else: when another
/// player signs in, it stays without an answer.
/// </summary>
public static class Ask
{
    const int Most = 9;

    /// <summary>Waits for a request that calls back. A button that does so tells the player why he was refused.</summary>
    /// <exception cref="Refusal">The backend has refused, or not answered.</exception>
    public static async Task<T> For<T>(Action<Action<T>, OnError> request) => (await UntilAnswered(() =>
    {
        var answer = new TaskCompletionSource<HttpResultDto<T>>();
        request(result => answer.SetResult(new() { StatusCode = 200, Result = result }), error => answer.SetResult(new()
        {
            StatusCode = error.Error?.ErrorType == HttpErrorType.NetworkError ? 0 : error.StatusCode, Error = error.Error,
        }));
        return answer.Task;
    })).OrRefuse();

    public static async Task<HttpResultDto<T>> UntilAnswered<T>(Func<Task<HttpResultDto<T>>> request)
    {
        var player = HttpUtils.PlayerKey;
        for (var tries = 1; ; tries++)
        {
            var reply = await request();
            if (reply.Result is not null || reply.StatusCode != 0 || tries == Most) return reply;
            do await World.Current.Scheduler.Delay(0.5 * tries, realTime: true);
            while (NoConnectionPanel.Instance is not null); // he reads that the line is dead, and nothing is given up until it is back
            if (HttpUtils.PlayerKey != player) return reply;
        }
    }
}
