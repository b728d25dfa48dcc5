namespace Engine.Tests;

public class SourceTests
{
    /// <summary>Nothing that is built or generated lies in these folders.</summary>
    [Theory]
    [InlineData("src")]
    [InlineData("tests")]
    public void No_line_is_longer_than_160_characters(string folder) =>
        Assert.Empty(Directory.EnumerateFiles(Path.Combine(new WorldOptions().AssetFolder, "..", folder), "*.cs", SearchOption.AllDirectories)
            .SelectMany(static file => File.ReadLines(file).Index().Where(static line => line.Item.Length > 160)
                .Select(line => $"{Path.GetFileName(file)}:{line.Index + 1}")));
}
