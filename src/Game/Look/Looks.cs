using Engine.Interface;

namespace Game.Look;

/// <summary>
/// How the parts of the interface look. What can be pressed has a rim of light; the same look without it
/// (<see cref="OnPaper"/>) stands on white.
/// </summary>
public static class Looks
{
    static readonly ShapeLook pressable = new()
    {
        Radius = 56, RadiusShare = 0.32f, LipShare = 0.1f,
        Rim = Color.White, RimWidth = 5,
        Edge = Color.White.Fade(0.5f), EdgeHeight = 5,
        Glint = Color.White.Fade(0.9f),
        Sheen = Color.White.Fade(0.18f), SheenFrom = 160,
        Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 14, ShadowBlur = 20,
    };

    static ShapeLook Press(Color top, Color bottom, Color lip) => pressable with { Top = top, Bottom = bottom, Lip = lip };

    /// <summary>The one next step.</summary>
    public static readonly ShapeLook Sun = Press("#FFE866", "#FFB21C", "#DB720A");

    /// <summary>Buy, collect.</summary>
    public static readonly ShapeLook Leaf = Press("#9BF07A", "#44CB55", "#1D8F42");

    /// <summary>The own side, tools.</summary>
    public static readonly ShapeLook Sky = Press("#2F74F0", "#1C4FD0", "#153A9E");

    /// <summary>The enemy; delete, close.</summary>
    public static readonly ShapeLook Coral = Press("#E2405A", "#B81F42", "#8C1235");

    /// <summary>The pass, bundles.</summary>
    public static readonly ShapeLook Violet = Press("#7F4FE6", "#5A30BC", "#42209A");

    /// <summary>The second choice.</summary>
    public static readonly ShapeLook Pale = Press("#FFFFFF", "#E8E0FB", "#B5A3E2") with { Glint = "#D5C6F6" };

    public static readonly ShapeLook Off = Press("#D3CCE6", "#BEB5D8", "#978CBB") with { Glint = default, Sheen = default };

    /// <summary>Without the rim, for white ground.</summary>
    public static ShapeLook OnPaper(this in ShapeLook look) => look with { RimWidth = 0 };

    /// <summary>Held down, from 0 to 1: the lip is nearly gone, and the shadow short. It lies 8 lower then.</summary>
    public static ShapeLook Pressed(this in ShapeLook look, float amount, float height)
    {
        var lip = look.LipHeight + look.LipShare * height;
        return look with
        {
            LipShare = 0,
            LipHeight = float.Lerp(lip, Math.Min(4, lip), amount),
            Top = Color.Lerp(look.Top, Color.Lerp(look.Top, Palette.Ink, 0.06f), amount),
            Bottom = Color.Lerp(look.Bottom, Color.Lerp(look.Bottom, Palette.Ink, 0.06f), amount),
            Edge = Color.Lerp(look.Edge, Palette.Ink.Fade(0.2f), amount),
            Glint = look.Glint.Fade(1 - amount),
            ShadowDrop = float.Lerp(look.ShadowDrop, 4, amount),
            ShadowBlur = float.Lerp(look.ShadowBlur, 10, amount),
        };
    }

    static ShapeLook Plate(Color top, Color bottom) => new(top, bottom, 40)
    {
        RadiusShare = 0.32f, Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 10, ShadowBlur = 16,
    };

    public static readonly ShapeLook Paper = new("#FFFFFF", "#F6F0FF", 48)
    {
        Lip = "#C9B9EE", LipHeight = 10, Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 18, ShadowBlur = 50,
    };

    /// <summary>Behind values.</summary>
    public static readonly ShapeLook Dusk = Plate("#4A35A6", "#35237F") with { Edge = Color.White.Fade(0.16f), EdgeHeight = 4 };

    /// <summary>Behind what belongs to a player.</summary>
    public static readonly ShapeLook Own = Plate(Sky.Top, Sky.Bottom) with { Rim = Color.White, RimWidth = 5 };
    public static readonly ShapeLook Foe = Plate(Coral.Top, Coral.Bottom) with { Rim = Color.White, RimWidth = 5 };

    /// <summary>A row on paper.</summary>
    public static readonly ShapeLook Tint = new(Palette.Tint, 32);

    /// <summary>The bed of bars and sliders, and what fills it, 5 smaller on each side.</summary>
    public static readonly ShapeLook Well = new(Palette.Well, 40)
    {
        RadiusShare = 0.5f, Edge = Palette.Shadow.Fade(0.55f), EdgeHeight = 5,
    };

    static ShapeLook Fill(Color top, Color bottom) => new(top, bottom, 40)
    {
        RadiusShare = 0.5f, Edge = Color.White.Fade(0.45f), EdgeHeight = 5,
    };

    public static readonly ShapeLook
        BlueFill = Fill("#7FD0FF", "#2F86F5"), SunFill = Fill("#FFE866", "#FFB21C"), LeafFill = Fill("#9BF07A", "#44CB55");

    /// <summary>A plate with a title ends in a shallow point.</summary>
    public static readonly Form Pennant = new(new(0, 1), new(1, 1), new(1, 0, 0, 22), new(0.5f, 0), new(0, 0, 0, 22));

    /// <summary>The chosen tab of the footer rises to a shallow point.</summary>
    public static readonly Form Gable = new(new(0, 0), new(0, 1, 0, -30), new(0.5f, 1), new(1, 1, 0, -30), new(1, 0));

    public static readonly Form Badge = Form.Star(10, 0.82f);

    public static readonly Form Diamond = new(new(0.5f, 0), new(1, 0.56f), new(0.5f, 1), new(0, 0.56f));

    public static readonly Form Arrow = new(new(0.5f, 1), new(1, 0.46f), new(0.75f, 0.46f), new(0.75f, 0),
        new(0.25f, 0), new(0.25f, 0.46f), new(0, 0.46f));

    /// <summary>Says that the next level can be had.</summary>
    public static readonly ShapeLook Upgrade = new(Palette.Leaf, 2) { Form = Arrow, Rim = Color.White, RimWidth = 6 };

    /// <summary>The place of something that may come.</summary>
    public static readonly ShapeLook Empty = new(Palette.Well.Fade(0.35f), 32) { Rim = Palette.Line, RimWidth = 6, Dash = 32 };

    /// <summary>The frames of cards, from common to mythic.</summary>
    public static ShapeLook[] Frames => World.Current.Slot<RarityFrames>().All;

    sealed class RarityFrames
    {
        public readonly ShapeLook[] All = [.. GameCore.RarityGraphicsDatabase.Instance.RarityGraphicData.Select(static rarity =>
            Frame(rarity.heroInfoParticleColor, rarity.cardClickMenuColor, rarity.heroInfoBGColor))];
    }

    static ShapeLook Frame(Color top, Color middle, Color bottom) => new(top, bottom, 32)
    {
        Fill = new((0, top), (0.45f, middle), (1, bottom)), Rim = Color.White, RimWidth = 5,
        Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 14, ShadowBlur = 20,
    };
}
