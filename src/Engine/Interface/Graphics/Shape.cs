namespace Engine.Interface;

/// <summary>A rounded rectangle: plates, buttons, bars, dimming.</summary>
public sealed class Shape(ShapeLook look) : Graphic
{
    public Shape() : this(default) { }

    public ShapeLook Look { get; set; } = look;

    protected internal override void Draw(DrawList list, Rect area) => list.Shape(area, Look);
}
