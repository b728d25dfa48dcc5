using Engine.Graphics;
using Engine.Interface;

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

    /// <summary>The names from the root down to the object: /Root/Panel/Button.</summary>
    public static string GetFigurelPath(this SceneObject target) => target.Path;

    /// <summary>Whether a point of the screen, in pixels, lies on an element of the canvas.</summary>
    public static bool IsPointerOverUIObject(this Canvas canvas, Vector2 screenPosition) =>
        canvas.Hit(screenPosition) is not null;

    public static bool IsPointerOverUIObject(this List<Canvas> canvases, Vector2 screenPosition) =>
        canvases.Exists(canvas => canvas.IsPointerOverUIObject(screenPosition));

    /// <summary>Lets nothing shine through the surface.</summary>
    public static void ToOpaqueMode(this Material material) =>
        Blend(material, renderType: "", Blending.Opaque, fades: false, queue: -1);

    /// <summary>Lets the surface fade with the alpha of its colour.</summary>
    public static void ToFadeMode(this Material material) =>
        Blend(material, renderType: "Transparent", Blending.Fade, fades: true, queue: 3000);

    static void Blend(Material material, string renderType, Blending blending, bool fades, int queue)
    {
        material.SetTag("RenderType", renderType);
        material.SetFloat("_SrcBlend", (int)blending.Source);
        material.SetFloat("_DstBlend", (int)blending.Target);
        material.SetFloat("_ZWrite", blending.WritesDepth ? 1 : 0);
        material.SetKeyword("_ALPHATEST_ON", false);
        material.SetKeyword("_ALPHABLEND_ON", fades);
        material.SetKeyword("_ALPHAPREMULTIPLY_ON", false);
        material.RenderQueue = queue;
    }

    /// <summary>Gives off nothing more, here and below. Particles that fly live on.</summary>
    public static void StopParticleEmission(this ParticleSystem system)
    {
        foreach (var below in system.Self.GetAll<ParticleSystem>(inactiveToo: true)) below.Stop(withChildren: false);
    }

    /// <summary>Silences the listeners that the scene was built with.</summary>
    public static void Mute(this Signal signal) => signal.IsMuted = true;
    public static void Unmute(this Signal signal) => signal.IsMuted = false;
}
