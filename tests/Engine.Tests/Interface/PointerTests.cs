/*
 * Plays finger input to buttons and handlers in a world and checks who hears it and in what order.
 * Handlers and buttons write to one shared list, calls; Expect compares that list with a line of
 * text and then empties it, so each expectation covers what happened since the last one. Counted
 * places the square buttons that most tests aim at. Positions count from the lower left corner of
 * the sheet, in the same units as the taps until the screen size is changed.
 */
using Engine.Interface;
using static Engine.Interface.Elements;

namespace Engine.Tests.Interface;

public class PointerTests : InterfaceWorld
{
    readonly List<string> calls = [];

    /// <summary>Writes down all that it hears.</summary>
    sealed class Ear(List<string> calls, string name = "") : Scenelet, IPressHandler, IClickHandler, IDragHandler
    {
        void Note(string what) => calls.Add(name + what);

        public void OnPress(Pointer pointer) => Note("press");
        public void OnRelease(Pointer pointer) => Note("release");
        public void OnClick(Pointer pointer) => Note("click");
        public void OnBeginDrag(Pointer pointer) => Note("begin");
        public void OnDrag(Pointer pointer) => Note("drag");
        public void OnEndDrag(Pointer pointer) => Note("end");
    }

    /// <summary>
    /// Has no OnDrag of its own, so a drag that goes on adds nothing here and "drag" is written
    /// once, by Ear.
    /// </summary>
    sealed class Dragged(List<string> calls) : Scenelet, IDragHandler
    {
        public void OnBeginDrag(Pointer pointer) => calls.Add("also begin");
        public void OnEndDrag(Pointer pointer) => calls.Add("also end");
    }

    Button Counted(string name, float x, float y, float size = 100)
    {
        var button = new Button();
        // This action is added before those of a test, so the name is on the list even if a later
        // action throws or destroys the button.
        button.Clicked.Add(() => calls.Add(name));
        Show(Plain(name).With(button).Pin(default, x, y, size, size));
        return button;
    }

    void Expect(string expected)
    {
        Assert.Equal(expected, string.Join(", ", calls));
        // Emptying the list lets a test expect an empty text to show that the last tap was heard
        // by nobody.
        calls.Clear();
    }

    [Fact]
    public void A_finger_is_heard_in_order_by_all_handlers_of_the_object()
    {
        Show(Plain().With(new Ear(calls), new Dragged(calls)).Pin(default, 0, 0, 500, 500));
        Press(100, 100);
        Move(105, 100); // too little for a drag
        // The way from 100 to 200 is enough for a drag: both handlers hear its begin before Ear
        // hears the first drag. On release the click comes before the end of the drag.
        Move(200, 100);
        Release();
        Expect("press, begin, also begin, drag, release, click, end, also end");
    }

    [Fact]
    public void Input_arrives_before_components_are_updated()
    {
        var order = "";
        Counted("x", 0, 0).Clicked.Add(() => order += "click ");
        world.Spawn(new SceneObject()).Add(new Each(() => order += "update "));
        Press(50, 50);
        // Forgets what was written while the finger went down, so that just the frame of the
        // release is compared.
        order = "";
        Release();
        Assert.Equal("click update ", order);
    }

    sealed class Each(Action update) : Scenelet
    {
        protected override void OnUpdate() => update();
    }

    [Fact]
    public void The_frontmost_element_that_catches_input_is_met()
    {
        Counted("below", 0, 0);
        var above = Counted("above", 0, 0);
        Tap(50, 50);
        Expect("above");
        // Without catching input the upper button stays in place, but the tap goes on to the one
        // below it.
        above.Box.graphic!.CatchesInput = false;
        Tap(50, 50);
        Expect("below");
        above.Box.graphic.CatchesInput = true;
        // Later siblings lie in front, so index 0 puts this button behind the other although it
        // catches input again.
        above.Self.SiblingIndex = 0;
        Tap(50, 50);
        Expect("below");

        // An element stretched over a whole sheet with a higher order catches the tap and has no
        // handler, so nothing is heard. Once its canvas is disabled, the sheet below is met again.
        var front = world.Spawn(Sheet("Front", 5, Plain().Stretch()));
        Tap(50, 50);
        Expect("");
        front.Require<Canvas>().Enabled = false;
        Tap(50, 50);
        Expect("below");
        world.Spawn(Sheet("Later", 0, Plain().Stretch()));
        Tap(50, 50);
        Expect("");
    }

    [Theory]
    [InlineData(true, true, "below")] // alpha alone hides nothing from fingers
    [InlineData(false, true, "")]
    [InlineData(true, false, "")]
    public void Groups_decide_what_is_met_and_what_reacts(bool interactable, bool blocks, string heard)
    {
        var button = Counted("below", 0, 0);
        var group = new CanvasGroup { Alpha = 0, Interactable = interactable, BlocksInput = blocks };
        // The group sits on the button's own object and still decides over it. If Interactable is
        // false the button is Off; if only BlocksInput is false it stays Ready but is not met.
        button.Self.Add(group);
        Tap(50, 50);
        Expect(heard);
        Assert.Equal(interactable ? ControlState.Ready : ControlState.Off, button.State);
        // A disabled group has no say, so in all three cases the button clicks again.
        group.Enabled = false;
        Tap(50, 50);
        Expect("below");
    }

    [Fact]
    public void A_group_may_ignore_those_around_it()
    {
        var button = Counted("x", 0, 0);
        sheet.Add(new CanvasGroup { Interactable = false, BlocksInput = false });
        // The sheet's group alone would switch the button off and let fingers through; the inner
        // group cuts that influence off with its own settings.
        button.Self.Add(new CanvasGroup { IgnoresParents = true });
        Tap(50, 50);
        Expect("x");
    }

    [Fact]
    public void Masks_turned_and_flattened_elements_are_met_where_they_are_seen()
    {
        var button = Counted("x", 100, 100, 200);
        // The square from 100 to 300 turns about its middle at 200, 200. Its corners then reach
        // about 141 from there, so 200, 330 is inside while 110, 110, about 127 away across a
        // side, is outside.
        button.Self.LocalAngles = new(0, 0, 45);
        Tap(110, 110); // a corner that has turned away
        Expect("");
        Tap(200, 330);
        Expect("x");
        // Flattened to no width, the button has no area left to meet, even at its middle.
        button.Self.LocalScale = new(0, 1, 0);
        Tap(200, 200);
        Expect("");

        var window = Show(Plain().Pin(default, 500, 500, 100, 100)).With(new Mask());
        var inner = new Button();
        inner.Clicked.Add(() => calls.Add("inner"));
        window.With(Plain().With(inner).Sized(300, 300));
        // The window spans 500 to 600, so 470 is outside it. The button inside is three times as
        // wide, but counts only where the mask shows it.
        Tap(470, 550);
        Expect("");
        Tap(550, 550);
        Expect("inner");
    }

    [Fact]
    public void A_dimmed_screen_with_a_hole_lets_only_one_button_through()
    {
        var (wanted, other) = (Counted("wanted", 100, 100), Counted("other", 300, 100));
        // The hole follows the box of the wanted button, 100 to 200 each way. At 350, 150 the
        // dimming catches the tap; at 150, 150 it falls through the hole to the button.
        Show(Layer("Guide", new Mask { IsHole = true, Window = wanted.Box }, Plain("Dimming").Stretch()));
        Tap(350, 150);
        Expect("");
        Tap(150, 150);
        Expect("wanted");
    }

    [Fact]
    public void A_tap_shorter_than_a_frame_still_clicks_and_a_cancelled_one_does_not()
    {
        Counted("x", 0, 0);
        // Both calls come without a step between them, so the press must be kept until it is
        // handled. The two steps give press and release their turn.
        input.Press(new Vector2(50, 50));
        input.Release();
        Step();
        Step();
        Expect("x");
        Press(50, 50);
        // The button is already pressed here; cancelling ends the touch without a release over it,
        // so no click follows.
        input.Cancel();
        Step();
        Expect("");
    }

    [Fact]
    public void Fingers_act_apart_and_each_clicks_what_it_pressed()
    {
        var (a, b) = (Counted("a", 0, 0), Counted("b", 200, 0));
        Press(50, 50, finger: 1);
        Press(250, 50, finger: 2);
        Assert.Equal((ControlState.Pressed, ControlState.Pressed), (a.State, b.State));
        Release(2);
        Expect("b");
        // Finger 1 ends over b but had pressed a: b does not click since another finger pressed
        // it, and a does not since the finger has left it.
        Move(250, 60, finger: 1);
        Release(1);
        Expect("");
        Assert.Equal(ControlState.Ready, a.State);
    }

    [Fact]
    public void A_button_that_was_hidden_under_the_finger_comes_back_unpressed()
    {
        var button = Counted("x", 0, 0);
        Press(50, 50);
        // The release happens while the button is inactive and cannot reach it, so the pressed
        // state must be dropped some other way than by the release.
        button.Self.Active = false;
        Release();
        button.Self.Active = true;
        Assert.Equal(ControlState.Ready, button.State);
    }

    [Fact]
    public void A_click_that_destroys_its_button_or_fails_leaves_the_others_working()
    {
        var first = Counted("first", 0, 0);
        // The name is written before the button goes. The second tap finds nothing there, so the
        // name appears once.
        first.Clicked.Add(first.Self.Destroy);
        Tap(50, 50);
        Tap(50, 50);
        Expect("first");
        var failing = Counted("failing", 0, 0);
        failing.Clicked.Add(() => throw new InvalidOperationException("broken"));
        Tap(50, 50);
        // The exception ends up in the log under the name of the component instead of leaving the
        // step, and the next tap works as before.
        Assert.Equal("Button: broken", Assert.Single(log).Text);
        Tap(50, 50);
        Expect("failing, failing");
    }

    [Fact]
    public void A_canvas_can_be_asked_for_what_lies_at_a_point()
    {
        var target = Show(Plain("Target").Pin(default, 0, 0, 100, 100));
        var canvas = sheet.Require<Canvas>();
        Assert.Same(target, canvas.Hit(new(50, 50))?.Self);
        Assert.Null(canvas.Hit(new(150, 50)));
        world.Slot<Screen>().Size = new(540, 960);
        // After the step the target of 100 units ends somewhere between 40 and 60 pixels: a hit is
        // asked for in pixels of the screen, not in units of the sheet.
        Step();
        Assert.Null(canvas.Hit(new(60, 25)));
        Assert.NotNull(canvas.Hit(new(40, 40)));
    }
}
