using Engine.Graphics;
using Engine.Interface;

namespace Game.Look;

/// <summary>
/// The parts that screens are made of, in the look of the game. Words are keys of the text table; what is no key is
/// shown as it is.
/// </summary>
public static partial class Widgets
{
    public static Text Label(string words, float size = Letters.Label, TextLook? look = null) =>
        Write(words, Letters.Heavy, size, look ?? Letters.Dark);

    public static Text Heading(string words, TextLook? look = null) => Label(words, Letters.Heading, look);

    public static Text Title(string words, TextLook? look = null) => Label(words, Letters.Title, look);

    public static Text Note(string words, TextLook? look = null) =>
        Write(words, Letters.Bold, Letters.Note, look ?? Letters.Soft);

    /// <summary>Sentences, as wide as the column that they are in.</summary>
    public static Text Body(string words, TextLook? look = null)
    {
        var text = Write(words, Letters.Body, Letters.BodySize, look ?? Letters.Dark);
        text.Wraps = true;
        return text;
    }

    static Text Write(string words, string font, float size, TextLook look)
    {
        var text = new Text { Font = font, FontSize = size, Look = look };
        if (words.Length > 0) text.Localized = new(words);
        return text.Fitted();
    }

    /// <summary>Dark letters on light faces, white ones on deep faces.</summary>
    public static TextLook LettersOn(in ShapeLook look)
    {
        var face = Color.Lerp(look.Top, look.Bottom, 0.5f);
        return face.R * 0.3f + face.G * 0.59f + face.B * 0.11f > 0.55f ? Letters.Dark : Letters.Light;
    }

    /// <summary>A picture that the screen has among its needs.</summary>
    public static Image Picture(string key) =>
        new Image { Sprite = World.Current.Content.Find<Sprite>(key), KeepsAspect = true, CatchesInput = false }.Named(key[(key.LastIndexOf('/') + 1)..]);

    public static Image Icon(string name, float size) =>
        new Image { Sprite = Icons.Get(name), KeepsAspect = true, CatchesInput = false }.Named(name).Sized(size, size);
}
