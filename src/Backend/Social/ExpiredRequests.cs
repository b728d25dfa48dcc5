using Backend.Hosting;

namespace Backend.Social;

/// <summary>Looks every few seconds for battle requests that were never answered.</summary>
sealed class ExpiredRequests(IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<ExpiredRequests> log)
    : Chore(TimeSpan.FromSeconds(5), scopes, time, log)
{
    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        var requests = services.GetRequiredService<BattleRequests>();
        if (!await requests.IsAnyExpired()) return;
        await changes.Make(db, requests.Expire);
        await services.GetRequiredService<News>().Send();
    }
}
