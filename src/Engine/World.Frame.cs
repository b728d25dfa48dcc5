namespace Engine;

/// <summary>The moments of a frame at which a part of the engine does its work, in their order.</summary>
public enum Phase
{
    /// <summary>Pointers and keys reach the interface, before any component is updated.</summary>
    Input,
    /// <summary>At the start of every tick of real time: packets arrive and are dispatched.</summary>
    Receive,
    /// <summary>In every fixed step, after the components' own: owners simulate what they own.</summary>
    Simulate,
    /// <summary>At the end of every tick of real time: state is sampled and sent.</summary>
    Send,
    /// <summary>After all updates: tweens, animators, particles.</summary>
    Animate,
    /// <summary>After all late updates: interface layout, cameras.</summary>
    Layout,
}

/// <summary>How time passes in a world: frames, and the fixed steps and ticks that fall into them.</summary>
public sealed partial class World
{
    readonly List<Action>[] phases = [.. Enum.GetValues<Phase>().Select(_ => new List<Action>())];
    double ticks, steps, frameSeconds;
    Action? runFrame;

    /// <summary>
    /// Frames follow a real clock, so loads take the time they take. Otherwise each ends by the next step, and the same
    /// seed gives the same match.
    /// </summary>
    public bool IsRealTime { get; set; }

    /// <summary>Has a part of the engine called at its moment of every frame or tick, after those that came before it.</summary>
    public void On(Phase phase, Action work) => phases[(int)phase].Add(work);

    /// <summary>One frame that took some seconds of real time, with the fixed steps and ticks that fall into it.</summary>
    public void Frame(double seconds)
    {
        frameSeconds = seconds;
        Run(runFrame ??= RunFrame);
    }

    /// <summary>Lets real time pass in which nothing runs, as on a phone that is asleep.</summary>
    public void Sleep(double seconds)
    {
        Time.Sleep(seconds);
        if (isAskedToQuit) Quit();
    }

    /// <summary>One frame of exactly one fixed step.</summary>
    public void Step() => Frame(0.02);

    /// <summary>Steps the world through some seconds as fast as it can.</summary>
    public void Advance(double seconds)
    {
        for (var left = (int)Math.Round(seconds / 0.02); left > 0; left--) Step();
    }

    void RunFrame()
    {
        if (isAskedToQuit) Quit();
        Time.Advance(frameSeconds);
        context.Run();
        Scenes.Advance();
        Run(Phase.Input);

        ticks += frameSeconds / 0.02;
        for (; ticks >= 1 - 1e-6; ticks--)
        {
            Run(Phase.Receive);
            for (steps += Time.Scale; steps >= 1 - 1e-6; steps--)
            {
                Hooks.Start();
                Time.FixedSteps++;
                Hooks.FixedStep();
                Run(Phase.Simulate);
            }
            Run(Phase.Send);
        }

        Hooks.Start();
        Hooks.Update();
        Scheduler.Run();
        Run(Phase.Animate);
        Hooks.LateUpdate();
        Run(Phase.Layout);
        context.Run();
    }

    void Run(Phase phase)
    {
        var work = phases[(int)phase];
        for (var i = 0; i < work.Count; i++)
        {
            try
            {
                work[i]();
            }
            catch (Exception error)
            {
                Logger.Exception(error);
            }
        }
    }
}
