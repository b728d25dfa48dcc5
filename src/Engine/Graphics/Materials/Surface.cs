using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// What a material says about one thing that is drawn, in linear light, as the graphics device reads it.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Surface
{
    public Vector4 Tint;

    /// <summary>Light of its own, and how grey it is.</summary>
    public Vector4 Emission;

    /// <summary>Scale and offset of the texture.</summary>
    public Vector4 Texture;

    /// <summary>Rim, gloss, softness of the outline, and the moment at which it began to dissolve.</summary>
    public Vector4 Light;

    /// <summary>Colour and width of the dissolving edge, or the middle of the rings.</summary>
    public Vector4 Edge;
}

/// <summary>A surface in its place: the columns of its matrix from local to world space, and its looks.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Instance
{
    public Vector4 X, Y, Z;
    public Surface Surface;

    public void Place(in Matrix4x4 m) => (X, Y, Z) =
        (new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43));
}
