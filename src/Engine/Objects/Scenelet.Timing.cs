namespace Engine;

/// <summary>Routines and delayed calls that belong to a component and end with it.</summary>
public abstract partial class Scenelet
{
    List<Routine>? routines;
    List<Scheduled>? delayed;

    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(steps);
        if (IsDestroyed || Self.IsDormant)
        {
            routine.Stop();
            return routine;
        }
        routines ??= [];
        routines.RemoveAll(static r => !r.IsRunning);
        routines.Add(routine);
        Guard(s => routine.Advance(s.World.Scheduler));
        return routine;
    }

    public void StopAllRoutines()
    {
        if (routines is null) return;
        foreach (var routine in routines) routine.Stop();
        routines.Clear();
    }

    /// <summary>Calls back after some seconds of game time, unless the component is destroyed before. Calls don't replace one another.</summary>
    public Scheduled Delay(double seconds, Action call) => Delay(seconds, call, realTime: false);

    /// <summary>The same in real time, whatever the speed of the game.</summary>
    public Scheduled RealDelay(double seconds, Action call) => Delay(seconds, call, realTime: true);

    Scheduled Delay(double seconds, Action call, bool realTime)
    {
        delayed ??= [];
        delayed.RemoveAll(static d => !d.IsPending);
        var scheduled = World.Scheduler.After(seconds, call, realTime);
        delayed.Add(scheduled);
        return scheduled;
    }

    /// <summary>Cancels all pending delayed calls of this component.</summary>
    public void CancelAll()
    {
        if (delayed is null) return;
        foreach (var call in delayed) call.Cancel();
        delayed.Clear();
    }
}
