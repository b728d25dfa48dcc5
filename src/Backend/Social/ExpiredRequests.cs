namespace Backend.Social;

/// <summary>Looks every few seconds for battle requests that were never answered.</summary>
sealed class ExpiredRequests(
    IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<ExpiredRequests> log) : BackgroundService
{
    static readonly TimeSpan round = TimeSpan.FromSeconds(5);
    readonly TaskCompletionSource databaseIsReady = new();

    public void Begin() => databaseIsReady.TrySetResult();

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        try
        {
            await databaseIsReady.Task.WaitAsync(stopping);
            for (; ; await Task.Delay(round, time, stopping)) await Look();
        }
        catch (OperationCanceledException)
        {
            // The backend stops.
        }
    }

    async Task Look()
    {
        await using var scope = scopes.CreateAsyncScope();
        try
        {
            var db = scope.ServiceProvider.GetRequiredService<BackendDb>();
            if (!await db.BattleRequests.AnyAsync(request => request.Status == 0)) return;
            await changes.Make(db, scope.ServiceProvider.GetRequiredService<BattleRequests>().Expire);
            await scope.ServiceProvider.GetRequiredService<News>().Send();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.LogError(error, "Battle requests could not be looked through; the next round tries again.");
        }
    }
}
