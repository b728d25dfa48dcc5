using Engine.Interface;

namespace Game.Look;

/// <summary>The colours of a medal: its teeth, and the disc on which the number stands.</summary>
public sealed class MedalLook(Color teeth, Color disc)
{
    static readonly Form toothed = Form.Star(12, 0.86f);

    public static readonly MedalLook
        Reached = new("#FFB938", "#F07A12"), Level = new("#4A90FF", "#2A62D8"), Ahead = new("#6A55B8", "#4A35A6");

    internal ShapeLook Face { get; } = new(teeth, 4)
    {
        Form = toothed, Rim = Color.White, RimWidth = 7, Shadow = Palette.Shadow.Fade(0.35f), ShadowDrop = 6,
    };

    internal ShapeLook Middle { get; } = new(disc) { Radius = 100, RadiusShare = 0.5f };
}
