namespace Backend.Hosting;

/// <summary>Something that the backend sees to every now and then, as soon as there is a database.</summary>
abstract class Chore(TimeSpan round, IServiceScopeFactory scopes, TimeProvider time, ILogger log) : BackgroundService
{
    readonly TaskCompletionSource databaseIsReady = new(TaskCreationOptions.RunContinuationsAsynchronously);

    protected DateTime Now => time.GetUtcNow().UtcDateTime;

    public void Begin() => databaseIsReady.TrySetResult();

    protected abstract Task Do(IServiceProvider services, BackendDb db);

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        try
        {
            await databaseIsReady.Task.WaitAsync(stopping);
            for (; ; await Task.Delay(round, time, stopping)) await Try();
        }
        catch (OperationCanceledException)
        {
            // The backend stops.
        }
    }

    async Task Try()
    {
        await using var scope = scopes.CreateAsyncScope();
        try
        {
            await Do(scope.ServiceProvider, scope.ServiceProvider.GetRequiredService<BackendDb>());
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.LogError("{Chore} failed, and is tried again later: {Reason}", GetType().Name, error.Message);
        }
    }
}
