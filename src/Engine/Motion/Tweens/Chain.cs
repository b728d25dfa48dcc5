namespace Engine;

/// <summary>
/// Steps on a common line of time, played once, several times or for ever. Behind every <see cref="Tween"/>; ended
/// chains are used again; <see cref="Life"/> tells their lives apart.
/// </summary>
sealed class Chain(Tweens tweens) : IMotion
{
    public const int Endless = -1;
    public const float Hair = 1e-5f; // frames add up to a duration give or take a rounding

    readonly List<Step> steps = [];
    Motions motions = null!;
    TaskCompletionSource? waiting;
    double origin; // when the present round began
    float cursor, length;
    int id, round;
    bool realTime, muted;
    bool over; // ended, but not yet let go by the loop that runs it

    public int Life { get; private set; } = 1;
    public SceneObject? Owner { get; private set; }

    /// <summary>What the next step moves.</summary>
    public Destroyable? Subject { get; set; }

    public int Rounds { get; set; }
    public bool BackAndForth { get; set; }
    public Action? OnEnd { get; set; }

    public Step Last => steps.Count > 0
        ? steps[^1]
        : throw new InvalidOperationException("There is no tween to change yet.");

    Clock Time => motions.World.Time;

    public void Open(Motions home, SceneObject? owner, Destroyable? subject)
    {
        (motions, Owner, Subject) = (home, owner, subject);
        (cursor, length, round, Rounds) = (0, 0, 0, 1);
        (realTime, muted, over, BackAndForth) = (false, false, false, false);
        origin = Time.Now;
        id = tweens.NextId();
        home.Add(this);
    }

    public bool RealTime
    {
        set
        {
            if (realTime == value) return;
            origin += value ? Time.RealNow - Time.Now : Time.Now - Time.RealNow;
            realTime = value;
        }
    }

    // ---- Building ----

    public Step Add(StepKind kind, float seconds)
    {
        var step = tweens.NewStep();
        (step.Kind, step.Id, step.Start, step.Length) = (kind, id, cursor, Math.Max(0, seconds));
        steps.Add(step);
        length = Math.Max(length, step.End);
        return step;
    }

    public void Delay(float seconds)
    {
        Last.Start += seconds;
        length = Math.Max(length, Last.End);
    }

    /// <summary>The next steps start some time after all that came so far, or at a time of their own.</summary>
    public void MoveOn(float pause) => length = cursor = length + pause;
    public void MoveTo(float time) => cursor = time;

    // ---- Playing ----

    bool IsReturning => BackAndForth && round % 2 == 1;

    public bool Advance(Clock time)
    {
        if (Owner is { IsDestroyed: true }) End(finished: false);
        while (!over)
        {
            var now = (float)((realTime ? time.RealNow : time.Now) - origin);
            if (now < length - Hair)
            {
                Play(now);
                if (over) break;
                return true;
            }
            FinishRound();
            if (length <= Hair && Rounds == Endless) return true; // once a frame is enough
        }
        tweens.Recycle(this);
        return false;
    }

    /// <summary>
    /// Steps that begin in one frame run in order, so each starts from where the one before has ended.
    /// </summary>
    void Play(float now)
    {
        var back = IsReturning;
        var at = back ? length - now : now;
        for (var i = 0; i < steps.Count && !over; i++)
        {
            var step = steps[back ? steps.Count - 1 - i : i];
            if (step.IsOver || (back ? at > step.End + Hair : at < step.Start - Hair)) continue;
            step.Play(at - step.Start, back);
            if (!over && step.Kind == StepKind.Call) Call(step.Call);
        }
    }

    void FinishRound()
    {
        Play(length);
        if (over) return;
        if (++round == Rounds)
        {
            End(finished: true);
            return;
        }
        origin += length;
        foreach (var step in steps) step.Rewind(IsReturning);
    }

    /// <summary>Jumps to the end; an endless chain ends with its present round.</summary>
    public void Complete(bool calls)
    {
        muted = !calls;
        if (Rounds == Endless) Rounds = round + 1;
        while (!over) FinishRound();
    }

    void Call(Action? call)
    {
        if (call is null || muted) return;
        try
        {
            call();
        }
        catch (Exception error)
        {
            motions.World.Logger.Exception(error);
        }
    }

    // ---- Ending ----

    public void End(bool finished)
    {
        if (over) return;
        over = true;
        Life++;
        foreach (var step in steps) step.Release();
        steps.Clear();
        var (end, waiter) = (OnEnd, waiting);
        (OnEnd, waiting, Owner, Subject) = (null, null, null, null);
        if (finished) Call(end);
        waiter?.SetResult();
    }

    public void Abandon() => End(finished: false);

    public Task Ended => (waiting ??= new()).Task;
}
