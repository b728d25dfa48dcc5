using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Look;

/// <summary>A card in decks, collections and the hand: figure, name, level and cost in the frame of its rarity.</summary>
public sealed class CardTile : BoxPart
{
    public static readonly Vector2 Size = new(230, 285);

    const float Edge = 9, Strip = 54;
    static readonly Color sunRim = "#FFE14A";
    static readonly Color[] grounds = ["#5C6C9C", "#17803A", "#1F55C8", "#7434D4", "#B65208", "#B01350"];

    static readonly ShapeLook rays = new(Color.White.Fade(0.2f))
    {
        Corners = new(23, 23, 6, 6), Focus = new(0, -0.1f), Rays = 12,
    };
    static readonly ShapeLook hidden = Looks.Dusk with
    {
        Radius = 32,
        RadiusShare = 0,
        Edge = default,
        Rim = Palette.Tint,
        RimWidth = 5,
    };

    /// <summary>A hill with a flat foot.</summary>
    static readonly Form hill = new([new(0, 0), .. Enumerable.Range(0, 13).Select(i => i / 12f - 0.5f)
        .Select(x => new FormCorner(x + 0.5f, 1 - 0.88f * x * x)), new(1, 0)]);

    readonly CanvasGroup body = new();
    readonly Shape frame = new(), ground = new();
    readonly Shape tide = new(new(sunRim, 3) { Shadow = sunRim.Fade(0.8f), ShadowBlur = 14 });
    readonly SceneObject scene, level, facts, padlock;

    public CardTile() : this(new() { KeepsAspect = true, CatchesInput = false }) { }

    /// <param name="figure">Shows the card's picture in its own way.</param>
    public CardTile(Image figure) => _ = new SceneObject("Card")
    {
        this,
        Layer("Body",
            body, frame,
            scene = Layer("Scene", new Shape(rays), ground.Pin(default, 0, 0, Size.X - 2 * Edge, 66), GroundShadow(150, 26))
                .Stretch(new Margins(Edge, Edge, Edge, Strip)),
            (Figure = figure).Stretch(),
            Words.Pin(default, 20, 12, 134, 40),
            facts = Layer("Facts",
                level = Plate(new(Color.White, 16), Level.Stretch()).Pin(new(1, 0), -Edge, Edge, 58, 46),
                Layer("Cost", Icon("shard", 92), Cost).Pin(new(0, 1), -18, 22, 92, 92)),
            padlock = Plate(new(Color.White, 26), Icon("sign_lock", 50).Tinted(Palette.Violet)).Sized(84, 84).Hidden()),
        tide.Sized(Size.X - 2 * Edge, 7).Hidden(),
    }.Sized(Size.X, Size.Y);

    public Image Figure { get; }
    public Text Words { get; } = Shrinking(Label("", 27, Letters.Light), TextAlign.Left);
    public Text Level { get; } = Shrinking(Label(""), TextAlign.Center);
    public Text Cost { get; } = Label("", 42, Letters.Outlined);

    static Text Shrinking(Text text, TextAlign align)
    {
        (text.Align, text.MinFontSize) = (align, 16);
        return text;
    }

    /// <summary>From 0, common, to 5, mythic.</summary>
    public int Rarity
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Raised out of the row, with a rim of sun.</summary>
    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Not yet found: in dusk, behind a lock.</summary>
    public bool IsLocked
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Not yet found either, but nothing keeps the player from it.</summary>
    public bool IsFoundable
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>Only figure and cost, as in the hand: there is no time to read.</summary>
    public bool IsPlain
    {
        get;
        set
        {
            field = value;
            scene.Stretch(new Margins(Edge, Edge, Edge, value ? Edge : Strip));
            Figure.Stretch(value ? new Margins(-14, 4, -14, -28) : default);
            Words.Self.Active = level.Active = !value;
        }
    }

    /// <summary>How far the player can pay for it: its colour rises from below.</summary>
    public float Paid
    {
        get => body.Colored;
        set
        {
            body.Colored = value;
            tide.Self.Active = value is > 0 and < 1;
            tide.Box.AnchorMin = tide.Box.AnchorMax = new(0.5f, value);
        }
    }

    void Show()
    {
        var look = IsLocked ? hidden : Looks.Frames[Rarity];
        frame.Look = !IsChosen ? look
            : look with { Rim = sunRim, RimWidth = 9, Shadow = sunRim.Fade(0.6f), ShadowDrop = 0, ShadowBlur = 44 };
        ground.Look = new(IsLocked ? Palette.Well : grounds[Rarity], 5)
        {
            Form = hill, Edge = Color.White.Fade(0.35f), EdgeHeight = 3,
        };
        facts.Active = !IsLocked;
        Words.Align = IsLocked ? TextAlign.Center : TextAlign.Left; // where it can be found
        Words.Pin(default, IsLocked ? 13 : 20, 12, IsLocked ? Size.X - 26 : 134, 40);
        padlock.Active = IsLocked && !IsFoundable;
        Figure.Grey = IsLocked ? 1 : 0;
        Figure.Color = IsLocked ? "#8C7BC8A8" : Color.White;
    }
}
