using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>The figures that stand for players: own ones in blue, opponents in red.</summary>
static class Portraits
{
    public const string Own = "pictures/cards/knight", Foe = "pictures/cards/barbarian_foe";

    static string Of(bool isOwn) => isOwn ? Own : Foe;

    /// <summary>Makes a page that was drawn for phones fit onto a tablet's lower screen.</summary>
    public static float PageScale => Math.Min(1, Screen.Current.Size.Y / Screen.Current.Size.X * 9 / 16);

    public static Image Figure(bool isOwn) => new()
    {
        Sprite = World.Current.Content.Find<Sprite>(Of(isOwn)), KeepsAspect = true, CatchesInput = false,
    };

    /// <summary>Only the head, in a frame. In the pictures it is a third as wide as the figure, and above its middle.</summary>
    public static SceneObject Face(bool isOwn, float size) => Widgets.Plate(
        new(Color.White.Fade(0.25f), 20) { Rim = Color.White, RimWidth = 4 },
        Layer("Face", new Mask(), Figure(isOwn).Pin(new(0.5f), -0.08f * size, -0.34f * size, 2.1f * size, 2.6f * size)))
        .Sized(size, size);
}
