using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>What a quality tier means for drawing.</summary>
/// <param name="Samples">Samples a pixel, which smooth edges.</param>
/// <param name="ShadowLooks">Looks at the shadow map in a row, and as many rows.</param>
/// <param name="Lamps">Point lights that show at once.</param>
/// <param name="Scale">How fine the stage is, beside the interface over it.</param>
sealed record QualitySettings(InternalFormat Format, int Samples, int ShadowSize, int ShadowLooks, int Lamps, float Scale = 1)
{
    /// <summary>
    /// Low is for old phones, medium for the graphics that a laptop's processor brings along: it has all that high has, with
    /// slightly harder edges.
    /// </summary>
    public static QualitySettings For(QualityTier tier) => tier switch
    {
        QualityTier.Low => new(InternalFormat.Srgb8Alpha8, 2, 1024, 2, 0, Scale: 0.75f),
        QualityTier.Medium => new(InternalFormat.Rgba16f, 2, 2048, 3, 4),
        _ => new(InternalFormat.Rgba16f, 4, 2048, 5, 4),
    };
}
