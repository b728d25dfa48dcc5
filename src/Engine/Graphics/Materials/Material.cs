namespace Engine.Graphics;

/// <summary>
/// How a surface looks: a shader, and properties by their names. The shaders know "_Color", "_EmissionColor" (while the
/// keyword "_EMISSION" is on), "_EffectAmount" (from 0, in colour, to 1, grey), "_Rim", "_Gloss", "_MainTex" with its
/// scale and offset, "_NoiseTex", "_TriggerTime", "_EdgeWidth", "_EdgeColor" and "_SphereCenter". Others are
/// kept for whoever reads them.
/// </summary>
public sealed class Material(Shader shader) : Asset
{
    readonly Dictionary<string, Vector4> values = [];
    readonly Dictionary<string, Texture?> textures = [];
    readonly HashSet<string> keywords = [];
    readonly Dictionary<string, string> tags = [];
    Summary summary = new() { Version = -1 };

    public Material(Shader shader, Color color) : this(shader) => Color = color;

    /// <summary>Counts the changes.</summary>
    public int Version { get; private set; }

    public Shader Shader
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    } = shader;

    /// <summary>The place in the order of drawing; -1 leaves it to the shader.</summary>
    public int RenderQueue
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    } = -1;

    public Color Color
    {
        get => GetColor("_Color");
        set => SetColor("_Color", value);
    }

    public Texture? MainTexture
    {
        get => GetTexture("_MainTex");
        set => SetTexture("_MainTex", value);
    }

    /// <summary>In shares of the texture, v up. A model's skins lie a quarter apart.</summary>
    public Vector2 TextureOffset
    {
        get => Get("_MainTex_Offset").AsVector2();
        set => SetVector("_MainTex_Offset", new(value, 0, 0));
    }

    public Vector2 TextureScale
    {
        get => Get("_MainTex_Scale", Vector4.One).AsVector2();
        set => SetVector("_MainTex_Scale", new(value, 0, 0));
    }

    public float GetFloat(string name) => Get(name).X;
    public void SetFloat(string name, float value) => SetVector(name, new(value, 0, 0, 0));

    public Color GetColor(string name)
    {
        var value = Get(name, Vector4.One);
        return new(value.X, value.Y, value.Z, value.W);
    }

    public void SetColor(string name, Color value) => SetVector(name, value.ToVector());

    public Vector4 GetVector(string name) => Get(name);

    public void SetVector(string name, Vector4 value)
    {
        values[name] = value;
        Version++;
    }

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? value)
    {
        textures[name] = value;
        Version++;
    }

    public bool IsKeywordEnabled(string name) => keywords.Contains(name);

    public void SetKeyword(string name, bool on)
    {
        if (on ? keywords.Add(name) : keywords.Remove(name)) Version++;
    }

    public string GetTag(string name) => tags.GetValueOrDefault(name, "");
    public void SetTag(string name, string value) => tags[name] = value;

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, RenderQueue = RenderQueue };
        foreach (var (name, value) in values) copy.values[name] = value;
        foreach (var (name, value) in textures) copy.textures[name] = value;
        foreach (var (name, value) in tags) copy.tags[name] = value;
        copy.keywords.UnionWith(keywords);
        return copy;
    }

    Vector4 Get(string name, Vector4 otherwise = default) => values.GetValueOrDefault(name, otherwise);

    /// <summary>The place in the order of drawing that holds.</summary>
    public int Queue => Packed.Queue;

    /// <summary>The shader's blending, unless "_SrcBlend" and its companions say otherwise.</summary>
    public Blending Blending => Packed.Blending;

    public ref readonly Surface Surface => ref Packed.Surface;
    internal Texture? NoiseTexture => Packed.Noise;

    /// <summary>What drawing asks of the properties in every frame, gathered anew only after a change.</summary>
    struct Summary
    {
        public int Version, Queue;
        public Blending Blending;
        public Texture? Noise;
        public Surface Surface;
    }

    ref readonly Summary Packed
    {
        get
        {
            if (summary.Version == Version) return ref summary;
            summary = new()
            {
                Version = Version,
                Queue = RenderQueue < 0 ? Shader.Queue : RenderQueue,
                Blending = !values.TryGetValue("_SrcBlend", out var source) ? Shader.Blending
                    : new((BlendFactor)(int)source.X, (BlendFactor)(int)Get("_DstBlend").X,
                        Get("_ZWrite", Vector4.One).X != 0),
                Noise = GetTexture("_NoiseTex"),
                Surface = new()
                {
                    Tint = Color.ToLinear(),
                    Emission = new(
                        IsKeywordEnabled("_EMISSION") ? Shining("_EmissionColor") : default, GetFloat("_EffectAmount")),
                    Texture = new(TextureScale, TextureOffset.X, TextureOffset.Y),
                    Light = new(Get("_Rim", new(0.35f)).X, Get("_Gloss", new(0.22f)).X,
                        Shader == Shader.Puff ? 1 : 0, GetFloat("_TriggerTime")),
                    Edge = Shader == Shader.Ripple ? Get("_SphereCenter")
                        : new(Shining("_EdgeColor"), GetFloat("_EdgeWidth")),
                },
            };
            return ref summary;
        }
    }

    /// <summary>A colour whose alpha says how strongly it shines.</summary>
    Vector3 Shining(string name)
    {
        var color = GetColor(name).ToLinear();
        return color.AsVector3() * color.W;
    }
}
