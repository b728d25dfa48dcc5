using Engine.Tests.Interface;
using GameCore.PopupPanels;
using GameCore.UI;

namespace Game.Tests.Menu;

public class PageTests : InterfaceWorld
{
    [Theory]
    [InlineData(51, "Ends in: 2D 3H")]
    [InlineData(5, "Ends in: 5H")]
    [InlineData(0.5, "Ends in: 0H")]
    public void An_event_tells_how_long_it_goes_on(double hours, string expected) => world.Run(() =>
    {
        Texts.Current.Locale = "en-US";
        Assert.Equal(expected, EventsPanel.Left(TimeSpan.FromHours(hours)).Value);
    });

    [Fact]
    public void The_drawer_comes_to_the_same_place_each_time()
    {
        world.Run(() => GameProgram.Define(world));
        foreach (var need in (string[])["pictures/icons", .. HamburgerMenuPopup.Needs]) world.Content.Load<Asset>(need);
        world.Step();
        SceneObject popup = null!;
        world.Run(() => sheet.Add(popup = HamburgerMenuPopup.Build()));
        var drawer = popup.Require<HamburgerMenuPopup>();
        var places = new List<float>();
        for (var i = 0; i < 3; i++)
        {
            world.Run(() => drawer.SuddenClose(true));
            world.Run(drawer.OpenPanel);
            world.Advance(0.7);
            places.Add(popup.Position.X);
            world.Run(drawer.ClosePanel);
            world.Advance(0.1); // and before it is quite gone
        }
        Assert.Equal([540 - 716, 540 - 716, 540 - 716], places);
    }
}
