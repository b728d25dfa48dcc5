using Engine.Tests.Interface;
using GameCore.UI;
using static Engine.Interface.Elements;

namespace Game.Tests.Menu;

public class PlayerPageTests : InterfaceWorld
{
    [Fact]
    public void News_wait_until_the_finger_has_left_the_page()
    {
        var (player, told) = (new PlayerSummary { Coins = 500 }, new List<(int Before, int Now)>());
        Show(Layer("Menu", new PlayerPage
        {
            Player = () => player,
            Build = (now, before) =>
            {
                told.Add((before.Coins, now.Coins));
                return Layer("Page");
            },
        }));

        player = player with { Coins = 520 };
        Press(500, 500);
        world.Advance(3);
        Assert.Equal([(500, 500)], told);

        Release();
        world.Advance(3);
        Assert.Equal([(500, 500), (500, 520)], told);
    }
}
