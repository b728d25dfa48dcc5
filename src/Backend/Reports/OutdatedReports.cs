using Backend.Hosting;

namespace Backend.Reports;

/// <summary>
/// Deletes what games have told, once nobody looks at it any more or there is too much of it: the oldest first, and a small
/// portion at a time, so that players who change something meanwhile hardly wait.
/// </summary>
sealed class OutdatedReports(
    BackendSettings settings, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<OutdatedReports> log)
    : Chore(TimeSpan.FromMinutes(10), scopes, time, log)
{
    const int Portion = 1000;

    /// <summary>What matters here of a row. Its size is that of its text, with something for the rest.</summary>
    sealed class Kept
    {
        public long Id { get; init; }
        public DateTime At { get; init; }
        public long Size { get; init; }
    }

    sealed class Book(Func<BackendDb, IQueryable<Kept>> rows, Func<BackendDb, long, Task<int>> deleteUpTo)
    {
        public IQueryable<Kept> RowsOf(BackendDb db) => rows(db);
        public Task<int> DeleteUpTo(BackendDb db, long id) => deleteUpTo(db, id);

        /// <summary>How much it holds, up to the last row that was counted.</summary>
        public long Size, Counted;
    }

    readonly Book[] books =
    [
        new(static db => db.PlayerEvents.Select(static evnt => new Kept
            {
                Id = evnt.Id, At = evnt.ReceivedAt,
                Size = evnt.Details.Length + evnt.Name.Length + evnt.Build.Length + evnt.Device.Length + evnt.Service.Length + evnt.Project.Length + 150,
            }),
            static (db, last) => db.PlayerEvents.Where(evnt => evnt.Id <= last).ExecuteDeleteAsync()),
        new(static db => db.Reports.Select(static report => new Kept { Id = report.Id, At = report.At, Size = report.Content.Length + 50 }),
            static (db, last) => db.Reports.Where(report => report.Id <= last).ExecuteDeleteAsync()),
    ];

    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        foreach (var book in books)
        {
            var news = book.RowsOf(db).Where(row => row.Id > book.Counted);
            if (await news.MaxAsync(static row => (long?)row.Id) is { } last)
            {
                book.Size += await news.Where(row => row.Id <= last).SumAsync(static row => row.Size);
                book.Counted = last;
            }
            while (await DeleteOldest(book, db) == Portion) { }
        }
    }

    async Task<int> DeleteOldest(Book book, BackendDb db)
    {
        var (end, most) = (Now.AddDays(-settings.ReportDays), settings.ReportMegabytes * 1_000_000L);
        var oldest = await book.RowsOf(db).OrderBy(static row => row.Id).Take(Portion).ToListAsync();
        var outdated = oldest.TakeWhile(row =>
        {
            if (row.At >= end && book.Size <= most) return false;
            book.Size -= row.Size;
            return true;
        }).ToList();
        if (outdated.Count > 0) await changes.Make(db, player: null, () => book.DeleteUpTo(db, outdated[^1].Id));
        return outdated.Count;
    }
}
