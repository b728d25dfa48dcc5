using Backend.Hosting;

namespace Backend.Reports;

/// <summary>
/// Deletes what games have told, once nobody looks at it any more, a small portion at a time: players who change something
/// meanwhile hardly wait.
/// </summary>
sealed class OutdatedReports(
    BackendSettings settings, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<OutdatedReports> log)
    : Chore(TimeSpan.FromHours(1), scopes, time, log)
{
    const int Portion = 1000;

    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        var end = Now.AddDays(-settings.ReportDays);

        // The oldest have the lowest numbers, so nothing is searched.
        await Delete(db, db.PlayerEvents.OrderBy(evnt => evnt.Id).Take(Portion).Where(evnt => evnt.ReceivedAt < end));
        await Delete(db, db.Reports.OrderBy(report => report.Id).Take(Portion).Where(report => report.At < end));
    }

    async Task Delete<T>(BackendDb db, IQueryable<T> oldest)
    {
        while (await changes.Make(db, player: null, () => oldest.ExecuteDeleteAsync()) == Portion) { }
    }
}
