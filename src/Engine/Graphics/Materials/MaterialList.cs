namespace Engine.Graphics;

/// <summary>Materials that are worn together, one for each slot of a mesh.</summary>
public sealed class MaterialList(params IReadOnlyList<Material> materials) : Asset
{
    public IReadOnlyList<Material> Materials => materials;

    protected override void OnUnload()
    {
        foreach (var material in materials) material.Unload();
    }
}
