namespace Engine;

/// <summary>A state of an animator: the clip that it plays, and how. Without a clip the object rests.</summary>
public sealed record AnimatorState(string Name, AnimationClip? Clip = null)
{
    public AnimatorState(AnimationClip clip) : this(clip.Name, clip) { }

    public float Speed { get; init; } = 1;

    /// <summary>The number that multiplies the speed.</summary>
    public string? SpeedBy { get; init; }

    /// <summary>The number, from 0 to 1, that says where in the clip the state begins.</summary>
    public string? OffsetBy { get; init; }

    /// <summary>The state that follows when the clip has ended.</summary>
    public string? Next { get; init; }

    /// <summary>How long the poses blend then, as a share of the next state's length.</summary>
    public float NextFade { get; init; }
}

/// <summary>
/// A way from one state to another, or from any state when there is no first one. It is taken as soon as all conditions
/// hold: a switch that is on ("Moving") or off ("!Moving"), or a trigger, which is used up by it.
/// </summary>
public sealed record AnimatorTransition(string? From, string To, params string[] When)
{
    /// <summary>How long the poses blend, as a share of the new state's length.</summary>
    public float Fade { get; init; }
}

/// <summary>
/// The states of an animated object and the ways between them, shared by all animators that play it. The first state is
/// the one that they begin with.
/// </summary>
public sealed class AnimatorController
{
    public IReadOnlyList<string> Bools { get; init; } = [];
    public IReadOnlyList<string> Triggers { get; init; } = [];
    public IReadOnlyList<string> Floats { get; init; } = [];
    public required IReadOnlyList<AnimatorState> States { get; init; }
    public IReadOnlyList<AnimatorTransition> Transitions { get; init; } = [];

    public IEnumerable<AnimationClip> Clips => States.Select(s => s.Clip).OfType<AnimationClip>().Distinct();

    internal AnimationPlan Plan => field ??= new AnimationPlan(this);
}
