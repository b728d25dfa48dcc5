namespace Engine.Graphics;

/// <summary>A component that can be seen. It wears a material for each slot of what it shows.</summary>
public abstract class Renderer : Scenelet
{
    Material[] materials = [];
    bool[] own = [];
    internal int place;

    public bool CastsShadow { get; set; } = true;

    /// <summary>
    /// The materials as they are shared with others. The last one also serves the slots that have none.
    /// </summary>
    public IReadOnlyList<Material> SharedMaterials
    {
        get => materials;
        set => (materials, own) = ([.. value], new bool[value.Count]);
    }

    /// <summary>
    /// The renderer's own copies: changing them changes nothing else. They are made when first asked for.
    /// </summary>
    public IReadOnlyList<Material> Materials
    {
        get
        {
            for (var i = 0; i < materials.Length; i++) MakeOwn(i);
            return materials;
        }
        set => SharedMaterials = value;
    }

    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set => SharedMaterials = value is null ? [] : [value];
    }

    /// <summary>The first of the renderer's own copies.</summary>
    public Material Material
    {
        get => materials.Length > 0
            ? MakeOwn(0) : throw new InvalidOperationException($"{Self.Path} wears no material.");
        set => SharedMaterial = value;
    }

    Material MakeOwn(int slot)
    {
        if (!own[slot]) (materials[slot], own[slot]) = (materials[slot].Copy(), true);
        return materials[slot];
    }

    protected Material? MaterialFor(int slot) =>
        materials.Length == 0 ? null : materials[Math.Min(slot, materials.Length - 1)].OrNone();

    /// <summary>The stage that it stands on while it is active.</summary>
    protected Stage Stage { get; private set; } = null!;

    protected override void OnEnabled()
    {
        Stage = Stage.Of(this);
        Stage.Add(this);
    }

    protected override void OnDisabled() => Stage.Remove(this);

    /// <summary>Adds what is seen of it from a view.</summary>
    public abstract void Show(View view);
}
