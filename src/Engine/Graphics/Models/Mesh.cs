using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// A corner of a mesh. The colour is linear and multiplies that of the material: baked occlusion in grey, or a hue of
/// its own. The texture coordinate's v points up.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Vector4 Color)
{
    public Vertex(Vector3 position, Vector3 normal, Vector2 uv = default) : this(position, normal, uv, Vector4.One) { }
}

/// <summary>
/// Triangles, clockwise when seen from their front. Each slot is a stretch of the indices that wears a material of its
/// own.
/// </summary>
public sealed class Mesh : Asset
{
    public Mesh(Vertex[] vertices, int[] indices, params ReadOnlySpan<Range> slots)
    {
        Slots = slots.Length > 0 ? slots.ToArray() : [Range.All];
        Set(vertices, indices);
    }

    public Vertex[] Vertices { get; private set; } = [];
    public int[] Indices { get; private set; } = [];
    public IReadOnlyList<Range> Slots { get; private set; }

    /// <summary>Seen from behind too, as thin leaves are.</summary>
    public bool IsTwoSided { get; init; }

    /// <summary>The middle of the mesh and the radius around it that holds all of it.</summary>
    public (Vector3 Center, float Radius) Sphere { get; private set; }

    public (Vector3 Min, Vector3 Max) Box { get; private set; }

    /// <summary>Counts the changes, so that a window knows when its copy is old.</summary>
    public int Version { get; private set; }

    public IDisposable? DeviceCopy { get; set; }

    /// <summary>Gives the mesh a new shape.</summary>
    public void Set(Vertex[] vertices, int[] indices)
    {
        (Vertices, Indices) = (vertices, indices);
        Version++;
        var (min, max) = vertices.Length == 0 ? default : (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var vertex in vertices.AsSpan())
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        var center = (min + max) / 2;
        var radius = 0f;
        foreach (ref readonly var vertex in vertices.AsSpan())
            radius = MathF.Max(radius, Vector3.DistanceSquared(center, vertex.Position));
        (Box, Sphere) = ((min, max), (center, MathF.Sqrt(radius)));
    }

    protected override void OnUnload() => DeviceCopy?.Dispose();
}
