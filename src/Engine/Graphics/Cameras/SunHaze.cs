namespace Engine.Graphics;

/// <summary>Warm light that falls into the picture of its object's camera from the upper left.</summary>
public sealed class SunHaze : Scenelet
{
    public Color Color { get; set; } = new(1, 0.86f, 0.45f, 0.45f);
}
