using Engine.Interface;
using Engine.Tests.Interface;
using Game.Look;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Tests.Look;

public class WidgetTests : InterfaceWorld
{
    [Fact]
    public void A_button_goes_down_under_the_finger_and_comes_back_also_in_a_frozen_game()
    {
        var clicks = 0;
        var button = Show(Button("Play", Looks.Sun, () => clicks++).Pin(default, 0, 0, 240, 112));
        var face = button.Self.GetBelow<ButtonFace>()!;
        world.Time.Scale = 0;
        Press(100, 3); // at the lower edge, from which the face moves away
        world.Advance(0.1);
        Assert.Equal(-8, face.Box.AnchoredPosition.Y, 2);
        Release();
        world.Advance(0.5);
        Assert.Equal((0, 1, 1), (face.Box.AnchoredPosition.Y, face.Self.LocalScale.X, clicks));
    }

    [Fact]
    public void A_button_that_waits_for_an_answer_keeps_its_colour_and_refuses_clicks()
    {
        var clicks = 0;
        var button = Show(Button("Buy", Looks.Leaf, () => clicks++).Pin(default, 0, 0, 240, 112));
        var face = button.Self.GetBelow<ButtonFace>()!;
        face.IsBusy = true;
        Tap(100, 50);
        Assert.Equal((0, Looks.Leaf.Top), (clicks, face.Self.Require<Shape>().Look.Top));
        face.IsBusy = false;
        Tap(100, 50);
        button.Interactable = false;
        world.Advance(0.3);
        Assert.Equal((1, Looks.Off.Top), (clicks, face.Self.Require<Shape>().Look.Top));
    }

    sealed class Question : Scenelet
    {
        public Button yes = null!;
    }

    [Fact]
    public void A_popup_reads_like_its_picture_and_comes_and_goes()
    {
        var yes = Button("Yes", Looks.Sun);
        var popup = Show(Popup("Question", new(820, 620), null,
            new Question { yes = yes }, Heading("Really?"), Row(yes)));
        Assert.Empty(Wiring.Missing(popup));
        Assert.Same(yes, popup.Require<Question>().yes);
        world.Advance(0.5);
        var paper = popup.Require<PopupMotion>().Paper;
        Assert.Equal((1, 1), (paper.LocalScale.X, paper.Require<CanvasGroup>().Alpha));
        popup.Require<PopupMotion>().Close();
        world.Advance(0.2);
        Assert.False(popup.Active);
    }

    [Fact]
    public void Tabs_tell_which_one_was_chosen_and_their_plate_follows()
    {
        var chosen = new List<int>();
        var tabs = Show(Tabs(chosen.Add, "Friends", "Inbox", "Clan").Pin(default, 0, 0, 900, 92));
        Step();
        Tap(450, 46);
        Tap(450, 46);
        tabs.Chosen = 2;
        world.Advance(0.3);
        Assert.Equal([1, 2], chosen);
        Assert.Equal(750, tabs.Plate.Self.Position.X, 1);
    }
}
