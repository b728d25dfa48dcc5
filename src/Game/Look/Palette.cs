using Engine.Interface;

namespace Game.Look;

/// <summary>The colours of the interface. Gradients run from the top down.</summary>
public static class Palette
{
    public static readonly Color Ink = "#2A1A5E";
    public static readonly Color SoftInk = "#5B4A94";
    public static readonly Color OffInk = "#453A70";
    public static readonly Color Gain = "#14702F";

    public static readonly Color Well = "#22135A";
    public static readonly Color Tint = "#EBE3FB";
    public static readonly Color Line = "#C9B9FF";

    public static readonly Color Sun = "#FFB21C";
    public static readonly Color SunText = "#FFE14A";
    public static readonly Color Leaf = "#44CB55";
    public static readonly Color Own = "#2F74F0";
    public static readonly Color Foe = "#E2405A";
    public static readonly Color Violet = "#7F4FE6";

    public static readonly Color Shadow = "#1A0C48";
    public static readonly Color Dimming = "#1A0E48C7";

    /// <summary>The sky of each page, one hour after the other from dawn to evening.</summary>
    public static readonly Gradient
        Dawn = new("#FF8F70", "#FF7E8E", "#C96FD0", "#7A5CDD"),
        Morning = new("#2F9BEF", "#3F86F2", "#5F78EE", "#6B5CDC"),
        Noon = new("#3A63E8", "#86C4FF", "#CDEBFF", "#8B86F2", "#6353CC"),
        Afternoon = new("#FFB057", "#F27A86", "#A566D6", "#6B5CDC"),
        Evening = new("#3D3AA8", "#5A4BD0", "#8A62DC", "#4A33A8");

    /// <summary>The sky behind the menu, by the arena that the player is in.</summary>
    public static Gradient SkyOver(string arena) => arena switch
    {
        "Tokyo" => new("#4A3FC4", "#A878F0", "#FFC0E4", "#A67BEE", "#5A48C8"),
        "Dungeon" => new("#3B2A78", "#8A4FA8", "#FFA878", "#8A5AC0", "#4A38A4"),
        "Courtyard" => new("#3F8CF0", "#9AD8FF", "#FFF0C8", "#A98CF4", "#6353CC"),
        _ => Noon,
    };
}
