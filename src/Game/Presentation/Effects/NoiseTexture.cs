using Engine.Graphics;

namespace Game.Presentation;

/// <summary>The pattern that new units grow out of.</summary>
static class NoiseTexture
{
    const int Side = 64;

    public static void Define(Content content) => content.Define("textures/NoiseTexture", Clouds);

    static Texture Clouds()
    {
        var pixels = new byte[Side * Side * 4];
        for (var i = 0; i < Side * Side; i++)
        {
            pixels.AsSpan(i * 4, 4).Fill((byte)(255 * Noise.At(i % Side / 8f, i / Side / 8f)));
            pixels[i * 4 + 3] = 255;
        }
        return new(Side, Side, pixels);
    }
}
