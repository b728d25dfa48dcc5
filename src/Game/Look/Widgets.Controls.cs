/*
 * Builds ready-made controls from looks, shapes and labels. The toggle, slider, tabs and input
 * factories share one pattern: create the engine's control, bind the callback if one is given, lay
 * control and visible parts on a common layer, and return the control itself at a default size.
 * The control, or its face, is also given the parts that must follow its state. The looks at the
 * top derive from one another, so an edit to one carries into those built from it.
 */
using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    static readonly ShapeLook switchBed = Looks.Own with { Top = Palette.Well, Bottom = Palette.Well, RadiusShare = 0.42f };
    static readonly ShapeLook switchOn = switchBed with
    {
        Top = "#44CB55",
        Bottom = "#6ADB69",
        Edge = Palette.Ink.Fade(0.25f),
        EdgeHeight = 5,
    };
    static readonly ShapeLook knob = Looks.Pale.OnPaper() with { Glint = default, LipShare = 0.09f, RadiusShare = 0.36f };
    /// <summary>
    /// Inherits the knob's pale colours and its lack of rim and glint; only lip and corners differ.
    /// </summary>
    static readonly ShapeLook strip = knob with { LipShare = 0.1f, RadiusShare = 0.4f };
    static readonly ShapeLook chosenTab = Looks.Sun.OnPaper() with { RadiusShare = 0.4f };

    /// <summary>A switch.</summary>
    public static Toggle Toggle(bool isOn, Action<bool>? onChange = null)
    {
        // The first value is set before the callback is bound, so setting it doesn't reach
        // onChange.
        var toggle = new Toggle { IsOn = isOn };
        if (onChange is not null) toggle.Changed.Bind(onChange);
        var on = new Shape(switchOn).Stretch();
        var handle = Plate(knob).Named("Knob").Sized(76, 74);
        // Later parts lie over earlier ones: bed, green fill, signs, knob. The face gets the same
        // fill and knob that are laid here.
        Layer("Toggle",
            toggle, new UIObjectSoundSetter { SoundType = SoundType.SettingsToggle }, new ToggleFace(toggle) { Knob = handle.Box(), On = on },
            new Shape(switchBed), on,
            Icon("sign_check", 60).Tinted(Palette.Ink).Pin(new(0, 0.5f), 12, 0, 60, 60),
            Icon("sign_cross", 52).Tinted(Palette.Line).Pin(new(1, 0.5f), -14, 0, 52, 52),
            handle);
        return toggle.Sized(160, 88);
    }

    /// <summary>A bar that one slides.</summary>
    public static Slider Slider(float value, Action<float>? onChange = null)
    {
        var fill = new Shape(Looks.BlueFill).Named("Fill");
        var handle = Plate(knob).Named("Handle").Sized(88, 88);
        var slider = new Slider { Value = value };
        if (onChange is not null) slider.Changed.Bind(onChange);
        // The way is inset by 44, half the handle's 88, so a handle centred on either end stays
        // within the control: at 400 wide, 312 remain to slide.
        Layer("Slider",
            slider, new TouchArea(),
            Plate(Looks.Well, Layer("Track", fill).Stretch(5)).Named("Bed").Stretch(new Margins(0, 27)),
            Layer("Way", handle).Stretch(new Margins(44, 0)));
        (slider.Fill, slider.Handle) = (fill.Box, handle.Box());
        return slider.Sized(400, 88);
    }

    /// <summary>How much of something is there, with words on it.</summary>
    public static Slider Bar(float value, string words, in ShapeLook fill, out Text label)
    {
        var filled = new Shape(fill) { CatchesInput = false }.Named("Fill");
        label = Label(words, 28, Letters.Outlined).Stretch();
        // A slider that nobody can drag, used for its fill alone; it gets no handle.
        var bar = new Slider { Interactable = false, Value = value };
        Layer("Bar", bar, new Shape(Looks.Well) { CatchesInput = false }, Layer("Track", filled).Stretch(5), label);
        bar.Fill = filled.Box;
        return bar.Sized(500, 42);
    }

    public static Slider Bar(float value, string words, in ShapeLook fill) => Bar(value, words, fill, out _);

    /// <inheritdoc cref="Game.Look.CopiesBar"/>
    public static CopiesBar CopiesBar(int copies, int needed)
    {
        var bar = new CopiesBar();
        bar.Show(copies, needed);
        return bar;
    }

    /// <summary>
    /// The inner arrow has the same form, inset by 4, so the outer one shows as a border round it.
    /// </summary>
    public static SceneObject UpgradeArrow() => Plate(Looks.Upgrade,
        new Shape(new("#69D278", "#348F5A", 1) { Form = Looks.Arrow }).Stretch(4)).Named("Upgrade");

    /// <summary>What a card costs, on an energy shard.</summary>
    public static SceneObject EnergyCost(int cost, float size) =>
        Layer("Cost", Icon("shard", size), Label($"{cost}", size * 0.46f, Letters.Outlined)).Sized(size, size);

    /// <summary>One of several pages: a plate slides to the chosen one.</summary>
    public static Tabs Tabs(Action<int>? onChange, params ReadOnlySpan<string> names)
    {
        var (lines, row) = (Layer("Lines"), Row(0).Stretch());
        row.Require<LineLayout>().Stretches = true;
        var plate = Plate(chosenTab).Named("Chosen");
        var tabs = new Tabs { Plate = plate.Box(), Lines = lines };
        if (onChange is not null) tabs.Changed.Bind(onChange);
        for (var i = 0; i < names.Length; i++)
        {
            // Lines stand only between tabs: three names give lines at 1/3 and 2/3. That fits
            // while the cells share the row's width equally.
            if (i > 0)
                lines.With(new Shape(new(Palette.Line.Fade(0.7f), 2)).Pin(new((float)i / names.Length, 0.5f), 0, 4, 4, 38));
            var label = Label(names[i], 36).Stretch(new Margins(12, 0, 12, 8));
            row.With(Layer(names[i], tabs.Add(), new TouchArea(), label).Growing());
        }
        // The plate comes after the lines and before the row, so it covers the lines it slides
        // over but not the names.
        Layer("Tabs", tabs, new Shape(strip), lines, plate, row);
        return tabs.Sized(1032, 92);
    }

    /// <summary>A line to write in.</summary>
    public static InputField Input(string hint, int limit = 0, Action<string>? onChange = null)
    {
        var (text, placeholder) = (Label("", 36).Pin(new(0, 0.5f)), Label(hint, 36, Letters.Soft).Stretch());
        text.Align = placeholder.Align = TextAlign.Left;
        var field = new InputField { Text = text, Placeholder = placeholder, CharacterLimit = limit };
        if (onChange is not null) field.Changed.Bind(onChange);
        // A child of the text, so it moves with the text and is cut off by the window's mask.
        text.With(Layer("Selection", new Selection(field) { Color = Palette.Own, CatchesInput = false }));
        Layer("Input",
            field, new Shape(), new InputFace(field),
            Layer("Window", new Mask(), placeholder, text).Stretch(new Margins(34, 12)));
        return field.Sized(500, 108);
    }
}
