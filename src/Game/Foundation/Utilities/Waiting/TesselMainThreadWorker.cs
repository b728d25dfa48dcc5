namespace MultiThreading;

/// <summary>Takes jobs from other threads to the world's own: they run in the next frame, in order.</summary>
public sealed class TesselMainThreadWorker : PersistentAutoSingleton<TesselMainThreadWorker>
{
    readonly Queue<Action> jobs = new();
    readonly Lock gate = new();

    /// <summary>Called before the first scene loads, so that jobs are taken from then on.</summary>
    public static void Init() => _ = Instance;

    /// <summary>Adds a job from any thread. Once the program is ending, nobody is left to do it.</summary>
    public static void AddJob(Action newJob) => Registration<TesselMainThreadWorker>.Current.Instance?.Enqueue(newJob);

    void Enqueue(Action job)
    {
        lock (gate) jobs.Enqueue(job);
    }

    bool TryDequeue(out Action job)
    {
        lock (gate) return jobs.TryDequeue(out job!);
    }

    /// <summary>A job that fails ends this frame's work; those behind it run in the next.</summary>
    protected override void OnUpdate()
    {
        while (TryDequeue(out var job)) job();
    }
}
