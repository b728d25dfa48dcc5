using Engine.Interface;

namespace Game.Look;

/// <summary>Fonts, sizes and colours of text.</summary>
public static class Letters
{
    public const string Heavy = "Baloo2_800ExtraBold", Bold = "Baloo2_700Bold", Body = "Baloo2_600SemiBold";

    public const float Result = 190, Battle = 96, Title = 72, Heading = 50, Button = 40, Label = 32, BodySize = 33, Note = 28;

    /// <summary>On paper, sun, leaf and pale.</summary>
    public static readonly TextLook Dark = new(Palette.Ink);
    public static readonly TextLook Soft = new(Palette.SoftInk);

    /// <summary>On deep colours.</summary>
    public static readonly TextLook Light = new(Color.White);

    /// <summary>On medals.</summary>
    public static readonly TextLook Engraved = new(Color.White) { Outline = "#1A0C4899", OutlineWidth = 0.08f };

    /// <summary>On pictures and skies.</summary>
    public static readonly TextLook Outlined = new(Color.White) { Outline = Palette.Ink, OutlineWidth = 0.1f };

    /// <summary>The result of a match, the name of the game.</summary>
    public static readonly TextLook Banner = new(Palette.SunText)
    {
        Outline = Palette.Ink, OutlineWidth = 13 / Result, OutlineDrop = 5 / Result, Rim = Color.White, RimWidth = 9 / Result,
        Shadow = Palette.Shadow.Fade(0.4f), ShadowDrop = 13 / Result,
    };
}
