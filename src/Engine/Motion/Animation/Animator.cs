namespace Engine;

/// <summary>
/// Plays the clips of a controller on its object and the parts below. Names that the controller does not know are
/// reported and otherwise ignored. The pose stays as it is while the animator or its object is switched off.
/// </summary>
public sealed partial class Animator(AnimatorController controller) : Scenelet, IMotion
{
    readonly AnimationPlan plan = controller.Plan;
    readonly float[] parameters = new float[controller.Plan.Parameters.Length];
    Dictionary<string, Action>? listeners;
    const float Hair = 1e-4f; // frames add up to the time of a key or call give or take a rounding

    int current = -1, entries;
    float time, called, fade, fadeLength; // calls before the time "called" have been made
    bool holds, moving, wanted;

    public AnimatorController Controller => controller;

    /// <summary>How fast all states play.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Runs on while the game is slowed down or frozen.</summary>
    public bool RealTime { get; set; }

    public string? State => current < 0 ? null : plan.States[current].Data.Name;

    /// <summary>Whether the clip of the present state is still on its way. One that loops always is.</summary>
    public bool IsPlaying => !holds && Clip is { } clip && (clip.Loops || time < clip.Length - Hair);

    AnimationClip? Clip => current < 0 ? null : plan.States[current].Data.Clip;

    // ---- Commands ----

    /// <summary>Plays a state from its start.</summary>
    public void Play(string state) => CrossFade(state, 0);

    /// <summary>Plays a state from its start, blending into it for a share of its length.</summary>
    public void CrossFade(string state, float share)
    {
        var index = plan.StateNamed(state);
        if (index < 0) Warn("state", state);
        else Enter(index, share);
    }

    public void Restart() => Enter(Math.Max(current, 0), 0);

    /// <summary>Stands still in the present pose until a state is played.</summary>
    public void Hold() => holds = true;

    public void SetBool(string name, bool value) => Set(name, AnimationPlan.Kind.Bool, value ? 1 : 0);
    public void SetFloat(string name, float value) => Set(name, AnimationPlan.Kind.Float, value);

    /// <summary>Sets a trigger, which stays set until a transition has used it.</summary>
    public void SetTrigger(string name) => Set(name, AnimationPlan.Kind.Trigger, 1);

    /// <summary>Calls back whenever a clip comes to a call of this name.</summary>
    public Animator On(string call, Action listener)
    {
        listeners ??= [];
        listeners[call] = listeners.GetValueOrDefault(call) + listener;
        return this;
    }

    void Set(string name, AnimationPlan.Kind kind, float value)
    {
        var index = plan.Parameter(name, kind);
        if (index < 0)
        {
            Warn(kind.ToString().ToLowerInvariant(), name);
            return;
        }
        if (current >= 0 && plan.States[current].OffsetBy == index)
            time = called = time + (value - parameters[index]) * (Clip?.Length ?? 0);
        parameters[index] = value;
        Join();
    }

    void Warn(string kind, string name) =>
        (Self.IsDormant ? World.Current : World).Logger
            .Warning($"The animator of {Self.Path} has no {kind} \"{name}\".");

    // ---- States ----

    protected override void OnEnabled()
    {
        if (current < 0) Enter(0, 0);
        else Join();
    }

    /// <summary>Takes part in frames until there is nothing left to do.</summary>
    void Join()
    {
        wanted = true;
        if (moving || !IsActive) return;
        moving = true;
        Motions.Of(World).Add(this);
    }

    void Enter(int index, float share)
    {
        var state = plan.States[current = index];
        var length = state.Data.Clip?.Length ?? 0;
        entries++;
        holds = false;
        time = called = state.OffsetBy < 0 ? 0 : parameters[state.OffsetBy] * length;
        (fade, fadeLength) = (0, share * length);
        Remember();
        Show();
        Join();
    }

    bool IMotion.Advance(Clock clock)
    {
        wanted = false;
        var goesOn = IsActive && Advance(RealTime ? clock.RealDelta : clock.Delta);
        return moving = IsActive && (goesOn || wanted);
    }

    void IMotion.Abandon() => moving = false;

    /// <summary>False when nothing will change by itself any more.</summary>
    bool Advance(float seconds)
    {
        if (Leave()) return true;
        if (holds) return false;
        var state = plan.States[current];
        time += seconds * Speed * state.Data.Speed * (state.SpeedBy < 0 ? 1 : parameters[state.SpeedBy]);
        fade += seconds;
        if (!IsPlaying && !holds && Clip is { } ended) time = Math.Max(time, ended.Length); // the last pose is exact
        if (state.Data.Clip is { } clip && !Call(clip)) return true;
        Show();
        if (IsPlaying || fade < fadeLength) return true;
        if (state.Next < 0) return false;
        Enter(state.Next, state.Data.NextFade);
        return true;
    }

    /// <summary>Takes the first way that is open.</summary>
    bool Leave()
    {
        foreach (var way in plan.States[current].Ways)
        {
            var (open, fires) = (true, false);
            foreach (var (parameter, wanted) in way.When)
            {
                open &= parameters[parameter] != 0 == wanted;
                fires |= plan.Parameters[parameter] == AnimationPlan.Kind.Trigger;
            }
            if (!open || way.To == current && !fires) continue; // a switch that stays on does not restart its state
            foreach (var (parameter, _) in way.When)
                if (plan.Parameters[parameter] == AnimationPlan.Kind.Trigger) parameters[parameter] = 0;
            Enter(way.To, way.Fade);
            return true;
        }
        return false;
    }

    /// <summary>Makes the calls that the clip has passed. False when one of them has entered another state.</summary>
    bool Call(AnimationClip clip)
    {
        var (from, entry) = (called, entries);
        called = IsPlaying ? time + Hair : float.PositiveInfinity;
        for (var round = 0f; round < called && clip.Calls.Count > 0; round += clip.Length)
        {
            foreach (var (at, name) in clip.Calls)
            {
                if (round + at < from || round + at >= called) continue;
                if (listeners is not null && listeners.TryGetValue(name, out var listener)) listener();
                if (entries != entry) return false;
            }
            if (!clip.Loops || clip.Length <= 0) break;
        }
        if (!clip.Loops || time < clip.Length || clip.Length <= 0) return true;
        var past = MathF.Floor(time / clip.Length) * clip.Length;
        (time, called) = (time - past, called - past);
        return true;
    }
}
