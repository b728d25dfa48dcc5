namespace Engine.Interface;

/// <summary>What an element shows. It is drawn behind the element's children.</summary>
public abstract class Graphic : BoxPart
{
    /// <summary>Tints what is shown; its alpha fades it.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether a finger on it is a finger on the element; otherwise it reaches what lies below.</summary>
    public bool CatchesInput { get; set; } = true;

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        if (Box.graphic.Exists())
            throw new InvalidOperationException($"{owner.Name} shows something already.");
        Box.graphic = this;
    }

    protected internal abstract void Draw(DrawList list, Rect area);

    /// <summary>Whether a point in the element's coordinates lies on it.</summary>
    protected internal virtual bool Covers(Vector2 point, Rect area) => area.Contains(point);

    /// <summary>The size that it has by nature along an axis, for boxes that fit their content.</summary>
    internal virtual float ContentSize(int axis) => 0;
}

/// <summary>Shows nothing, yet catches input, also somewhat beyond the edges of small buttons.</summary>
public sealed class TouchArea : Graphic
{
    public float Margin { get; set; }

    protected internal override void Draw(DrawList list, Rect area) { }
    protected internal override bool Covers(Vector2 point, Rect area) => area.Grow(Margin).Contains(point);
}
