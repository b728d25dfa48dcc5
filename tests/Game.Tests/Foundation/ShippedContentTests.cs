namespace Game.Tests.Foundation;

public class ShippedContentTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_shipped_content_is_sound(bool isHeadless)
    {
        using var world = new World(new() { IsHeadless = isHeadless });
        GameProgram.Define(world);
        Assert.Equal([], GameCheck.Run(world));
    }
}
