using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>How players look in and around a battle: each as in the menu.</summary>
static class Portraits
{
    /// <summary>Makes a page that was drawn for phones fit onto a tablet's lower screen.</summary>
    public static float PageScale => Math.Min(1, Screen.Current.Size.Y / Screen.Current.Size.X * 9 / 16);

    /// <summary>A player's face in a frame.</summary>
    public static SceneObject Face(Image face, float size) => Widgets.Plate(new(Color.White, 20),
        Layer("Face", new Mask { Radius = 16 }, face.Stretch()).Stretch(4)).Sized(size, size);

    /// <summary>For a frame so small that only the head has room in it.</summary>
    public static void ShowHead(Image face, AvatarData? avatar)
    {
        face.Sprite = avatar?.Avatar;
        face.Self.LocalScale = new(avatar?.HeadZoom ?? 1);
    }
}

/// <summary>Whose face a player has, from head to foot.</summary>
public sealed class PlayerFigure : LargeArt
{
    public AvatarData? Avatar
    {
        get;
        set
        {
            field = value;
            Art = value?.Figure;
        }
    }

    protected override Sprite? Small => Avatar?.SmallFigure;
}
