namespace Engine.Interface;

/// <summary>A rounded rectangle: plates, buttons, bars, dimming.</summary>
public sealed class Shape(ShapeLook look) : Graphic
{
    public Shape() : this(default) { }

    public ShapeLook Look { get; set; } = look;

    protected internal override void Draw(DrawList list, Rect area) => list.Shape(area,
        Color with { A = 1 } == Color.White ? Look : Look with { Top = Look.Top * Tint, Bottom = Look.Bottom * Tint });

    /// <summary>Colours the face; the drawing fades all of it.</summary>
    Color Tint => Color with { A = 1 };
}
