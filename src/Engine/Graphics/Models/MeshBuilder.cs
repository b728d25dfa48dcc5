/*
 * Triangle drops slivers, settles the winding and finds each corner through Index, so that Build
 * gets equal corners only once.
 */
namespace Engine.Graphics;

/// <summary>Puts a mesh together from corners. Equal corners are shared; fronts follow the normals.</summary>
public sealed class MeshBuilder
{
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];
    /// <summary>
    /// Corners match only when position, normal, uv and colour all do, so hard edges stay split.
    /// </summary>
    readonly Dictionary<Vertex, int> known = [];

    public void Triangle(Vertex a, Vertex b, Vertex c)
    {
        var front = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
        if (front.LengthSquared() < 1e-12f) return;
        // Swapping two corners turns the cross product to the side of the summed normals.
        if (Vector3.Dot(front, a.Normal + b.Normal + c.Normal) < 0) (b, c) = (c, b);
        indices.AddRange([Index(a), Index(b), Index(c)]);
    }

    public void Quad(Vertex a, Vertex b, Vertex c, Vertex d)
    {
        // Split along a to c, so the corners must run around the outline.
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    int Index(Vertex vertex)
    {
        if (known.TryGetValue(vertex, out var index)) return index;
        vertices.Add(vertex);
        return known[vertex] = vertices.Count - 1;
    }

    public Mesh Build() => new([.. vertices], [.. indices]);
}
