namespace Engine.Navigation;

/// <summary>A part of the scene that takes part in its navigation mesh while it is enabled.</summary>
public abstract class NavigationPart : Scenelet
{
    protected override void OnEnabled() => Navigation.Of(World).Change(this, isThere: true);
    protected override void OnDisabled() => Navigation.Of(World).Change(this, isThere: false);

    /// <summary>Where it stands as the mesh knows it.</summary>
    internal Vector3 Place { get; set; }

    /// <summary>The corners of a flat shape in the world, the inside to their left.</summary>
    protected Vector2[] ToWorld(ReadOnlySpan<Vector2> corners)
    {
        var world = new Vector2[corners.Length];
        for (var i = 0; i < corners.Length; i++)
            world[i] = NavigationMesh.Flat(Self.ToWorld(new(corners[i].X, 0, corners[i].Y)));
        return world;
    }

    protected static Vector2[] Box(Vector2 half) => [-half, new(half.X, -half.Y), half, new(-half.X, half.Y)];
}

/// <summary>
/// Ground that belongs to an area: a rectangle, or any convex outline. Surfaces meet edge to edge; two that overlap
/// don't know each other.
/// </summary>
public sealed class NavigationSurface : NavigationPart
{
    public required int Area { get; init; }

    public Vector2 Size { get; init; }

    /// <summary>Corners in place of the rectangle, by x and z, with the inside to their left.</summary>
    public Vector2[]? Corners { get; init; }

    /// <summary>
    /// Width and depth of what obstacles cut for good. Outside the hearts of all surfaces a path of some area stays where one stands.
    /// </summary>
    public (Vector2 Size, int PathArea)? Heart { get; init; }

    internal Vector2[] Outline() => ToWorld(Corners ?? Box(Size / 2));
    internal Vector2[] HeartOutline() => ToWorld(Box(Heart!.Value.Size / 2));
}

public enum ObstacleShape { Box, Round }

/// <summary>
/// Something that stands in the way. It cuts its outline, grown by the agents' radius, out of the mesh.
/// </summary>
public sealed class NavigationObstacle : NavigationPart
{
    public ObstacleShape Shape { get; set; }

    /// <summary>Width and depth of a box.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    public float Radius { get; set; } = 0.5f;

    /// <summary>How far the middle of an agent stays away.</summary>
    public float Clearance { get; set; } = 0.4f;

    /// <summary>The areas that it cuts.</summary>
    public int AreaMask { get; set; } = ~0;

    internal Vector2[] Outline() =>
        ToWorld(Shape == ObstacleShape.Box ? Box(Size / 2 + new Vector2(Clearance)) : Octagon(Radius + Clearance));

    /// <summary>Eight sides about a circle.</summary>
    static Vector2[] Octagon(float radius)
    {
        var corners = new Vector2[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 8 * (2 * i + 1));
            corners[i] = new Vector2(cos, sin) * (radius / MathF.Cos(MathF.PI / 8));
        }
        return corners;
    }
}

/// <summary>
/// A leap from here to another place, for agents whose mask holds its area. Whoever moves the agent carries it over and
/// says when it has arrived.
/// </summary>
public sealed class NavigationLink : NavigationPart
{
    public required int Area { get; init; }

    /// <summary>Where the leap ends, in the world.</summary>
    public required Vector3 To { get; init; }

    public bool IsTwoWay { get; init; } = true;
}
