namespace Engine.Interface;

/// <summary>How a rounded rectangle looks, or another form in its place.</summary>
public readonly record struct ShapeLook(Color Top, Color Bottom, float Radius)
{
    public ShapeLook(Color color, float radius = 0) : this(color, color, radius) { }

    /// <summary>When it is more than 0, the radius is this share of the height, and <see cref="Radius"/> at most.</summary>
    public float RadiusShare { get; init; }

    /// <summary>Radii of their own, clockwise from the upper left.</summary>
    public Vector4? Corners { get; init; }

    /// <summary>Corners that replace the rectangle's; the radius rounds them.</summary>
    public Form? Form { get; init; }

    /// <summary>More colours than top and bottom.</summary>
    public Gradient? Fill { get; init; }

    /// <summary>Lets the colours run from a point outwards, in units of half the size: (0, 0) is the centre.</summary>
    public Vector2? Focus { get; init; }

    /// <summary>Colours only so many rays around the focus.</summary>
    public int Rays { get; init; }

    /// <summary>How far the rays are turned, in turns.</summary>
    public float RayTurn { get; init; }

    /// <summary>The line around what can be pressed.</summary>
    public Color Rim { get; init; }
    public float RimWidth { get; init; }

    /// <summary>When it is more than 0, the rim is broken into dashes of this length, on the edge.</summary>
    public float Dash { get; init; }

    /// <summary>The thickness that one sees below the face. A share of the height is added to its height.</summary>
    public Color Lip { get; init; }
    public float LipHeight { get; init; }
    public float LipShare { get; init; }

    /// <summary>Light on the upper edge, or the shade in a well.</summary>
    public Color Edge { get; init; }
    public float EdgeHeight { get; init; }

    /// <summary>The small light at the upper left of what can be pressed.</summary>
    public Color Glint { get; init; }

    /// <summary>Tilted bands of light over the face, from some height on.</summary>
    public Color Sheen { get; init; }
    public float SheenFrom { get; init; }

    public Color Shadow { get; init; }
    public float ShadowDrop { get; init; }
    public float ShadowBlur { get; init; }

    internal float RadiusAt(float height) => RadiusShare > 0 ? Math.Min(Radius, RadiusShare * height) : Radius;
    internal float LipAt(float height) => LipHeight + LipShare * height;
}

/// <summary>Two to five colours, each at its place between 0, where the first stands, and 1.</summary>
public sealed class Gradient
{
    readonly (float At, Color Color)[] stops;

    public Gradient(params (float At, Color Color)[] stops)
    {
        if (stops.Length is < 2 or > 5) throw new ArgumentException("A gradient has two to five colours.", nameof(stops));
        this.stops = stops;
    }

    /// <summary>Evenly spread.</summary>
    public Gradient(params Color[] colors) : this([.. colors.Select((c, i) => (i / (colors.Length - 1f), c))]) { }

    internal (float At, Color Color) this[int stop] => stops[Math.Min(stop, stops.Length - 1)];

    /// <summary>The colour at a place from 0 to 1.</summary>
    public Color At(float place)
    {
        place = Math.Min(place, stops[^1].At);
        var next = Math.Max(1, Array.FindIndex(stops, stop => stop.At >= place));
        var (from, to) = (stops[next - 1], stops[next]);
        return Color.Lerp(from.Color, to.Color, Math.Clamp((place - from.At) / (to.At - from.At), 0, 1));
    }
}

/// <summary>How a picture is drawn.</summary>
public readonly record struct PictureLook(Color Tint)
{
    /// <summary>From 0, in colour, to 1, in greys.</summary>
    public float Grey { get; init; }

    /// <summary>How much of it shows, from the left or clockwise around the centre.</summary>
    public float Fill { get; init; } = 1;
    public bool IsRadial { get; init; }

    /// <summary>Laid over what is opaque in it: a flash, or, when it is opaque itself, a silhouette.</summary>
    public Color Cover { get; init; }

    /// <summary>Rounds its corners.</summary>
    public float Radius { get; init; }
}

/// <summary>How text is coloured. Its size and font belong to its layout; widths here are shares of that size.</summary>
public readonly record struct TextLook(Color Color)
{
    /// <summary>The colour at the letters' feet; the same as at their top when left out.</summary>
    public Color? Bottom { get; init; }

    public Color Outline { get; init; }
    public float OutlineWidth { get; init; }

    /// <summary>How far the outline reaches down within the rim, as if the letters were thick.</summary>
    public float OutlineDrop { get; init; }

    /// <summary>A second line around the outline.</summary>
    public Color Rim { get; init; }
    public float RimWidth { get; init; }

    /// <summary>A hard shadow of all that, straight below.</summary>
    public Color Shadow { get; init; }
    public float ShadowDrop { get; init; }
}
