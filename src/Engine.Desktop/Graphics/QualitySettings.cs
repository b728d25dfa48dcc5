using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>What a quality tier means for drawing.</summary>
/// <param name="Samples">Samples a pixel, which smooth edges.</param>
/// <param name="ShadowTaps">Looks at the shadow map to each side.</param>
/// <param name="Lamps">Point lights that show at once.</param>
sealed record QualitySettings(InternalFormat Format, int Samples, int ShadowSize, int ShadowTaps, int Lamps)
{
    public static QualitySettings For(QualityTier tier) => tier switch
    {
        QualityTier.Low => new(InternalFormat.Srgb8Alpha8, 2, 1024, 1, 0),
        QualityTier.Medium => new(InternalFormat.Rgba16f, 4, 2048, 2, 2),
        _ => new(InternalFormat.Rgba16f, 4, 2048, 2, 4),
    };
}
