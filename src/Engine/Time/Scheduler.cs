namespace Engine;

/// <summary>Something that will happen once its time has come: a delayed call or a routine's next stretch.</summary>
public abstract class Scheduled
{
    internal double due;
    internal long order;

    public bool IsPending { get; internal set; }

    internal abstract void Run(Scheduler scheduler);

    public virtual void Cancel() => IsPending = false;
}

/// <summary>
/// Delayed calls and waiting routines in one queue for game time and one for real time: by due time, then by order of
/// scheduling. What is due at once runs in the next frame.
/// </summary>
public sealed class Scheduler(World world)
{
    readonly PriorityQueue<Scheduled, (double Due, long Order)> game = new(), real = new();
    readonly List<(Scheduled Item, bool Real)> nextFrame = [];
    long orders;

    public Scheduled After(double seconds, Action call, bool realTime = false)
    {
        var item = new DelayedCall(call);
        Add(item, seconds, realTime);
        return item;
    }

    /// <summary>A task that ends after some seconds, on this world's thread.</summary>
    public Task Delay(double seconds, bool realTime = false)
    {
        var source = new TaskCompletionSource();
        After(seconds, source.SetResult, realTime);
        return source.Task;
    }

    public Task NextFrame() => Delay(0);

    internal void Add(Scheduled item, double seconds, bool realTime)
    {
        item.IsPending = true;
        item.order = orders++;
        // To the microsecond: two ways to the same moment must not differ by how they were added up.
        // What is no number is due at once: it would stand before all others for ever.
        item.due = Math.Round((realTime ? world.Time.RealNow : world.Time.Now) + double.MaxNumber(0, seconds), 6);
        if (seconds > 0) Queue(item, realTime);
        else nextFrame.Add((item, realTime));
    }

    void Queue(Scheduled item, bool realTime) => (realTime ? real : game).Enqueue(item, (item.due, item.order));

    internal void Run()
    {
        foreach (var (item, isReal) in nextFrame) Queue(item, isReal);
        nextFrame.Clear();
        Run(game, world.Time.Now);
        Run(real, world.Time.RealNow);
    }

    void Run(PriorityQueue<Scheduled, (double Due, long Order)> queue, double now)
    {
        while (queue.TryPeek(out var item, out var key) && key.Due <= now + 1e-6)
        {
            queue.Dequeue();
            if (!item.IsPending || item.order != key.Order) continue; // cancelled, or scheduled anew since
            item.IsPending = false;
            try
            {
                item.Run(this);
            }
            catch (Exception error)
            {
                item.Cancel(); // or whoever waits for it would wait for ever
                world.Logger.Exception(error);
            }
        }
    }

    sealed class DelayedCall(Action call) : Scheduled
    {
        Action? call = call;

        internal override void Run(Scheduler scheduler) => call?.Invoke();

        /// <summary>It stays in the queue until its time has come, but keeps nothing in memory.</summary>
        public override void Cancel()
        {
            base.Cancel();
            call = null;
        }
    }
}
