namespace Backend.Hosting;

/// <summary>Something that the backend sees to every now and then, once there is a database.</summary>
abstract class Chore(TimeSpan round, IServiceScopeFactory scopes, TimeProvider time, ILogger log) : BackgroundService
{
    readonly TaskCompletionSource databaseIsReady = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Who starts a backend wants to play; everything else can wait for a moment.</summary>
    protected TimeSpan FirstPause { get; init; } = TimeSpan.FromSeconds(5);

    protected DateTime Now => time.GetUtcNow().UtcDateTime;

    public void Begin() => databaseIsReady.TrySetResult();

    protected abstract Task Do(IServiceProvider services, BackendDb db);

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        try
        {
            await databaseIsReady.Task.WaitAsync(stopping);
            for (var pause = FirstPause; ; pause = round)
            {
                await Task.Delay(pause, time, stopping);
                if (IsDue) await Try();
            }
        }
        catch (OperationCanceledException)
        {
            // The backend stops.
        }
    }

    /// <summary>Whether there may be something to do, as far as one can tell without the database.</summary>
    protected virtual bool IsDue => true;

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
