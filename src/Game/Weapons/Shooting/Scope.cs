using Engine.Graphics;

namespace WeaponSystem;

/// <summary>A telescope that wears the colours of its weapon's level.</summary>
public sealed class Scope : Scenelet
{
    public List<MeshRenderer> subObjectsToPaint = [];
    public List<Material> materialsList = [];

    public void SetScopeVariables(int level) => SetScopeMaterial(level);

    public void SetScopeMaterial(int level)
    {
        foreach (var part in subObjectsToPaint) part.Materials = [materialsList[level]];
    }
}
