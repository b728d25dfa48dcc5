namespace Engine.Graphics;

/// <summary>
/// A tree of named rigid parts and anchors, from a glTF file. Reading it needs no window: a server asks it for anchors.
/// </summary>
public sealed class Model : Asset
{
    readonly Dictionary<ModelGeometry, Mesh> meshes = [];
    Texture? texture;
    Material? material;

    readonly ModelFile file;

    internal Model(ModelFile file) => this.file = file;

    public ModelNode Root => file.Root;

    /// <summary>What its parts wear unless they are told otherwise.</summary>
    public Material Material => material ??= new(Shader.Diffuse) { Name = Name, MainTexture = Texture };

    public Texture? Texture => texture ??= file.Picture is { } picture
        ? new(picture.Width, picture.Height, picture.Data) { Name = Name, IsSharp = file.IsSharp }
        : null;

    /// <summary>A part or an anchor by its name, wherever it is.</summary>
    public ModelNode? Find(string name) => Find(Root, name);

    static ModelNode? Find(ModelNode node, string name)
    {
        if (node.Name == name) return node;
        foreach (var child in node.Children)
            if (Find(child, name) is { } found) return found;
        return null;
    }

    /// <summary>The mesh of a part by its name, for models that are a box of pieces.</summary>
    public Mesh Piece(string name) => (Find(name) is { } node ? MeshOf(node) : null)
        ?? throw new ArgumentException($"{Name} has no piece \"{name}\".");

    /// <summary>The mesh of a part; null for an anchor.</summary>
    public Mesh? MeshOf(ModelNode node)
    {
        if (node.Geometry is not { } geometry) return null;
        if (!meshes.TryGetValue(geometry, out var mesh))
            meshes[geometry] = mesh = new(geometry.Vertices, geometry.Indices, geometry.Slots)
            {
                Name = node.Name, IsTwoSided = geometry.IsTwoSided,
            };
        return mesh;
    }

    /// <summary>A new object with a child for each part and anchor.</summary>
    public SceneObject Build(Material? material = null) => Build(Root, material ?? Material);

    SceneObject Build(ModelNode node, Material material)
    {
        var made = new SceneObject(node.Name)
        {
            LocalPosition = node.Position, LocalRotation = node.Rotation, LocalScale = node.Scale,
        };
        if (MeshOf(node) is { } mesh) made.Add(new MeshRenderer { Mesh = mesh, SharedMaterials = [material] });
        foreach (var child in node.Children) made.Add(Build(child, material));
        return made;
    }

    protected override void OnUnload()
    {
        foreach (var mesh in meshes.Values) mesh.Unload();
        texture?.Unload();
        material?.Unload();
    }
}
