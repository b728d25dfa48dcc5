using System.Data;
using System.Data.Common;

namespace Backend.Storage;

/// <summary>
/// Every change is one transaction: all of it happens, or nothing. SQLite has one writer at a time, who waits here in
/// line; elsewhere the database tells when two changes got in each other's way, and the later one begins anew.
/// </summary>
public sealed class Changes
{
    const int Tries = 10;
    readonly SemaphoreSlim line = new(1);

    public Task Make(BackendDb db, Func<Task> change) => Make(db, async () =>
    {
        await change();
        return true;
    });

    public async Task<T> Make<T>(BackendDb db, Func<Task<T>> change)
    {
        var isSqlite = db.Database.IsSqlite();
        for (var attempt = 1; ; attempt++)
        {
            if (isSqlite) await line.WaitAsync();
            try
            {
                await using var transaction = await db.Database.BeginTransactionAsync(IsolationLevel.Serializable);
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
                if (isSqlite) line.Release();
            }
            await Task.Delay(Random.Shared.Next(5 * attempt));
        }
    }

    static bool WasInTheWay(Exception? error) =>
        error is DbException { IsTransient: true } || error is { InnerException: { } inner } && WasInTheWay(inner);
}
