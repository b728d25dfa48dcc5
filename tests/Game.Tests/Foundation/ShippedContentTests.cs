using Game.Presentation;
using GameCore.Bots;
using GameCore.Tutorial;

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
        Assert.Empty(ContentCheck.Run(world));
        Assert.Equal([], LooksCheck.Run(world));
        Assert.Equal([], BotCheck.Run(world));
        Assert.Equal([], TutorialCheck.Run(world));
    }
}
