namespace Engine.Graphics;

/// <summary>
/// What happens to a colour on its way to the picture. The numbers are those of the property "_SrcBlend".
/// </summary>
public enum BlendFactor
{
    Zero = 0, One = 1, DstColor = 2, SrcColor = 3, OneMinusDstColor = 4, SrcAlpha = 5, OneMinusSrcColor = 6,
    DstAlpha = 7, OneMinusDstAlpha = 8, OneMinusSrcAlpha = 10,
}

public readonly record struct Blending(BlendFactor Source, BlendFactor Target, bool WritesDepth = false)
{
    public static readonly Blending Opaque = new(BlendFactor.One, BlendFactor.Zero, WritesDepth: true);
    public static readonly Blending Fade = new(BlendFactor.SrcAlpha, BlendFactor.OneMinusSrcAlpha);
    public static readonly Blending Add = new(BlendFactor.SrcAlpha, BlendFactor.One);

    public bool IsOpaque => Target == BlendFactor.Zero;
}

/// <summary>A way for a surface to answer the light. Which one a material uses may change while it is shown.</summary>
public sealed class Shader(string name, Blending blending)
{
    /// <summary>Sun, shadow, sky and rim on painted wood.</summary>
    public static readonly Shader Diffuse = new("Diffuse", Blending.Opaque);

    /// <summary>The same, bent by the wind: the more, the higher above its object's origin.</summary>
    public static readonly Shader Plant = new("Plant", Blending.Opaque);

    /// <summary>The same in slow waves.</summary>
    public static readonly Shader Water = new("Water", Blending.Opaque);

    /// <summary>Its own colour and nothing else.</summary>
    public static readonly Shader Unlit = new("Unlit", Blending.Opaque) { IsLit = false };
    public static readonly Shader Sprite = new("Sprite", Blending.Fade) { IsLit = false, IsTwoSided = true };

    /// <summary>Light that is added to the picture: halos, flashes.</summary>
    public static readonly Shader Glow = new("Glow", Blending.Add) { IsLit = false, IsTwoSided = true };

    /// <summary>The dark spot that ties a thing to the ground.</summary>
    public static readonly Shader Blob = new("Blob", Blending.Fade) { IsLit = false, Queue = 2450 };

    /// <summary>Lit, and softer towards its outline: smoke and dust.</summary>
    public static readonly Shader Puff = new("Puff", Blending.Fade);

    /// <summary>Grows out of "_NoiseTex" with a burning edge, from "_TriggerTime" on.</summary>
    public static readonly Shader Dissolve = new("Dissolve", Blending.Opaque);

    /// <summary>Rings of light that run out from "_SphereCenter", in the object's own space, from "_TriggerTime" on.</summary>
    public static readonly Shader Ripple = new("Ripple", Blending.Add) { IsLit = false };

    /// <summary>A gradient, or the picture of everything around, behind the scene.</summary>
    public static readonly Shader Sky = new("Sky", Blending.Opaque) { IsLit = false, Queue = 1000 };

    public static readonly IReadOnlyList<Shader> All = [Diffuse, Plant, Water, Unlit, Sprite, Glow, Blob, Puff, Dissolve, Ripple, Sky];

    public string Name => name;
    public Blending Blending => blending;
    public bool IsLit { get; private init; } = true;
    public bool IsTwoSided { get; private init; }

    /// <summary>The place in the order of drawing: 2000 for what is solid, 3000 for what one sees through.</summary>
    public int Queue { get; private init; } = blending.IsOpaque ? 2000 : 3000;

    public static Shader? Find(string name) => All.FirstOrDefault(shader => shader.Name == name);
}
