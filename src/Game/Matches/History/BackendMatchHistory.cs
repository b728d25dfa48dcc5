using System.Text.Json;

namespace GameCore.Multiplayer;

/// <summary>The backend keeps the record, and rewards the players by it.</summary>
public sealed class BackendMatchHistory : IMatchHistory
{
    const int Attempts = 3;

    public Task<HistoryDto> HistoryStart(HistoryStartDto start) => Ask(() => HistoryService.Instance.HistoryStartAsync(start), 1);

    /// <summary>
    /// What the players have won must not get lost with an answer, nor with the backend: the next one finds a note of it.
    /// </summary>
    public async Task<HistoryDto> HistoryEnd(HistoryEndDto end)
    {
        var note = MatchServerPlace.Current.Folder is { } folder
            ? Path.Combine(folder, MatchServerEnvironment.EndFile) : null;
        if (note is not null) Try(() =>
        {
            File.WriteAllBytes($"{note}.new", JsonSerializer.SerializeToUtf8Bytes(end, WireFormat.Options));
            File.Move($"{note}.new", note, overwrite: true);
        });
        var history = await Ask(() => HistoryService.Instance.HistoryEndAsync(end), Attempts);
        if (note is not null) Try(() => File.Delete(note));
        return history;
    }

    static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The note of the match's end: {error.Message}");
        }
    }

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
