namespace Engine;

enum StepKind { To, By, Punch, Shake, Run, Call }

/// <summary>
/// One motion within a chain: an aspect on its way from one value to another, or swinging around one; or a call.
/// </summary>
sealed class Step(Tweens tweens)
{
    public StepKind Kind;

    /// <summary>The chain's number, by which it owns what it moves.</summary>
    public int Id;

    public Destroyable? Target;
    public Aspect? Aspect;
    public Vector4 Goal, Arc;
    public Axis Axes = Axis.All;
    public Ease? Ease;
    public int Swings;
    public float Spring, Start, Length;
    public bool Fades;
    public Action? Call;
    public Func<float>? Source;
    public Action<float>? Sink;

    Channel? channel;
    Vector4 from, done;
    bool begun;

    public float End => Start + Length;

    /// <summary>Whether it has reached its end in this round, in the direction that the round goes.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Prepares for another round, which begins at its end when it runs backwards.</summary>
    public void Rewind(bool back)
    {
        IsOver = false;
        if (Kind == StepKind.By && channel is not null) done = back ? Goal : default;
    }

    public void Play(float time, bool back)
    {
        var t = back ? time <= Chain.Hair ? 0 : Math.Min(time / Length, 1)
            : time >= Length - Chain.Hair ? 1 : Math.Max(time / Length, 0);
        IsOver = back ? t <= 0 : t >= 1;
        if (!begun) Begin();
        var eased = t is 0 or 1 ? t : (Ease ?? tweens.DefaultEase).At(t);
        Sink?.Invoke(from.X + (Goal.X - from.X) * eased);
        if (channel is null || channel.Target.IsDestroyed) return;
        switch (Kind)
        {
            case StepKind.To:
                Move(Aspect!.Mix(from, Goal, eased) + Arc * Swing.Hop(t, Swings));
                break;
            case StepKind.By:
                var way = Goal * eased;
                channel.Push(way - done);
                done = way;
                break;
            default:
                var off = Goal * (Kind == StepKind.Punch
                    ? new Vector4(Swing.Punch(eased, Swings, Spring))
                    : Swing.Shake(eased, Swings, Spring, Id) * (Fades ? 1 - t : 1));
                channel.Ride(off - done);
                done = off;
                break;
        }
    }

    void Begin()
    {
        begun = true;
        if (Source is not null) from = new(Source());
        if (Target is not { IsDestroyed: false } target) return;
        channel = tweens.Open(target, Aspect!.Core);
        if (Kind == StepKind.To)
        {
            channel.Own(Id, Aspect.Lanes(Axes));
            from = Aspect.Outward(target, channel.Rest);
        }
        else if (Kind != StepKind.By) channel.Mount();
    }

    void Move(Vector4 moved)
    {
        var target = channel!.Target;
        if (!ReferenceEquals(Aspect, channel.Aspect)) // the other numbers stay where they are, seen from outside
            moved = Aspect!.Inward(target, Axes == Axis.All ? moved
                : Channel.Select(Aspect.Lanes(Axes), moved, Aspect.Outward(target, channel.Rest)));
        channel.Move(Id, moved);
    }

    /// <summary>Leaves its aspect and goes back to be used again.</summary>
    public void Release()
    {
        if (channel is not null)
        {
            if (Kind is StepKind.Punch or StepKind.Shake) channel.Dismount(done);
            tweens.Close(channel);
        }
        (Target, Aspect, Ease, channel) = (null, null, null, null);
        (Call, Source, Sink) = (null, null, null);
        (Arc, done, Axes) = (default, default, Axis.All);
        (Fades, IsOver, begun) = (false, false, false);
        tweens.Recycle(this);
    }
}
