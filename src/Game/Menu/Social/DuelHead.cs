using Engine.Interface;
using GameCore.ProfileSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player and a friend, each in a half of his own, with what becomes of them between the two.</summary>
public sealed class DuelHead : BoxPart
{
    public const float Height = 432;

    static readonly ShapeLook
        mine = new("#2F74F0", "#1C4FD0", 0) { Form = new(new(0, 0), new(0, 1), new(0.56f, 1), new(0.44f, 0)) },
        edge = new(Color.White) { Form = new(new(0.553f, 1), new(0.567f, 1), new(0.447f, 0), new(0.433f, 0)) },
        theirs = new("#E2405A", "#B81F42", 0), gone = new("#D3CCE6", "#BEB5D8", 0),
        rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 },
        disc = new(Palette.Well, 100) { Rim = Color.White, RimWidth = 8, Shadow = Palette.Shadow.Fade(0.4f), ShadowDrop = 16, ShadowBlur = 20 };

    readonly Text own = Label("", 40, Letters.Light), other = Label("", 40, Letters.Light);
    readonly Shape half = new(theirs), otherPlate = new(Looks.Foe), middle = new(disc);
    readonly PlayerFigure me = new(), foe = new();
    readonly SceneObject ring, cross;

    public DuelHead()
    {
        // Only the upper corners are round: the window is higher than what is seen in it.
        var ground = new SceneObject("Ground").At(0, 0, 984, Height + 60).With(new Mask { Radius = 56 },
            new SceneObject("Halves").At(0, 0, 984, Height).With(new Mask(),
                half.Stretch(),
                new Shape(rays).At(180, -350, 1220, 1220),
                new Shape(mine).Stretch(),
                new Shape(rays).At(-400, -350, 1220, 1220),
                new Shape(edge).Stretch()));
        ring = Layer("Ring", new TurningArc(), Icon("battle", 124));
        cross = Icon("sign_cross", 120).Self.Hidden();
        me.At(-24, -72, 372, 461).Self.LocalScale = new(-1, 1, 1); // they look at each other
        Layer("Duel", this, ground, me, foe.At(612, -68, 380, 471),
            new SceneObject("Middle").At(392, 120, 200, 200).With(middle, ring, cross),
            NamePlate(new Shape(Looks.Own), own).Pin(new(0, 1), 40, -340), NamePlate(otherPlate, other).Pin(new(1, 1), -40, -340)).At(0, 0, 984, Height);
    }

    static SceneObject NamePlate(Shape plate, Text name)
    {
        var line = new SceneObject("Name") { plate, new LineLayout { Margins = new(32, 0) } }.Fitted(Fit.Width).With(name);
        line.Box().Size = new(200, 96);
        return line;
    }

    /// <summary>Both are there, and one waits for the other.</summary>
    public void Begin(string friend, long friendId)
    {
        var (player, faces) = (ProfileManager.Instance.MyProfileInfo ?? new(), BackgroundDatabase.Instance);
        (own.Value, other.Value) = (player.Name, friend);
        (me.Avatar, foe.Avatar) = (faces.AvatarOf(player), faces.AvatarOf(friendId));
        (half.Look, otherPlate.Look, other.Look, middle.Look) = (theirs, Looks.Foe, Letters.Light, disc);
        (foe.Grey, foe.Color) = (0, Color.White);
        (ring.Active, cross.Active) = (true, false);
    }

    /// <summary>The friend won't come.</summary>
    public void End()
    {
        (half.Look, otherPlate.Look, other.Look) = (gone, Looks.Foe with { Top = gone.Top, Bottom = gone.Bottom }, new(Palette.OffInk));
        (foe.Grey, foe.Color) = (0.85f, Color.White.Fade(0.6f));
        middle.Look = disc with { Top = theirs.Top, Bottom = theirs.Bottom };
        (ring.Active, cross.Active) = (false, true);
        cross.LocalScale = new(0.2f);
        cross.ScaleTo(1, 0.3f, Ease.OutBack).RealTime();
    }

    sealed class TurningArc : Graphic
    {
        const float Thickness = 22;

        protected override void Draw(DrawList list, Rect area)
        {
            var (radius, turn) = (area.Width / 2 - 14 - Thickness / 2, (float)(World.Time.RealNow / 1.2 % 1));
            list.Arc(area.Center, radius, Thickness, 0, 1, Color.White.Fade(0.11f));
            list.Arc(area.Center, radius, Thickness, turn, turn + 0.28f, "#FFC53A");
        }
    }
}
