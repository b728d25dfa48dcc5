namespace Engine.Tests;

public class InputTests : TestWorld
{
    [Fact]
    public void Who_is_called_away_lets_go_of_all_and_taps_on_nothing()
    {
        var input = world.Slot<Input>();
        input.Press(new Vector2(1, 2));
        input.Press(MouseButton.Secondary);
        input.Press(KeyCode.W);
        input.EndFrame();
        input.LetGo();
        Assert.Equal(TouchPhase.Cancelled, Assert.Single(input.Touches).Phase);
        Assert.False(input.IsTapped || input.IsHeld(MouseButton.Secondary) || input.IsHeld(KeyCode.W));
    }

    [Fact]
    public void The_link_that_has_started_the_game_is_followed_once()
    {
        var (links, followed) = (world.Slot<Links>(), new List<string>());
        links.Arrive("early");
        links.Arrived += followed.Add;
        links.Arrived += followed.Add;
        Assert.Equal(["early"], followed);
    }
}
