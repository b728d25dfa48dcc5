namespace GameCore.Multiplayer;

/// <summary>The backend keeps the record, and rewards the players by it.</summary>
public sealed class BackendMatchHistory : IMatchHistory
{
    const int Attempts = 3;

    public Task<HistoryDto> HistoryStart(HistoryStartDto start) => Ask(() => HistoryService.Instance.HistoryStartAsync(start), 1);

    /// <summary>What the players have won must not get lost with an answer.</summary>
    public Task<HistoryDto> HistoryEnd(HistoryEndDto end) =>
        Ask(() => HistoryService.Instance.HistoryEndAsync(end), Attempts);

    static async Task<HistoryDto> Ask(Func<Task<HttpResultDto<HistoryDto>>> request, int attempts)
    {
        while (true)
        {
            var reply = await request();
            if (reply.Result is { } history) return history;
            var isRefusal = reply.StatusCode is >= 400 and < 500;
            if (--attempts == 0 || isRefusal) throw new InvalidOperationException(reply.Error?.Message);
            await World.Current.Scheduler.Delay(1, realTime: true);
        }
    }
}
