using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>The numbers of an aspect that a motion changes.</summary>
[Flags]
public enum Axis { X = 1, Y = 2, Z = 4, W = 8, All = 15 }

/// <summary>
/// Something about an object that can be set in motion, as up to four numbers: its scale, its colour, the fill of its
/// bar. Tweens and clips both move aspects, so whatever has one works with both. Each is made once and kept, since
/// motions of the same aspect know each other by it.
/// </summary>
public abstract class Aspect
{
    public static readonly Aspect<SceneObject> Position = new(
        static o => o.LocalPosition.AsVector4(), static (o, v) => o.LocalPosition = v.AsVector3());

    /// <summary>The position in the world: the same aspect, seen from outside.</summary>
    public static readonly Aspect<SceneObject> WorldPosition = new(
        static o => o.Position.AsVector4(), static (o, v) => o.Position = v.AsVector3())
    {
        Inner = Position,
        ToInner = static (o, v) => (o.Parent is { } parent ? parent.ToLocal(v.AsVector3()) : v.AsVector3()).AsVector4(),
        ToOuter = static (o, v) => (o.Parent is { } parent ? parent.ToWorld(v.AsVector3()) : v.AsVector3()).AsVector4(),
    };

    public static readonly Aspect<SceneObject> Scale = new(
        static o => o.LocalScale.AsVector4(), static (o, v) => o.LocalScale = v.AsVector3());

    /// <summary>Clips, punches and shakes give it in degrees about x, y and z.</summary>
    public static readonly Aspect<SceneObject> Rotation = new(
        static o => o.LocalRotation.AsVector4(), static (o, v) => o.LocalRotation = v.AsQuaternion())
    {
        IsRotation = true,
    };

    /// <summary>Whether the numbers are a quaternion, which turns where others add.</summary>
    public bool IsRotation { get; init; }

    /// <summary>The thing that has this aspect: the subject itself, or a component beside it.</summary>
    internal abstract Destroyable? Find(Destroyable subject);

    internal abstract Vector4 Get(Destroyable of);
    internal abstract void Set(Destroyable of, Vector4 value);

    internal virtual Aspect Core => this;
    internal virtual Vector4 Inward(Destroyable of, Vector4 value) => value;
    internal virtual Vector4 Outward(Destroyable of, Vector4 value) => value;

    internal Vector4 Mix(Vector4 from, Vector4 to, float share) => IsRotation
        ? Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), share).AsVector4()
        : from + (to - from) * share;

    /// <summary>
    /// A value with something on top: for a rotation, a further turn about an axis as long as its degrees.
    /// </summary>
    internal Vector4 Add(Vector4 value, Vector4 more)
    {
        if (!IsRotation) return value + more;
        var degrees = more.AsVector3().Length();
        if (degrees < 1e-6f) return value;
        var turn = Quaternion.CreateFromAxisAngle(more.AsVector3() / degrees, degrees * (MathF.PI / 180));
        return (value.AsQuaternion() * turn).AsVector4();
    }

    internal static Vector128<int> Lanes(Axis axes)
    {
        var bits = Vector128.Create(1, 2, 4, 8);
        return Vector128.Equals(Vector128.Create((int)axes) & bits, bits);
    }
}

/// <summary>An aspect of one kind of object or component.</summary>
public sealed class Aspect<T>(Func<T, Vector4> get, Action<T, Vector4> set) : Aspect where T : Destroyable
{
    /// <summary>
    /// The aspect that is really moved, when this one is only another view of it, with the ways there and back.
    /// </summary>
    internal Aspect? Inner { get; init; }
    internal Func<T, Vector4, Vector4>? ToInner { get; init; }
    internal Func<T, Vector4, Vector4>? ToOuter { get; init; }

    internal override Destroyable? Find(Destroyable subject) => subject switch
    {
        T itself => itself,
        Scenelet component => component.Self as T ?? component.Get<T>(),
        SceneObject node => node.Get<T>(),
        _ => null,
    };

    internal override Vector4 Get(Destroyable of) => get((T)of);
    internal override void Set(Destroyable of, Vector4 value) => set((T)of, value);

    internal override Aspect Core => Inner ?? this;
    internal override Vector4 Inward(Destroyable of, Vector4 value) => ToInner is null ? value : ToInner((T)of, value);
    internal override Vector4 Outward(Destroyable of, Vector4 value) => ToOuter is null ? value : ToOuter((T)of, value);
}
