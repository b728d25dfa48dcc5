using Engine.Graphics;

namespace Workbench.Gallery.Battle;

/// <summary>The materials of the little battle: one palette, worn in different ways.</summary>
sealed class Costumes(Texture palette)
{
    Material Wear(Shader shader, Action<Material>? change = null)
    {
        var material = new Material(shader) { MainTexture = palette };
        change?.Invoke(material);
        return material;
    }

    public Material Scenery => field ??= Wear(Shader.Diffuse, m =>
    {
        m.SetFloat("_Rim", 0.12f);
        m.SetFloat("_Gloss", 0);
    });

    /// <summary>Own and enemy colours, which lie a quarter of the palette apart.</summary>
    public Material[] Skins =>
        field ??= [Wear(Shader.Diffuse), Wear(Shader.Diffuse, m => m.TextureOffset = new(0, 0.25f))];

    public Material Grey => field ??= Wear(Shader.Diffuse, m => m.SetFloat("_EffectAmount", 1));

    /// <summary>Where a unit is going to stand.</summary>
    public Material Ghost => field ??= Wear(Shader.Diffuse, m =>
    {
        m.SetFloat("_SrcBlend", (int)BlendFactor.SrcAlpha);
        m.SetFloat("_DstBlend", (int)BlendFactor.OneMinusSrcAlpha);
        m.RenderQueue = 3000;
        m.Color = new(0.7f, 0.9f, 1, 0.55f);
        m.SetFloat("_Rim", 1.6f);
    });

    /// <summary>A unit that is just arriving.</summary>
    public Material Emerging => field ??= Wear(Shader.Dissolve, m =>
    {
        m.SetTexture("_NoiseTex", Clouds());
        m.SetFloat("_EdgeWidth", 0.5f);
        m.SetColor("_EdgeColor", new(0, 0.537f, 1, 5));
    });

    static Texture Clouds()
    {
        const int side = 64;
        var pixels = new byte[side * side * 4];
        for (var i = 0; i < side * side; i++)
            pixels.AsSpan(i * 4, 4).Fill((byte)(255 * Noise.At(i % side / 8f, i / side / 8f)));
        for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        return new(side, side, pixels);
    }
}
