using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    /// <summary>A switch.</summary>
    public static Toggle Toggle(bool isOn, Action<bool>? onChange = null)
    {
        var toggle = new Toggle { IsOn = isOn };
        if (onChange is not null) toggle.Changed.Bind(onChange);
        var rim = Looks.Own with { RadiusShare = 0.42f };
        var on = new Shape(rim with { Top = "#44CB55", Bottom = "#6ADB69", Edge = Palette.Ink.Fade(0.25f), EdgeHeight = 5 }).Stretch();
        var knob = Plate(Looks.Pale.OnPaper() with { Glint = default, RadiusShare = 0.36f }).Named("Knob").Sized(76, 74);
        _ = new SceneObject("Toggle")
        {
            toggle,
            new Shape(rim with { Top = Palette.Well, Bottom = Palette.Well }),
            on,
            Icon("sign_check", 60).Tinted(Palette.Ink).Pin(new(0, 0.5f), 12, 0, 60, 60),
            Icon("sign_cross", 52).Tinted(Palette.Line).Pin(new(1, 0.5f), -14, 0, 52, 52),
            knob,
            new ToggleFace(toggle) { Knob = knob.Box(), On = on },
        };
        return toggle.Sized(160, 88);
    }

    /// <summary>A bar that one slides.</summary>
    public static Slider Slider(float value, Action<float>? onChange = null)
    {
        var fill = new Shape(Looks.BlueFill).Named("Fill");
        var handle = Plate(Looks.Pale.OnPaper() with { Glint = default, LipShare = 0.09f }).Named("Handle").Sized(88, 88);
        var slider = new Slider { Value = value };
        if (onChange is not null) slider.Changed.Bind(onChange);
        _ = new SceneObject("Slider")
        {
            slider,
            new TouchArea(),
            Plate(Looks.Well, Layer("Track", fill).Stretch(5)).Named("Bed").Stretch(new Margins(0, 27)),
            Layer("Way", handle).Stretch(new Margins(44, 0)),
        };
        (slider.Fill, slider.Handle) = (fill.Box, handle.Box());
        return slider.Sized(400, 88);
    }

    /// <summary>How much of something is there, with words on it.</summary>
    public static Slider Bar(float value, string words, in ShapeLook fill, out Text label)
    {
        var filled = new Shape(fill) { CatchesInput = false }.Named("Fill");
        label = Label(words, 28, Letters.Outlined).Stretch();
        var bar = new Slider { Interactable = false, Value = value };
        _ = new SceneObject("Bar")
        {
            bar, new Shape(Looks.Well) { CatchesInput = false }, Layer("Track", filled).Stretch(5), label,
        };
        bar.Fill = filled.Box;
        return bar.Sized(500, 42);
    }

    public static Slider Bar(float value, string words, in ShapeLook fill) => Bar(value, words, fill, out _);

    /// <summary>Copies of a card that the next level needs. With enough of them an arrow says so; 0 needed is the top level.</summary>
    public static SceneObject CopiesBar(int copies, int needed)
    {
        if (needed == 0) return Plate(Looks.SunFill, Label("Top level", 28)).Named("TopLevel").Sized(210, 42);
        var isEnough = copies >= needed;
        var bar = Bar((float)copies / needed, $"{copies}/{needed}", isEnough ? Looks.LeafFill : Looks.BlueFill).Sized(210, 42);
        return isEnough ? bar.With(UpgradeArrow().Pin(new(0, 0.5f), -16, 2, 60, 60)).Self : bar.Self;
    }

    public static Shape UpgradeArrow() => new(Looks.Rise) { CatchesInput = false };

    /// <summary>What a card costs, on an energy shard.</summary>
    public static SceneObject EnergyCost(int cost, float size) =>
        new SceneObject("Cost") { Icon("shard", size), Label($"{cost}", size * 0.46f, Letters.Outlined) }.Sized(size, size);

    /// <summary>One of several pages: a plate slides to the chosen one.</summary>
    public static Tabs Tabs(Action<int>? onChange, params ReadOnlySpan<string> names)
    {
        var plate = Plate(Looks.Sun with { RimWidth = 0, RadiusShare = 0.4f }).Named("Chosen");
        var tabs = new Tabs { Plate = plate.Box() };
        var row = new SceneObject("Names") { new LineLayout { Stretches = true } }.Stretch();
        foreach (var name in names)
        {
            var toggle = new Toggle();
            tabs.Add(toggle);
            row.Add(new SceneObject(name) { toggle, new TouchArea(), Label(name, 36).Stretch(new Margins(12, 0, 12, 8)) }.Growing());
        }
        if (onChange is not null) tabs.Changed.Bind(onChange);
        var lines = Layer("Lines");
        for (var i = 1; i < names.Length; i++)
            lines.Add(new SceneObject("Line") { new Shape(new(Palette.Line.Fade(0.7f), 2)) }.Pin(new((float)i / names.Length, 0.5f), 0, 4, 4, 38));
        _ = new SceneObject("Tabs") { new Shape(Looks.Pale.OnPaper() with { Glint = default, RadiusShare = 0.4f }), tabs, lines, plate, row };
        return tabs.Sized(1032, 92);
    }

    /// <summary>A line to write in.</summary>
    public static InputField Input(string hint, int limit = 0, Action<string>? onChange = null)
    {
        var text = Label("", 36);
        text.Align = TextAlign.Left;
        var placeholder = Label(hint, 36, Letters.Soft).Stretch();
        placeholder.Align = TextAlign.Left;
        var field = new InputField { Text = text.Pin(new(0, 0.5f)), Placeholder = placeholder, CharacterLimit = limit };
        if (onChange is not null) field.Changed.Bind(onChange);
        text.With(new SceneObject("Selection") { new Selection(field) { Color = Palette.Own, CatchesInput = false } }.Stretch());
        _ = new SceneObject("Input")
        {
            field, new Shape(), new InputFace(field), Layer("Window", new Mask(), placeholder, text).Stretch(new Margins(34, 12)),
        };
        return field.Sized(500, 108);
    }
}
