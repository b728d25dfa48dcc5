namespace Engine;

/// <summary>Brings every await back to the thread that steps the world.</summary>
sealed class WorldContext(World world) : SynchronizationContext
{
    readonly Lock gate = new();
    List<(SendOrPostCallback Call, object? State)> posted = [], running = [];

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (gate) posted.Add((call, state));
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Current == this) call(state);
        else throw new NotSupportedException("A world never waits for another thread.");
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what was posted before this call.</summary>
    public void Run()
    {
        lock (gate)
        {
            if (posted.Count == 0) return;
            (posted, running) = (running, posted);
        }
        foreach (var (call, state) in running)
        {
            try
            {
                call(state);
            }
            catch (Exception error)
            {
                world.Logger.Exception(error);
            }
        }
        running.Clear();
    }
}
