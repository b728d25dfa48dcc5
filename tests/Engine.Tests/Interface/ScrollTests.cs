/*
 * Drives a scroll view with fingers and the wheel and checks where its content comes to stand. The
 * constructor builds the same view for each test, with a button at the top of a list, and counts
 * clicks in clicks. VerticalPosition is 1 at the top of the content and 0 at its end, and y grows
 * upwards, so a finger that moves up lowers the position. Tests move the finger step by step and
 * then advance the world to see what goes on after the release.
 */
using Engine.Interface;
using static Engine.Interface.Elements;

namespace Engine.Tests.Interface;

public class ScrollTests : InterfaceWorld
{
    readonly ScrollView view;
    readonly Button button = new();
    int clicks;

    public ScrollTests()
    {
        // 500 and 1500 make a list 2000 high in a view of 1000, so 1000 pixels can be scrolled and
        // one pixel is 0.001 of the position. The button covers y 500 to 1000 at first.
        var list = Column(0, Plain().With(button).Sized(400, 500), Plain().Sized(400, 1500));
        view = Show(Scroll(list).Pin(default, 0, 0, 400, 1000));
        button.Clicked.Add(() => clicks++);
        // Lays out the list before a test reads positions or touches it.
        Step();
    }

    [Fact]
    public void A_drag_moves_the_content_with_the_finger_and_takes_the_click()
    {
        Press(200, 600);
        Assert.Equal(ControlState.Pressed, button.State);
        Move(200, 650);
        // The button gives up its press as soon as the drag begins, so the release over it cannot
        // click.
        Assert.Equal(ControlState.Ready, button.State);
        Move(200, 850);
        // The finger went from 600 to 850, which is 250 pixels; less 14 that leaves 236 of 1000.
        Assert.Equal(1 - 0.236f, view.VerticalPosition, 3); // the first 14 pixels decide that it is a drag
        Release();
        Assert.Equal(0, clicks);
        // The button has moved up by 236 and now begins at 736, so 900 still meets it: a drag
        // spoils only its own click.
        Tap(200, 900);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_flick_glides_on_until_it_comes_to_rest()
    {
        Press(200, 300);
        for (var y = 320; y <= 420; y += 20) Move(200, y);
        Release();
        var released = view.VerticalPosition;
        world.Advance(0.3);
        // The content has to glide more than 50 pixels further after the release.
        Assert.True(view.VerticalPosition < released - 0.05f);
        world.Advance(5);
        var rest = view.VerticalPosition;
        world.Advance(0.2);
        // Compared without tolerance, so the glide must really stop and not just become very slow.
        Assert.Equal(rest, view.VerticalPosition);
        view.VerticalPosition = 0.9f;
        // Without inertia the same flick leaves the content exactly where the finger let go.
        view.HasInertia = false;
        Press(200, 300);
        for (var y = 320; y <= 420; y += 20) Move(200, y);
        Release();
        released = view.VerticalPosition;
        world.Advance(0.3);
        Assert.Equal(released, view.VerticalPosition);
    }

    [Fact]
    public void Who_holds_still_before_he_lets_go_stays_there()
    {
        Press(200, 300);
        for (var y = 320; y <= 420; y += 20) Move(200, y);
        // The finger stays down without moving for 0.3 seconds, in which the speed of the flick
        // has to fade, or the release would send the content gliding.
        world.Advance(0.3);
        var held = view.VerticalPosition;
        Release();
        world.Advance(1);
        Assert.Equal(held, view.VerticalPosition, 3);
    }

    [Fact]
    public void Beyond_the_ends_the_content_resists_and_springs_back()
    {
        Press(200, 800);
        Move(200, 780);
        Move(200, 380);
        // The finger pulls 420 pixels down from the top. Followed fully, even less the 14, that
        // would give about 1.4; the resistance keeps it below 1.25.
        Assert.InRange(view.VerticalPosition, 1.05f, 1.25f);
        Release();
        world.Advance(1.5);
        Assert.Equal(1, view.VerticalPosition, 3);
        // The setter takes a position a little beyond the end as it is; cutting it to 1 would
        // break code that moves the content there in small steps.
        view.VerticalPosition = 1.012f;
        Assert.Equal(1.012f, view.VerticalPosition, 4);
    }

    [Fact]
    public void Content_that_is_shorter_than_the_view_still_answers_to_its_position()
    {
        view.Content.Rebuild();
        view.Content.Self.DestroyChildren();
        // 100 high in a view of 1000 leaves nothing to scroll, so a position cannot be had by
        // dividing by the length that is left over.
        view.Content.Self.With(Plain().Sized(400, 100));
        Step();
        Assert.Equal(1, view.VerticalPosition, 3);
        var frames = 0;
        // Each round pushes by 0.01 and then lets the view pull back in a step. The bound of 100
        // ends the loop if the pushes never add up to 1.012.
        for (; view.VerticalPosition < 1.012f && frames < 100; frames++)
        {
            view.VerticalPosition += 0.01f;
            Step();
        }
        Assert.InRange(frames, 1, 99);
        world.Advance(1);
        Assert.Equal(1, view.VerticalPosition, 3);
    }

    [Fact]
    public void Switching_the_view_off_ends_the_drag()
    {
        Press(200, 300);
        Move(200, 400);
        view.Enabled = false;
        Move(200, 600);
        // The finger is still down when the view returns, but its drag is over: moving on to 700
        // must not move the content. Only a new press starts another drag.
        view.Enabled = true;
        var position = view.VerticalPosition;
        Move(200, 700);
        world.Advance(0.5);
        Assert.Equal(position, view.VerticalPosition, 3);
        Release();
        Press(200, 300);
        Move(200, 320);
        Move(200, 400);
        Assert.True(view.VerticalPosition < position);
    }

    [Fact]
    public void A_drag_across_goes_to_the_view_around_that_moves_that_way_until_a_finger_holds_it()
    {
        var strip = new SceneObject("Strip").Stretch();
        view.Self.SetParent(strip);
        var outer = Show(Scroll(strip).Pin(default, 0, 0, 400, 1000));
        // The strip is 1200 wide in a view of 400, so 800 pixels can be scrolled across.
        strip.Pin(new(0, 1), 0, 0, 1200, 1000);
        outer.IsHorizontal = true;
        outer.IsVertical = false;
        Press(200, 300);
        Move(150, 305);
        Move(100, 305);
        Assert.Equal(1, view.VerticalPosition, 3);
        // The finger goes 100 to the left and a part of that is used up to decide on the drag,
        // hence between 80 and 100 of 800.
        Assert.InRange(outer.HorizontalPosition, 80f / 800, 100f / 800); // with the finger, once it counts as a drag
        Release();
        // The press stops the glide left by the release, so the position stays exactly the same
        // while the finger rests.
        Press(200, 300);
        var held = outer.HorizontalPosition;
        world.Advance(0.3);
        Assert.Equal(held, outer.HorizontalPosition);
    }

    [Fact]
    public void A_slider_in_a_list_leaves_it_the_drags_that_move_the_list()
    {
        var slider = button.Self.Add(new Slider());
        Press(200, 600);
        Move(220, 700);
        Move(240, 800);
        Release();
        // The slider is 400 wide and the press at 200 is its middle. Had it followed the finger to
        // 240 it would show 0.6, but the drag is mostly upwards and goes to the list.
        Assert.Equal(0.5f, slider.Value, 3);
        Assert.True(view.VerticalPosition < 0.95f);
        view.VerticalPosition = 1;
        Press(200, 600);
        // 100 across and 20 up is a drag for the slider: 300 of 400 gives 0.75, and the list stays
        // at the top.
        Move(300, 620);
        Assert.Equal((0.75f, 1), (slider.Value, view.VerticalPosition));
    }

    [Fact]
    public void The_wheel_scrolls_up_to_the_ends()
    {
        input.Pointer = new(200, 300);
        input.Wheel = -1;
        Step();
        // One notch is 120 pixels of the 1000.
        Assert.Equal(1 - 0.12f, view.VerticalPosition, 3);
        // Five notches would be 600 pixels up with only 120 left, so the position stops at 1 and
        // does not overshoot as a drag does.
        input.Wheel = 5;
        Step();
        Assert.Equal(1, view.VerticalPosition, 3);
    }
}
