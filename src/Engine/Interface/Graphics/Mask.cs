namespace Engine.Interface;

/// <summary>Shows the element's children only inside its box, or only outside; only there they are touched.</summary>
public sealed class Mask : BoxPart
{
    public float Radius { get; set; }

    /// <summary>Cuts a hole in place of a window: a figure without its feet, a screen dimmed but for one button.</summary>
    public bool IsHole { get; set; }

    /// <summary>The box whose area counts when it is not the element's own.</summary>
    public Box? Window { get; set; }

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        Box.mask = this;
    }

    internal void Push(DrawList list, in Matrix3x2 toPixels)
    {
        var window = Window.OrNone();
        list.Transform = window?.ToPixels ?? toPixels;
        var area = (window ?? Box).CurrentArea;
        if (IsHole) list.PushHole(area, Radius);
        else list.PushClip(area, Radius);
    }

    /// <summary>Whether children are seen at a point, given in pixels.</summary>
    internal bool Shows(Vector2 point, in Matrix3x2 toPixels)
    {
        var window = Window.OrNone();
        var isInside = Matrix3x2.Invert(window?.ToPixels ?? toPixels, out var toLocal)
            && (window ?? Box).CurrentArea.Contains(Vector2.Transform(point, toLocal));
        return isInside != IsHole;
    }
}
