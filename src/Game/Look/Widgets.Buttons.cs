using Engine.Interface;
using static Engine.Interface.Elements;

namespace Game.Look;

public static partial class Widgets
{
    /// <summary>What a button measures unless it is told otherwise.</summary>
    static readonly Vector2 buttonSize = new(300, 128);

    public static ModifiedButton Button(string words, in ShapeLook look, Action? onClick = null, float size = Letters.Button)
    {
        var label = Label(words, size, LettersOn(look)).Stretch(new Margins(24, 0));
        label.MinFontSize = 26;
        return Button(look, onClick, label, label);
    }

    /// <summary>
    /// A button that asks the backend, or does something else that takes a while: it shows dots meanwhile, and why it
    /// was refused: see <see cref="Refusal"/>.
    /// </summary>
    public static ModifiedButton Button(string words, in ShapeLook look, Func<Task> work, float size = Letters.Button) =>
        Button(words, look, (Action?)null, size).Doing(work);

    /// <summary>The same for a button that is there already.</summary>
    public static ModifiedButton Doing(this ModifiedButton button, Func<Task> work)
    {
        var face = button.Self.GetBelow<ButtonFace>()!;
        button.Clicked.Bind(async () =>
        {
            face.IsBusy = true;
            var refusal = await Refusal.Of(work);
            if (face.IsDestroyed) return;
            face.IsBusy = false;
            if (refusal is not null) Notice.Show(refusal, "sign_cross");
        });
        return button;
    }

    /// <summary>A button with anything on it: icons, prices.</summary>
    public static ModifiedButton Button(in ShapeLook look, Action? onClick, params ReadOnlySpan<IScenePart?> content) =>
        Button(look, onClick, null, content);

    /// <summary>A square button with one sign on it, or a thing, which fills more of it. Things have no glint behind them, nor small signs.</summary>
    public static ModifiedButton IconButton(string icon, in ShapeLook look, Action? onClick = null, float size = 112)
    {
        var isSign = icon.StartsWith("sign_", StringComparison.Ordinal);
        return Button(isSign && size >= 96 ? look : look with { Glint = default }, onClick, Icon(icon, size * (isSign ? 0.56f : 0.78f))).Sized(size, size);
    }

    /// <summary>Gives its sign another colour than white.</summary>
    public static ModifiedButton Tinted(this ModifiedButton button, Color color)
    {
        foreach (var sign in button.Self.GetAll<Image>()) sign.Color = color;
        return button;
    }

    /// <summary>Gives a control another sound than most have.</summary>
    public static T Sounding<T>(this T control, SoundType sound) where T : Control
    {
        control.Self.Require<UIObjectSoundSetter>().SoundType = sound;
        return control;
    }

    /// <summary>Says what a tap closes for a moment.</summary>
    public static ModifiedButton Closing(this ModifiedButton button, ButtonCloseType type)
    {
        button.closeType = type;
        return button;
    }

    static ModifiedButton Button(in ShapeLook look, Action? onClick, Text? words, params ReadOnlySpan<IScenePart?> parts)
    {
        var button = new ModifiedButton();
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
