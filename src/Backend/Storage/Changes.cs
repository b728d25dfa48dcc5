using System.Data;
using System.Data.Common;

namespace Backend.Storage;

/// <summary>
/// Every change is one transaction: all of it happens, or nothing. SQLite has one writer at a time, who waits here in
/// line. Elsewhere each player has a line: what one changes may rest on what he has just read. Whoever still meets
/// another one on the same row is told so by the database, and begins anew.
/// </summary>
public sealed class Changes
{
    const int Tries = 10, Lines = 256;
    const string DoubleKey = "23505"; // somebody has just written what was missing a moment ago

    readonly SemaphoreSlim[] lines = [.. Enumerable.Range(0, Lines).Select(_ => new SemaphoreSlim(1))];

    public Task Make(BackendDb db, Func<Task> change) => Make(db, null, async () =>
    {
        await change();
        return true;
    });

    /// <param name="player">Whose change it is; none when it is nobody's in particular.</param>
    public async Task<T> Make<T>(BackendDb db, long? player, Func<Task<T>> change)
    {
        var line = db.Database.IsSqlite() ? lines[0] : player is { } id ? lines[id % Lines] : null;
        db.Database.AutoSavepointsEnabled = false; // whatever fails, all of it begins anew
        for (var attempt = 1; ; attempt++)
        {
            if (line is not null) await line.WaitAsync();
            try
            {
                // A transaction sees the database as it was at its beginning.
                await using var transaction = await db.Database.BeginTransactionAsync(IsolationLevel.RepeatableRead);
                var result = await change();
                await db.SaveChangesAsync();
                await transaction.CommitAsync();
                return result;
            }
            catch (Exception error) when (attempt < Tries && WasInTheWay(error))
            {
                db.ChangeTracker.Clear();
            }
            finally
            {
                line?.Release();
            }
            await Task.Delay(Random.Shared.Next(5 << attempt));
        }
    }

    static bool WasInTheWay(Exception? error) =>
        error is DbException { IsTransient: true } or DbException { SqlState: DoubleKey }
        || error is { InnerException: { } inner } && WasInTheWay(inner);
}
