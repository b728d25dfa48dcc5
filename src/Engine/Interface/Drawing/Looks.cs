namespace Engine.Interface;

/// <summary>How a rounded rectangle looks.</summary>
public readonly record struct ShapeLook(Color Top, Color Bottom, float Radius);

/// <summary>How a picture is drawn.</summary>
public readonly record struct PictureLook(Color Tint)
{
    /// <summary>From 0, in colour, to 1, in greys.</summary>
    public float Grey { get; init; }

    /// <summary>How much of it shows, from the left or around the centre.</summary>
    public float Fill { get; init; } = 1;
    public bool IsRadial { get; init; }
}

/// <summary>How text is coloured. Its size and font belong to its layout.</summary>
public readonly record struct TextLook(Color Color)
{
    public Color Outline { get; init; }

    /// <summary>The outline's width as a share of the text's size.</summary>
    public float OutlineWidth { get; init; }
}
