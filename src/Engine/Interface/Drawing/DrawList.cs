using Engine.Graphics;

namespace Engine.Interface;

/// <summary>
/// What the interface looks like in one frame. Graphics fill it in drawing order; a window draws it. All coordinates
/// are those of the graphic that is drawing, y up; <see cref="Transform"/> takes them to pixels.
/// </summary>
public sealed partial class DrawList
{
    /// <summary>From the current graphic's coordinates to pixels of the target, whose y points down.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>The opacity of the groups around the current graphic.</summary>
    public float Alpha { get; set; } = 1;

    public void Clear() { }

    /// <summary>Shows only what lies in the area, until the matching <see cref="PopClip"/>. Clips nest.</summary>
    public void PushClip(Rect area, float radius = 0) { }

    public void PopClip() { }

    /// <summary>A rounded rectangle with everything that belongs to its look: fill, rim, lip, glint, shadow.</summary>
    public void Shape(Rect area, in ShapeLook look) { }

    public void Picture(Rect area, Sprite sprite, in PictureLook look) { }

    /// <summary>Text that was laid out before, with the lower left corner of its box at a point.</summary>
    public void Text(TextLayout text, Vector2 corner, in TextLook look) { }
}
