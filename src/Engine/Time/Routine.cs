namespace Engine;

/// <summary>What a routine waits for before it goes on: <c>yield return Wait.Seconds(2);</c></summary>
public readonly struct Wait
{
    internal readonly double seconds;
    internal readonly bool realTime;
    internal readonly Func<bool>? condition;

    Wait(double seconds, bool realTime, Func<bool>? condition) =>
        (this.seconds, this.realTime, this.condition) = (seconds, realTime, condition);

    public static Wait Frame => default;

    /// <summary>Game time; infinity waits until the routine is stopped.</summary>
    public static Wait Seconds(double seconds) => new(seconds, false, null);
    public static Wait RealSeconds(double seconds) => new(seconds, true, null);

    /// <summary>Asked once a frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new(0, true, condition);
    public static Wait While(Func<bool> condition) => new(0, true, () => !condition());

    public static implicit operator Wait(Task task) => Until(() => task.IsCompleted);
    public static implicit operator Wait(Routine routine) => Until(() => !routine.IsRunning);
}

/// <summary>
/// A method that goes on over several frames. It runs at once up to its first wait, and ends with its component, or
/// when that is switched off. A routine that stops itself still runs on to its next wait.
/// </summary>
public sealed class Routine : Scheduled
{
    IEnumerator<Wait>? steps;
    Func<bool>? condition;

    internal Routine(IEnumerator<Wait> steps) => this.steps = steps;

    public bool IsRunning { get; private set; } = true;

    public void Stop()
    {
        IsRunning = false;
        IsPending = false;
        (steps, condition) = (null, null); // it may wait in a queue for long
    }

    public override void Cancel() => Stop();

    internal override void Run(Scheduler scheduler)
    {
        if (condition is { } check)
        {
            if (!check())
            {
                scheduler.Add(this, 0, realTime: true);
                return;
            }
            condition = null;
        }
        Advance(scheduler);
    }

    internal void Advance(Scheduler scheduler)
    {
        if (steps is not { } way) return;
        var more = false;
        try
        {
            more = way.MoveNext();
        }
        finally
        {
            if (!more) Stop();
        }
        if (!IsRunning) return;
        var wait = way.Current;
        condition = wait.condition;
        if (!double.IsPositiveInfinity(wait.seconds)) scheduler.Add(this, wait.seconds, wait.realTime);
    }
}
