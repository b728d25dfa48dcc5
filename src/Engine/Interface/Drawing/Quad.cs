using System.Runtime.InteropServices;

namespace Engine.Interface;

/// <summary>What a quad shows the inside of.</summary>
enum QuadForm
{
    /// <summary>Corners: the radii, clockwise from the upper left.</summary>
    Box,
    /// <summary>Corners: first fact and number of its points, radius.</summary>
    Polygon,
    /// <summary>A bent stroke with round ends. Corners: radius, half the width, middle and half of its angle.</summary>
    Arc,
    /// <summary>A dashed line along a box. Corners: radius, half the width, length of a dash, step to the next.</summary>
    Dashes,
    /// <summary>
    /// Corners: from here to the left neighbour and to the right one. Stops: points of the atlas for a unit, of the
    /// three. Edge: how much bolder, the outline, the rim around it, the shadow's drop. Extra: the outline's drop.
    /// </summary>
    Glyph,
}

/// <summary>How a quad is coloured.</summary>
enum QuadPaint
{
    /// <summary>Flow: (x, y, z) with the gradient's place at x * p.x + y * p.y + z.</summary>
    Along,
    /// <summary>Flow: the centre, and one over the radii.</summary>
    Around,
    /// <summary>As Around, but only in every other sector. Extra: the number of rays, their turn.</summary>
    Rays,
    /// <summary>Tilted bands. Flow and Stops.xy: where three of them begin and end, at the centre's height.</summary>
    Bands,
    /// <summary>Flow: left, top, right, bottom in the texture. Stops: borders. Extra: fill, grey, texture for a unit.</summary>
    Picture,
}

/// <summary>
/// A rectangle on its way to the window, which draws all of them in one go. All lengths are in the units of the graphic
/// that drew it, measured from the quad's origin, y up.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
struct Quad
{
    /// <summary>How far a unit to the right and a unit up lead, in the list's pixels, y down.</summary>
    public Vector2 Right, Up;

    /// <summary>Its place in the list's pixels.</summary>
    public Vector2 Origin;

    /// <summary>Half the size of the form.</summary>
    public Vector2 Half;

    /// <summary>The corners of what is to be drawn, shadows and rims included.</summary>
    public Vector2 Min, Max;

    public Vector4 Corners;

    /// <summary>
    /// How far the form is grown, how far its edge is blurred; then the same form, raised and grown, that is cut out.
    /// </summary>
    public Vector4 Edge;

    public Vector4 Flow, Stops, Extra;
    public uint Color0, Color1, Color2, Color3, Color4;

    /// <summary>Form, paint and texture, a byte each.</summary>
    public uint Kind;

    /// <summary>The fact where the innermost clip begins, or -1.</summary>
    public int Clip;

    /// <summary>The atlas cells of a glyph and its two neighbours, ten bits each.</summary>
    public uint Cells;

    public void Set(QuadForm form, QuadPaint paint, int texture = 0) => Kind = (uint)form | (uint)paint << 8 | (uint)texture << 16;
}
