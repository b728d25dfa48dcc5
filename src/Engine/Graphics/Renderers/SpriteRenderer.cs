/*
 * Draws a sprite as a quad by adding one instance to each view that sees it. Pixel size sets the
 * quad's size, the region picks the part of the texture, and Color multiplies the material's tint.
 */
namespace Engine.Graphics;

/// <summary>A picture that stands in the world, around the place of its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    public SpriteRenderer() => CastsShadow = false;

    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>How many pixels of the picture are as long as one unit.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    public bool IsFlipped { get; set; }
    public bool FacesCamera { get; set; }

    public override void Show(View view)
    {
        if (Sprite.OrNone() is not { } sprite || (view.IsForShadows && !CastsShadow)) return;
        var size = new Vector3(sprite.Size / PixelsPerUnit, 1);
        var scale = Self.LossyScale;
        // Half the diagonal reaches the corners at any rotation, so the test ignores how the quad
        // is turned.
        if (!view.Sees(Self.Position, size.Length() / 2 * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)))) return;

        var shapes = World.Slot<Shapes>();
        var material = SharedMaterial.OrNone() ?? shapes.SpriteMaterial;
        var matrix = Self.Matrix;
        if (FacesCamera)
        {
            // The view's rotation replaces the object's own; only scale and position are kept.
            matrix = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(view.Rotation);
            matrix.Translation = Self.Position;
        }
        var instance = new Instance { Surface = material.Surface };
        instance.Place(Matrix4x4.CreateScale(size) * matrix);
        instance.Surface.Tint *= Color.ToLinear();
        var (region, texture) = (sprite.Region, sprite.Texture);
        var part = new Vector4(region.Width / texture.Width, region.Height / texture.Height,
            region.X / texture.Width, 1 - (region.Y + region.Height) / texture.Height);
        // Flipping starts at the right edge and runs backwards: width 0.125 at 0.25 becomes -0.125
        // at 0.375.
        instance.Surface.Texture = IsFlipped ? part with { X = -part.X, Z = part.Z + part.X } : part;
        view.Add(shapes.Quad, 0, material, instance, texture);
    }
}
