using Engine.Interface;

namespace Engine.Desktop;

/// <summary>Draws what the interface looks like. The window calls it when the 3D picture is finished.</summary>
public interface IDrawListRenderer : IDisposable
{
    /// <summary>
    /// Draws a list into the bound frame buffer. Depth test and blending are set by the caller and hold afterwards; a
    /// canvas that stands in the world is drawn with the same call, in perspective.
    /// </summary>
    /// <param name="toClip">From the list's pixels, y down, to clip space.</param>
    void Draw(DrawList list, in Matrix4x4 toClip);
}
