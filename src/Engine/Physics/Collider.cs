namespace Engine.Physics;

/// <summary>Hears when a trigger and something else begin to touch. On the object of either.</summary>
public interface ITriggerListener
{
    void OnTriggerEnter(Collider other);
}

/// <summary>
/// A solid shape about its object, for rays, overlaps and triggers; nothing is pushed by it. All shapes are seen as
/// one: the points within a radius of a box, which for a capsule is a line and for a sphere a point.
/// </summary>
public abstract class Collider : Scenelet
{
    /// <summary>From 0 to 31. Queries name the layers that they are about.</summary>
    public int Layer { get; set; }

    /// <summary>Reports what it touches. Rays pass through it.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The middle of the shape as its object sees it.</summary>
    public Vector3 Center { get; set; }

    protected override void OnEnabled() => Physics.Of(World).Add(this);
    protected override void OnDisabled() => Physics.Of(World).Remove(this);

    /// <summary>Half the size of the core box, and the radius about it, before scaling.</summary>
    protected internal abstract (Vector3 Half, float Radius) Shape { get; }

    internal Solid Solid
    {
        get
        {
            var (half, radius) = Shape;
            var scale = Vector3.Abs(Self.LossyScale);
            return new(Self.ToWorld(Center), Self.Rotation, half * scale,
                radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
        }
    }
}

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    protected internal override (Vector3, float) Shape => (Size / 2, 0);
}

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    protected internal override (Vector3, float) Shape => (default, Radius);
}

/// <summary>Upright in its object, with round ends; the height includes them.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;
    public float Height { get; set; } = 2;

    protected internal override (Vector3, float) Shape => (new(0, Math.Max(0, Height / 2 - Radius), 0), Radius);
}
