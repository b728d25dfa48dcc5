using SharpGLTF.Schema2;
using StbImageSharp;

namespace Engine.Graphics;

/// <summary>
/// A named part of a model, or an anchor when it has no triangles. Its pose is relative to the part above.
/// </summary>
public sealed record ModelNode(string Name, Vector3 Position, Quaternion Rotation, Vector3 Scale,
    ModelGeometry? Geometry, IReadOnlyList<ModelNode> Children);

/// <summary>Triangles as a file holds them, one slot for each picture that they wear. Nobody changes them.</summary>
public sealed record ModelGeometry(Vertex[] Vertices, int[] Indices, Range[] Slots, bool IsTwoSided);

/// <summary>
/// What a glTF file says, the same for all worlds that use it. glTF is right-handed and its models face -z, so z is
/// mirrored here, and nowhere else: the model faces +z, and its triangles, which turn the other way, clockwise.
/// </summary>
sealed class ModelFile
{
    readonly Image? image;
    ImageResult? pixels;

    public ModelNode Root { get; }
    public bool IsSharp { get; }

    public ModelFile(Stream stream, string name)
    {
        var file = ModelRoot.ReadGLB(stream, new() { Validation = SharpGLTF.Validation.ValidationMode.Skip });
        var geometries = file.LogicalMeshes.Select(Geometry).ToArray();
        var roots = file.DefaultScene.VisualChildren.Select(node => Node(node, geometries)).ToList();
        Root = roots.Count == 1 ? roots[0]
            : new(name, default, Quaternion.Identity, Vector3.One, null, roots);
        var texture = file.LogicalTextures.FirstOrDefault();
        image = texture?.PrimaryImage;
        IsSharp = texture?.Sampler?.MagFilter == TextureInterpolationFilter.NEAREST;
    }

    /// <summary>The model's picture, decoded when somebody first wants to see it.</summary>
    public ImageResult? Picture
    {
        get
        {
            if (image is null) return null;
            lock (image)
                return pixels ??= ImageResult.FromMemory(image.Content.Content.ToArray(),
                    ColorComponents.RedGreenBlueAlpha);
        }
    }

    static ModelNode Node(Node node, ModelGeometry[] geometries)
    {
        var pose = node.LocalTransform.GetDecomposed();
        var turn = pose.Rotation;
        return new(node.Name ?? "", Mirror(pose.Translation), new(-turn.X, -turn.Y, turn.Z, turn.W), pose.Scale,
            node.Mesh is { } mesh ? geometries[mesh.LogicalIndex] : null,
            [.. node.VisualChildren.Select(child => Node(child, geometries))]);
    }

    static Vector3 Mirror(Vector3 v) => v with { Z = -v.Z };

    static ModelGeometry Geometry(SharpGLTF.Schema2.Mesh mesh)
    {
        var (vertices, indices, slots) = (new List<Vertex>(), new List<int>(), new List<Range>());
        int? worn = null;
        foreach (var primitive in mesh.Primitives.OrderBy(Worn))
        {
            var (first, start) = (vertices.Count, indices.Count);
            var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
            var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
            var uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
            var colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
            for (var i = 0; i < positions.Count; i++)
                vertices.Add(new(Mirror(positions[i]), Mirror(normals?[i] ?? Vector3.UnitY),
                    uvs is null ? default : new(uvs[i].X, 1 - uvs[i].Y), colors?[i] ?? Vector4.One));
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
                indices.AddRange([first + a, first + c, first + b]);
            if (worn == Worn(primitive)) slots[^1] = slots[^1].Start..indices.Count;
            else slots.Add(start..indices.Count);
            worn = Worn(primitive);
        }
        return new([.. vertices], [.. indices], [.. slots],
            mesh.Primitives.Any(p => p.Material is { DoubleSided: true }));
    }

    static int Worn(MeshPrimitive primitive) =>
        primitive.Material?.FindChannel("BaseColor")?.Texture?.PrimaryImage?.LogicalIndex ?? -1;
}
