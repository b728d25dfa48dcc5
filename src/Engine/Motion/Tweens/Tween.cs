using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Whatever tweens can be started on: an object, a component of it, or a chain of tweens that is to go on.
/// </summary>
public interface ITweenable
{
    /// <summary>The chain that takes the next tween.</summary>
    Tween Animate();
}

/// <summary>
/// A running chain of tweens, written as it is seen. Tweens in a row run together; what follows
/// <see cref="Then(float)"/> waits for all before it:
/// <code>
/// card.ScaleTo(1.1f, 0.2f, Ease.OutBack).TurnTo(new(0, 0, 5), 0.2f)
///     .Then().ScaleTo(1, 0.1f)
///     .Then(Deal);
/// </code>
/// The chain ends with its object. Of tweens that move the same thing to different places, the one that began last
/// wins.
/// </summary>
public readonly struct Tween : ITweenable
{
    readonly Chain? chain;
    readonly int life;

    Tween(Chain chain) => (this.chain, life) = (chain, chain.Life);

    /// <summary>A chain that belongs to no object.</summary>
    public static Tween Start() => Start(World.Current, null, null);

    internal static Tween Start(SceneObject owner, Destroyable subject) =>
        Start(owner.IsDormant ? World.Current : owner.World, owner, subject);

    static Tween Start(World world, SceneObject? owner, Destroyable? subject)
    {
        var chain = world.Slot<Tweens>().NewChain();
        chain.Open(Motions.Of(world), owner, subject);
        return new(chain);
    }

    public bool IsPlaying => chain is not null && chain.Life == life;

    Chain Open => IsPlaying ? chain! : throw new InvalidOperationException("This tween has ended.");

    Tween ITweenable.Animate() => this;

    // ---- What comes next ----

    /// <summary>What follows starts when all before it has ended, or some seconds later.</summary>
    public Tween Then(float pause = 0)
    {
        Open.MoveOn(pause);
        return this;
    }

    /// <summary>Calls back when all before it has ended, in every round.</summary>
    public Tween Then(Action call)
    {
        Open.MoveOn(0);
        Open.Add(StepKind.Call, 0).Call = call;
        return this;
    }

    /// <summary>What follows starts so many seconds after the chain's beginning.</summary>
    public Tween At(float seconds)
    {
        Open.MoveTo(seconds);
        return this;
    }

    /// <summary>What follows moves another object or component, in the same chain.</summary>
    public Tween On(SceneObject other) => On((Destroyable)other);
    public Tween On(Scenelet other) => On((Destroyable)other);

    Tween On(Destroyable other)
    {
        Open.Subject = other;
        return this;
    }

    // ---- The tween before ----

    public Tween Delay(float seconds)
    {
        Open.Delay(seconds);
        return this;
    }

    // ---- The whole chain ----

    /// <summary>
    /// Plays the chain several times, or for ever; every second time backwards, if it is to go back and forth.
    /// </summary>
    public Tween Repeat(int times = Chain.Endless, bool back = false)
    {
        (Open.Rounds, Open.BackAndForth) = (times < 1 ? Chain.Endless : times, back);
        return this;
    }

    /// <summary>Runs on while the game is slowed down or frozen.</summary>
    public Tween RealTime()
    {
        Open.RealTime = true;
        return this;
    }

    /// <summary>Calls back once, when the chain has come to its end. A killed chain never does.</summary>
    public Tween OnEnd(Action call)
    {
        Open.OnEnd += call;
        return this;
    }

    /// <summary>Stops the chain where it is. Punches and shakes are taken back.</summary>
    public void Kill()
    {
        if (IsPlaying) chain!.End(finished: false);
    }

    /// <summary>Jumps to the end, with or without the calls that lie on the way.</summary>
    public void Complete(bool calls = true)
    {
        if (IsPlaying) chain!.Complete(calls);
    }

    /// <summary>Waits until the chain ends, in whatever way.</summary>
    public TaskAwaiter GetAwaiter() => (IsPlaying ? chain!.Ended : Task.CompletedTask).GetAwaiter();

    public static implicit operator Wait(Tween tween) => Wait.While(() => tween.IsPlaying);

    // ---- How tweens are made ----

    /// <summary>Moves an aspect to a value, or only the numbers of it that the axes name.</summary>
    public Tween To(Aspect aspect, Vector4 goal, float seconds, Ease? ease = null, Axis axes = Axis.All)
    {
        var step = Add(StepKind.To, aspect, goal, seconds, ease);
        step.Axes = axes;
        return this;
    }

    /// <summary>Moves an aspect by some way from wherever it is, together with everything else that moves it.</summary>
    public Tween By(Aspect aspect, Vector4 way, float seconds, Ease? ease = null)
    {
        Add(StepKind.By, aspect, way, seconds, ease);
        return this;
    }

    /// <summary>Moves an aspect to a value in so many hops.</summary>
    public Tween Hop(Aspect aspect, Vector4 goal, Vector4 height, int hops, float seconds, Ease? ease = null)
    {
        var step = Add(StepKind.To, aspect, goal, seconds, ease ?? Ease.Linear);
        (step.Arc, step.Swings) = (height, Math.Max(1, hops));
        return this;
    }

    /// <summary>
    /// Knocks an aspect out of its place and lets it swing back. Vibrato counts the swings in a second; elasticity says
    /// how far it swings beyond its place, from 0 to 1.
    /// </summary>
    public Tween Punch(Aspect aspect, Vector4 blow, float seconds, int vibrato, float elasticity, Ease? ease = null)
    {
        var step = Add(StepKind.Punch, aspect, blow, seconds, ease ?? Ease.Linear);
        (step.Swings, step.Spring) = (Math.Max(2, (int)(vibrato * seconds)), elasticity);
        return this;
    }

    /// <summary>
    /// Shakes an aspect about its place. Vibrato counts the jerks in a second; randomness, from 0 to 90, says how
    /// unlike each other they are.
    /// </summary>
    public Tween Shake(Aspect aspect, Vector4 strength, float seconds, int vibrato, float randomness, bool fades,
        Ease? ease = null)
    {
        var step = Add(StepKind.Shake, aspect, strength, seconds, ease ?? Ease.Linear);
        (step.Swings, step.Spring, step.Fades) =
            (Math.Max(2, (int)(vibrato * seconds)), Math.Clamp(randomness / 90, 0, 1), fades);
        return this;
    }

    public Tween Run(Func<float> from, float to, float seconds, Action<float> set, Ease? ease = null)
    {
        var step = Open.Add(StepKind.Run, seconds);
        (step.Source, step.Sink, step.Goal, step.Ease) = (from, set, new(to), ease);
        return this;
    }

    Step Add(StepKind kind, Aspect aspect, Vector4 goal, float seconds, Ease? ease)
    {
        var subject = Open.Subject ?? throw new InvalidOperationException("Say first what is to move: On(object).");
        var target = aspect.Find(subject)
            ?? throw new InvalidOperationException($"{subject} has nothing that moves so.");
        var step = chain!.Add(kind, seconds);
        (step.Target, step.Aspect, step.Goal, step.Ease) = (target, aspect, goal, ease);
        return step;
    }
}
