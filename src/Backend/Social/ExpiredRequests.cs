using Backend.Hosting;

namespace Backend.Social;

/// <summary>Looks every few seconds for battle requests that were never answered.</summary>
sealed class ExpiredRequests(IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<ExpiredRequests> log)
    : Chore(TimeSpan.FromSeconds(5), scopes, time, log)
{
    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        if (!await db.BattleRequests.AnyAsync(request => request.Status == 0)) return;
        await changes.Make(db, services.GetRequiredService<BattleRequests>().Expire);
        await services.GetRequiredService<News>().Send();
    }
}
