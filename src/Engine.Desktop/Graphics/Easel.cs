namespace Engine.Desktop;

/// <summary>What a stage is drawn on: first with several samples a pixel, then smoothed.</summary>
sealed class Easel : IDisposable
{
    readonly RenderTarget samples;

    public Easel(Silk.NET.OpenGL.GL gl, Vector2 size, QualitySettings quality)
    {
        samples = new(gl, size, quality.Format, quality.Samples, hasDepth: true);
        Picture = new(gl, size, quality.Format);
    }

    public Vector2 Size => Picture.Size;
    public RenderTarget Picture { get; }

    public void Bind() => samples.Bind();
    public void Smooth() => samples.CopyTo(Picture);

    public void Dispose()
    {
        samples.Dispose();
        Picture.Dispose();
    }
}
