using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    /// <summary>What a button measures unless it is told otherwise.</summary>
    static readonly Vector2 buttonSize = new(300, 128);

    public static Button Button(string words, in ShapeLook look, Action? onClick = null, float size = Letters.Button)
    {
        var label = Label(words, size, LettersOn(look)).Stretch(new Margins(24, 0));
        label.MinFontSize = 26;
        return Button(look, onClick, label, label);
    }

    /// <summary>A button with anything on it: icons, prices.</summary>
    public static Button Button(in ShapeLook look, Action? onClick, params ReadOnlySpan<IScenePart?> content) =>
        Button(look, onClick, null, content);

    /// <summary>A square button with one sign or thing on it.</summary>
    public static Button IconButton(string icon, in ShapeLook look, Action? onClick = null, float size = 112) =>
        Button(look, onClick, Icon(icon, size * 0.56f)).Sized(size, size);

    /// <summary>Gives a control another sound than most have.</summary>
    public static T Sounding<T>(this T control, SoundType sound) where T : Control
    {
        control.Self.Require<UIObjectSoundSetter>().SoundType = sound;
        return control;
    }

    static Button Button(in ShapeLook look, Action? onClick, Text? words, params ReadOnlySpan<IScenePart?> parts)
    {
        var button = new Button();
        if (onClick is not null) button.Clicked.Bind(onClick);
        var shape = new Shape(look);
        // Everything on the face keeps clear of the lip below it.
        var content = Layer("Content", parts);
        var dots = Layer("Dots", new WaitingDots(LettersOn(look).Color)).Hidden();
        content.Box().AnchorMin = dots.Box().AnchorMin = new(0, look.LipShare);
        var face = new ButtonFace(button, look) { Words = words, Content = content, Dots = dots };
        Layer("Button", button, new TouchArea(), new UIObjectSoundSetter(), Layer("Face", shape, face, content, dots));
        button.Target = shape;
        return button.Sized(buttonSize.X, buttonSize.Y);
    }
}
