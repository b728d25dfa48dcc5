namespace Engine.Graphics;

/// <summary>
/// What happens to the picture of its object's camera once it is drawn. Weak devices leave out the glow.
/// </summary>
public sealed class PostProcessing : Scenelet
{
    /// <summary>How far things that shine by themselves glow around them.</summary>
    public float Bloom { get; set; } = 0.5f;

    /// <summary>How much darker the corners are.</summary>
    public float Vignette { get; set; } = 0.15f;

    public float Saturation { get; set; } = 1;
    public float Contrast { get; set; } = 1;
}
