using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// A scene object, component or asset. Once destroyed it reads as absent: <c>x == null</c> is true. The operators
/// <c>?.</c>, <c>??</c> and <c>is null</c> cannot see that; write <c>x.OrNone()?.Hit()</c>.
/// </summary>
public abstract class Destroyable
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private protected set; }

    public static bool operator ==(Destroyable? a, Destroyable? b)
    {
        if (a is null) return b is null || b.IsDestroyed;
        return b is null ? a.IsDestroyed : ReferenceEquals(a, b);
    }

    public static bool operator !=(Destroyable? a, Destroyable? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{GetType().Name} {Name}";
}

public static class DestroyableExtensions
{
    /// <summary>The target, or null when it was destroyed. Works on interfaces too.</summary>
    public static T? OrNone<T>(this T? target) where T : class => target.Exists() ? target : null;

    /// <summary>Whether there is a target that has not been destroyed.</summary>
    public static bool Exists<T>([NotNullWhen(true)] this T? target) where T : class =>
        target is not null && target is not Destroyable { IsDestroyed: true };
}
