using Engine.Interface;

namespace Game.Look;

/// <summary>Slides a switch's knob and colours its bed.</summary>
public sealed class ToggleFace(Toggle toggle) : Scenelet
{
    bool? shown;

    public required Box Knob { get; init; }
    public required Graphic On { get; init; }

    protected override void OnEnabled() => shown = null;

    protected override void OnLateUpdate()
    {
        if (shown == toggle.IsOn) return;
        var seconds = shown is null ? 0 : 0.16f;
        shown = toggle.IsOn;
        var room = (Self.Box().Width - Knob.Width) / 2 - 7;
        Knob.SlideTo(Axis.X, toggle.IsOn ? room : -room, seconds, Ease.OutCubic).RealTime();
        On.FadeTo(toggle.IsOn ? 1 : 0, seconds).RealTime();
    }
}

/// <summary>A row of names of which one is chosen.</summary>
public sealed class Tabs : BoxPart
{
    int chosen;

    public ToggleGroup Group { get; } = new();

    /// <summary>Lies under the chosen name.</summary>
    public required Box Plate { get; init; }

    /// <summary>Between the names, but not beside the plate.</summary>
    public required SceneObject Lines { get; init; }

    /// <summary>Raised with the number of the tab that was chosen.</summary>
    public Signal<int> Changed { get; } = new();

    public int Chosen
    {
        get => chosen;
        set => Group.Toggles[value].IsOn = true;
    }

    internal Toggle Add()
    {
        var number = Group.Toggles.Count;
        var toggle = new Toggle { IsOn = number == 0, Group = Group };
        toggle.Changed.Bind(isOn =>
        {
            if (isOn) Show(number);
        });
        return toggle;
    }

    protected override void OnCreated() => Place(Chosen);

    void Show(int tab)
    {
        if (IsActive) this.Run(Chosen, tab, 0.2f, Place, Ease.OutCubic).RealTime();
        chosen = tab;
        Changed.Raise(tab);
    }

    void Place(float at)
    {
        var count = Group.Toggles.Count;
        (Plate.AnchorMin, Plate.AnchorMax) = (new(at / count, 0), new((at + 1) / count, 1));
        (Plate.OffsetMin, Plate.OffsetMax) = (default, new(0, 6));
        for (var i = 0; i < Lines.Children.Count; i++) Lines.Children[i].Active = Math.Abs(at - i - 0.5f) > 0.9f;
    }
}

/// <summary>The frame of a line to write in: it says whether one writes, and whether something is wrong.</summary>
public sealed class InputFace(InputField field) : Scenelet
{
    static readonly Color rest = "#B5A3E2", wrong = "#D42F50";

    (bool, bool)? shown;

    public bool HasError { get; set; }

    protected override void OnLateUpdate()
    {
        if (shown == (field.IsFocused, HasError)) return;
        shown = (field.IsFocused, HasError);
        Self.Require<Shape>().Look = new(Color.White, 40)
        {
            Edge = Palette.Tint, EdgeHeight = 6, RimWidth = 6,
            Rim = HasError ? wrong : field.IsFocused ? Palette.Own : rest,
        };
    }
}
