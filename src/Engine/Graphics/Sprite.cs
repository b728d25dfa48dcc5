namespace Engine.Graphics;

/// <summary>A part of a texture, in pixels with y pointing down, that is drawn as a picture of its own.</summary>
public sealed class Sprite(Texture texture, Rect region) : Asset
{
    public Texture Texture => texture;
    public Rect Region => region;

    /// <summary>
    /// Width in pixels of the edges (left, bottom, right, top) that keep their size when the sprite is stretched.
    /// </summary>
    public Vector4 Border { get; init; }

    public Vector2 Size => region.Size;
}
