using Engine.Graphics;
using StbImageSharp;

namespace Engine.Tests.Graphics;

public class PngTests
{
    /// <summary>Between them they use every way in which a row can be told.</summary>
    [Theory]
    [InlineData("pictures/icons.png")]
    [InlineData("pictures/cards/knight.png")]
    [InlineData("models/palette.png")]
    public void Our_pictures_are_read_as_any_other_reader_does(string path)
    {
        var file = File.ReadAllBytes(Path.Combine(new WorldOptions().AssetFolder, path));
        var expected = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
        var (width, height, pixels) = PngFile.Read(file)!.Value;
        Assert.Equal((expected.Width, expected.Height), (width, height));
        Assert.True(pixels.AsSpan().SequenceEqual(expected.Data));
    }

    [Fact]
    public void Files_of_another_kind_are_left_to_others() => Assert.Null(PngFile.Read([0xFF, 0xD8, 0xFF, 0xE0, 0, 0, 0, 0, 0]));
}
