using Engine.Graphics;

namespace Utilities;

public static partial class Extensions
{
    public static void DestroyAllChildren(this SceneObject parent) => parent.DestroyChildren();
    public static void RemoveAllChildren(this SceneObject parent) => parent.DestroyChildren();

    /// <summary>The first object of a name below this one, however deep.</summary>
    public static SceneObject? FindInAllChildren(this SceneObject parent, string childName)
    {
        foreach (var child in parent.Children)
            if (child.Name == childName) return child;
            else if (child.FindInAllChildren(childName) is { } found) return found;
        return null;
    }

    /// <summary>Lets what lies behind a surface shine through, as far as its colour's alpha says.</summary>
    public static void ToFadeMode(this Material material)
    {
        material.SetFloat("_SrcBlend", (int)BlendFactor.SrcAlpha);
        material.SetFloat("_DstBlend", (int)BlendFactor.OneMinusSrcAlpha);
        material.SetFloat("_ZWrite", 0);
        material.RenderQueue = 3000;
    }

    /// <summary>The names from the root down to the object: /Root/Panel/Button.</summary>
    public static string GetFigurelPath(this SceneObject target) => target.Path;
}
