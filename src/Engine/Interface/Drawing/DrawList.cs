using Engine.Graphics;

namespace Engine.Interface;

/// <summary>
/// What the interface looks like in one frame. Graphics fill it in drawing order; a window draws it. All coordinates
/// are those of the graphic that is drawing, y up; <see cref="Transform"/> takes them to pixels.
/// </summary>
public sealed partial class DrawList
{
    /// <summary>How many pictures one call can draw from.</summary>
    public const int TexturesPerBatch = 8;

    Quad[] quads = new Quad[256];
    int count;
    readonly List<Batch> batches = [new(0, 0)];
    readonly List<Texture> textures = [];

    /// <summary>What quads refer to: the points of forms, and clips.</summary>
    readonly List<Vector4> facts = [];

    /// <summary>Quads that are drawn with one call, and the first of their textures.</summary>
    internal record struct Batch(int FirstQuad, int FirstTexture);

    /// <summary>From the current graphic's coordinates to pixels of the target, whose y points down.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>The opacity of the groups around the current graphic.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Takes the colour out of all that follows, up to 1.</summary>
    public float Grey { get; set; }

    /// <summary>The letters that it shows.</summary>
    public GlyphAtlas Glyphs => field ??= World.Current.Slot<GlyphAtlas>();

    internal ReadOnlySpan<Quad> Quads => quads.AsSpan(0, count);
    internal List<Batch> Batches => batches;
    internal List<Texture> Textures => textures;
    internal List<Vector4> Facts => facts;

    public void Clear()
    {
        (Transform, Alpha, Grey, count) = (Matrix3x2.Identity, 1, 0, 0);
        batches.Clear();
        batches.Add(new(0, 0));
        textures.Clear();
        facts.Clear();
        clips.Clear();
    }

    /// <summary>
    /// Begins a quad around a point of the current graphic that covers an area around that point. What lies outside
    /// the clip altogether is left out again by <see cref="Add"/>.
    /// </summary>
    Quad Start(Vector2 center, Vector2 min, Vector2 max) => new()
    {
        Right = new(Transform.M11, Transform.M12), Up = new(Transform.M21, Transform.M22),
        Origin = Vector2.Transform(center, Transform), Min = min, Max = max,
        Clip = clips.Count > 0 ? clips[^1].Fact : -1, Edge = new(0, 0, 0, NoCut),
    };

    /// <summary>A cut-out form that is shrunk to nothing.</summary>
    const float NoCut = -1e6f;

    void Add(in Quad quad)
    {
        if (clips.Count > 0 && !clips[^1].Sees(quad)) return;
        if (count == quads.Length) Array.Resize(ref quads, count * 2);
        quads[count++] = quad;
    }

    /// <summary>The place of a texture among those of the current batch.</summary>
    int Place(Texture texture)
    {
        var first = batches[^1].FirstTexture;
        for (var i = first; i < textures.Count; i++)
            if (ReferenceEquals(textures[i], texture)) return i - first;
        if (textures.Count - first == TexturesPerBatch) batches.Add(new(count, first = textures.Count));
        textures.Add(texture);
        return textures.Count - 1 - first;
    }

    uint Pack(Color color) => Pack(color, Alpha);

    uint Pack(Color color, float alpha)
    {
        if (Grey > 0)
        {
            var grey = color.R * 0.299f + color.G * 0.587f + color.B * 0.114f;
            color = Color.Lerp(color, new(grey, grey, grey, color.A), Grey);
        }
        var c = Vector4.Clamp(color.ToVector() * new Vector4(1, 1, 1, alpha), Vector4.Zero, Vector4.One) * 255
            + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }
}
