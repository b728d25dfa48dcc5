/*
 * Turns the names in an animator controller into array indices once, so that playing needs no
 * lookups by text. The constructor numbers the parameters and states first, then resolves each
 * state's tracks and transitions against those numbers, filling the slot list as it goes.
 * Animators keep their own parameter values and poses in arrays laid out by these indices.
 */
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A controller with its names looked up: what an animator reads in every frame.</summary>
sealed class AnimationPlan
{
    public enum Kind { Bool, Trigger, Float }

    public readonly record struct Track(int Slot, Vector128<int> Lanes, Curve Curve);
    public readonly record struct Condition(int Parameter, bool Wanted);
    public sealed record Way(int To, Condition[] When, float Fade);
    /// <summary>
    /// Next, SpeedBy and OffsetBy are -1 when the state names none. Ways keep the controller's
    /// order, which decides between several open ones.
    /// </summary>
    public sealed record State(AnimatorState Data, Track[] Tracks, Way[] Ways, int Next, int SpeedBy, int OffsetBy);

    readonly Dictionary<string, int> states = [], parameters = [];

    /// <summary>Everything that any clip moves, by part and aspect, with the numbers that they change.</summary>
    public List<(string Part, Aspect Aspect, Axis Axes)> Slots { get; } = [];

    public Kind[] Parameters { get; }
    public State[] States { get; }

    public AnimationPlan(AnimatorController controller)
    {
        (IEnumerable<string> Names, Kind Kind)[] kinds =
            [(controller.Bools, Kind.Bool), (controller.Triggers, Kind.Trigger), (controller.Floats, Kind.Float)];
        Parameters = [.. kinds.SelectMany(kind => kind.Names.Select(_ => kind.Kind))];
        // Walks the kinds in the same order as Parameters, so index and kind agree. All kinds
        // share one dictionary, so a name used twice throws.
        foreach (var name in kinds.SelectMany(kind => kind.Names)) parameters.Add(name, parameters.Count);
        foreach (var state in controller.States) states.Add(state.Name, states.Count);
        States = [.. controller.States.Select(state => new State(state,
            [.. (state.Clip?.Tracks ?? []).Select(t => new Track(Slot(t), Aspect.Lanes(t.Axes), t.Curve))],
            [.. controller.Transitions.Where(t => t.From is null || t.From == state.Name).Select(Resolve)],
            Find(states, state.Next), Find(parameters, state.SpeedBy), Find(parameters, state.OffsetBy)))];
        // The result is dropped: this only throws for an unknown starting state, which the filter
        // above would pass over silently.
        foreach (var way in controller.Transitions) Find(states, way.From);
    }

    public int StateNamed(string name) => states.GetValueOrDefault(name, -1);

    public int Parameter(string name, Kind kind) =>
        parameters.TryGetValue(name, out var index) && Parameters[index] == kind ? index : -1;

    Way Resolve(AnimatorTransition way) => new(Find(states, way.To), [.. way.When.Select(Resolve)], way.Fade);

    /// <summary>
    /// "!Moving" becomes the index of "Moving" with Wanted false.
    /// </summary>
    Condition Resolve(string condition) =>
        new(Find(parameters, condition.TrimStart('!')), Wanted: !condition.StartsWith('!'));

    static int Find(Dictionary<string, int> known, string? name) =>
        name is null ? -1 : known.TryGetValue(name, out var index) ? index
            : throw new ArgumentException($"The animator controller speaks of \"{name}\", which it does not have.");

    int Slot(AnimationClip.Track track)
    {
        var index = Slots.FindIndex(slot => slot.Part == track.Part && ReferenceEquals(slot.Aspect, track.Aspect));
        if (index < 0)
        {
            Slots.Add((track.Part, track.Aspect, track.Axes));
            return Slots.Count - 1;
        }
        // Tracks of the same part and aspect share a slot whose axes are their union: X (1) and Z
        // (4) give 5.
        Slots[index] = Slots[index] with { Axes = Slots[index].Axes | track.Axes };
        return index;
    }
}
