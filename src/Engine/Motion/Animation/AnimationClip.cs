using System.Collections;

namespace Engine;

/// <summary>
/// A recorded motion: a table of curves on aspects of an object and of the parts below it, and calls at their times. It
/// lasts until its last key or call.
/// <code>
/// new AnimationClip("Fire")
/// {
///     { "Turret/Barrel", Aspect.Position, Axis.Z, (0, 1), (0.05f, 0.6f), (0.3f, 1) },
///     { Aspect.Scale, (0, 1), (0.05f, 1.04f), (0.2f, 1) },
///     { 0.05f, "MuzzleFlash" },
/// }
/// </code>
/// </summary>
public sealed class AnimationClip(string name, bool loops = false) : IEnumerable
{
    readonly List<Track> tracks = [];
    readonly List<(float Time, string Name)> calls = [];

    internal readonly record struct Track(string Part, Aspect Aspect, Axis Axes, Curve Curve);

    public string Name => name;
    public bool Loops => loops;

    /// <summary>Seconds that it takes at normal speed.</summary>
    public float Length { get; private set; }

    internal IReadOnlyList<Track> Tracks => tracks;
    internal List<(float Time, string Name)> Calls => calls;

    public void Add(Aspect aspect, params ReadOnlySpan<Key> keys) => Add("", aspect, Axis.All, keys);
    public void Add(Aspect aspect, Axis axes, params ReadOnlySpan<Key> keys) => Add("", aspect, axes, keys);
    public void Add(string part, Aspect aspect, params ReadOnlySpan<Key> keys) => Add(part, aspect, Axis.All, keys);

    /// <summary>Moves some numbers of an aspect of the part at a path below the animated object.</summary>
    public void Add(string part, Aspect aspect, Axis axes, params ReadOnlySpan<Key> keys)
    {
        var curve = new Curve(keys);
        tracks.Add(new(part, aspect, axes, curve));
        Length = Math.Max(Length, curve.Length);
    }

    /// <summary>Calls whoever listens for the name: see <see cref="Animator.On"/>.</summary>
    public void Add(float time, string call)
    {
        calls.Add((time, call));
        calls.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        Length = Math.Max(Length, time);
    }

    IEnumerator IEnumerable.GetEnumerator() => tracks.GetEnumerator();
}
