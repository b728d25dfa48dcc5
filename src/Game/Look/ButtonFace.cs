using Engine.Interface;

namespace Game.Look;

/// <summary>The part of a button that one sees: it goes down under the finger, jumps back, and greys when off.</summary>
public sealed class ButtonFace(Control control, ShapeLook look) : BoxPart
{
    const float Depth = 8, Pop = 1.04f;
    static readonly TextLook offWords = new(Palette.OffInk);

    ControlState shown = ControlState.Ready;
    Tween moving;
    float press;

    public ShapeLook Look
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = look;

    /// <summary>The words, which grey too.</summary>
    public Text? Words { get; init; }

    /// <summary>What gives way to three dots while the button waits for an answer.</summary>
    public required SceneObject Content { get; init; }
    public required SceneObject Dots { get; init; }

    /// <summary>Waits for an answer: nobody can press it, yet it keeps its colour.</summary>
    public bool IsBusy
    {
        get;
        set
        {
            field = value;
            if (control is ModifiedButton button) button.IsBusy = value;
            else control.Interactable = !value;
            Content.Active = !value;
            Dots.Active = value;
        }
    }

    /// <summary>A button that only rests after a tap is not off: the whole screen would flash.</summary>
    ControlState State => IsBusy ? ControlState.Ready
        : control is ModifiedButton { IsResting: true, IsAvailable: true } ? ControlState.Ready : control.State;

    protected override void OnEnabled()
    {
        moving.Kill();
        shown = State;
        press = shown == ControlState.Pressed ? 1 : 0;
        Self.LocalScale = Vector3.One;
        Show();
    }

    protected override void OnLateUpdate()
    {
        var now = State;
        if (now == shown) return;
        shown = now;
        moving.Kill();
        if (now == ControlState.Pressed)
            moving = this.Run(press, 1, 0.06f, Press, Ease.OutQuad).ScaleTo(1, 0.06f).RealTime();
        else if (press != 0)
            moving = this.Run(press, 0, 0.18f, Press, Ease.OutBack).ScaleTo(Pop, 0.1f, Ease.OutQuad)
                .Then().ScaleTo(1, 0.08f, Ease.InOutSine).RealTime();
        Show();
    }

    void Press(float amount)
    {
        press = amount;
        Show();
    }

    void Show()
    {
        if (!IsActive) return;
        var isOff = shown == ControlState.Off;
        var face = isOff ? Looks.Off with { RimWidth = Look.RimWidth } : Look;
        Self.Require<Shape>().Look = press == 0 ? face : face.Pressed(Math.Clamp(press, 0, 1), Box.Height);
        Box.AnchoredPosition = new(0, -Depth * press);
        if (Words is not null) Words.Look = isOff ? offWords : Widgets.LettersOn(Look);
    }
}

/// <summary>Three dots that light up in turn.</summary>
public sealed class WaitingDots(Color color) : Graphic
{
    const float Size = 20, Step = 34;

    protected override void Draw(DrawList list, Rect area)
    {
        for (var i = 0; i < 3; i++)
        {
            var behind = ((float)(World.Time.RealNow * 3.5 % 3) - i + 3) % 3; // how long ago it was this dot's turn
            var light = 1 - 0.35f * behind;
            list.Shape(new(area.Center.X - Size / 2 + (i - 1) * Step, area.Center.Y - Size / 2, Size, Size),
                new(color.Fade(light), Size / 2));
        }
    }
}
