namespace Engine.Desktop.Tests;

public class TextureTests
{
    [Fact]
    public void Colours_are_multiplied_by_their_alpha_and_rounded()
    {
        var pixels = new byte[(256 * 256 + 1) * 4]; // every colour with every alpha, and one that fills no vector
        for (var i = 0; i < pixels.Length; i += 4)
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(i / 4), (byte)(255 - i / 4), 7, (byte)(i / 1024));
        var result = new byte[pixels.Length];
        GpuTexture.Multiply(pixels, result);
        for (var i = 0; i < pixels.Length; i++)
            if (result[i] != (i % 4 == 3 ? pixels[i] : Math.Round(pixels[i] * pixels[i | 3] / 255.0))) Assert.Fail($"{i}: {result[i]}");
    }
}
