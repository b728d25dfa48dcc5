using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>
/// The way to the battlefield: the player's own half with the search, then the opponent's half that drops onto it. Both
/// part when the field is there.
/// </summary>
public static class VersusScreen
{
    /// <summary>Where clients wait until a match begins. This screen lies over it.</summary>
    public const string Name = "MatchMakingScene";

    const float Edge = 884, Point = 1012;

    /// <summary>How far the red half goes on over the page, for tall screens.</summary>
    public const float Above = 400;

    public const float FoeHeight = Point + Above;

    static readonly Gradient
        red = new((0, "#D02A4B"), (0.42f, "#FF7682"), (1, "#D52B4C")),
        blue = new((0, "#1C4FD0"), (0.5f, "#4E97FF"), (1, "#2358DA"));

    /// <summary>The upper half ends in a shallow point.</summary>
    static readonly Form shield =
        new(new(0, 1), new(1, 1), new(1, 0, 0, Point - Edge), new(0.5f, 0), new(0, 0, 0, Point - Edge));

    static readonly ShapeLook rays = new("#FFFFFF38", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 16 };

    static readonly TextLook big = Letters.Banner with { Color = Color.White, RimWidth = 0.04f };

    public static readonly string[] Needs = ["pictures/icons"];

    public static void Define(World world) =>
        world.Scenes.Define(new(Name, static () =>
        [
            new("Players") { new MatchmakingSceneServerController() },
            .. CommandLine.Current.IsDedicatedServer ? Array.Empty<SceneObject>() : [new("Events") { new MatchMakingAnalyticsEvent() }],
        ])
        { Needs = world.Options.IsHeadless ? [] : Needs });

    public static MatchmakingAnimations Build(PlayerInfo me)
    {
        var (own, foe) = (new NamePlate(Looks.Own, Palette.Own), new NamePlate(Looks.Foe, "#9C1537"));
        own.Show(me);
        var progress = Bar(0, "", Looks.SunFill).Pin(new(0.5f, 0), 0, 24, 880, 28).Hidden();
        var (search, tip) = (new SearchPanel(), new MatchmakingTips().Self);
        var versus = Layer("Versus", new Crystal(), Label("VS", 130, big).Pin(new(0.5f, 0.5f), 0, 6))
            .Pin(new(0.5f, 1), 0, -(Edge + 42 - 150), 204, 300).Hidden();
        var height = 1080 * Screen.Current.Size.Y / Screen.Current.Size.X;
        var ground = Layer("Ground", new Mask(),
            new Shape(new(default) { Fill = blue }).Pin(new(0.5f, 0), 0, 0, 1080, height),
            Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 0), 0, -700, 2600, 2600),
            Layer("Streaks", new FallingLight()),
            new Shape(new(Color.White)).Named("Rim").Pin(new(0.5f, 1), 0, 0, 1080, 9).Hidden());
        var title = Label("Versus.Found", 72, Letters.Outlined);
        var screen = new MatchmakingAnimations
        {
            Search = search, Tip = tip, Own = own, Foe = foe, Versus = versus, Progress = progress, Title = title, Ground = ground,
            HeightOfOwnSide = height / 2 + (960 - Edge) * Portraits.PageScale,
            OwnSide = Layer("OwnSide", ground,
                Page(
                    Fighter(own).Pin(new(0.5f, 1), 0, -1040, 760, 760),
                    own.Plate.Pin(new(0.5f, 1), 0, -1530, 780, 168),
                    search.Self.Pin(new(0.5f, 1), 0, -150, 760, 720),
                    Plate(Looks.Dusk, tip.Pin(new(0.5f, 1), 0, -30, 900, 52), progress)
                        .Pin(new(0.5f, 0), 0, 56, 960, 112))),
            FoeSide = Layer("FoeSide", Page(FoeHalf(foe, title))).Hidden(),
        };
        Sheet("Versus", 8, new SearchMusic(), new SearchAnalyticsEvent(), new CanvasGroup(), screen, screen.OwnSide, screen.FoeSide, Page(versus));
        return screen;
    }

    static SceneObject Page(params ReadOnlySpan<IScenePart?> parts)
    {
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080 / Portraits.PageScale, 1920).With(parts);
        page.LocalScale = new(Portraits.PageScale);
        return page;
    }

    /// <summary>He breathes, standing on his feet.</summary>
    static SceneObject Fighter(NamePlate player) =>
        Layer("Fighter", Layer("Breath", new Breathing(), player.Figure).Pin(new(0.5f, 0), 0, 0, 760, 760));

    sealed class Breathing : Scenelet
    {
        protected override void OnUpdate()
        {
            var breath = 0.012f * MathF.Sin((float)(World.Time.RealNow * 4 % Math.Tau));
            Self.LocalScale = new(1 - breath / 2, 1 + breath, 1);
        }
    }

    static SceneObject FoeHalf(NamePlate foe, Text title) => Layer("Foe",
        Layer("Red", new Shape(new(default)
        {
            Fill = red, Form = shield, Rim = Color.White, RimWidth = 9,
            Shadow = Palette.Shadow.Fade(0.5f), ShadowDrop = 22, ShadowBlur = 6,
        }), Layer("Rays", new TurningRays(rays with { Form = shield, Focus = new(0, -0.16f) })))
            .Pin(new(0.5f, 1), 0, Above, 1130 / Portraits.PageScale, FoeHeight),
        Layer("Sky", new Mask(), Layer("Streaks", new FallingLight()))
            .Pin(new(0.5f, 1), 0, Above, 1080 / Portraits.PageScale, Edge + Above),
        title.Pin(new(0.5f, 1), 0, -28),
        Fighter(foe).Pin(new(0.5f, 1), 0, -96, 760, 760),
        foe.Plate.Pin(new(0.5f, 1), 0, -576, 780, 168));
}

/// <summary>Who a player is.</summary>
public sealed class NamePlate
{
    readonly Text name = Label("", 72, Letters.Light), trophies = Label("", 44, Letters.Light), level;
    readonly SceneObject ready = Plate(Looks.Leaf with { LipShare = 0, RadiusShare = 0.5f },
        Row(6, Icon("sign_check", 40).Tinted(Color.White), Label("Versus.Ready", 34, Letters.Light)));

    public NamePlate(ShapeLook look, Color star)
    {
        var names = Column(-10, name, Row(8, Icon("trophy", 58), trophies)).Pin(new(0, 0.5f), 190, 2);
        names.Require<LineLayout>().Align = new(0, 0.5f);
        Plate = Widgets.Plate(look with { Radius = 56 }, Star("", star, out level).Pin(new(0, 0.5f), 32, 0, 136, 136), names,
            ready.Pin(new(1, 0), -24, -26, 210, 60).Hidden());
    }

    /// <summary>The player sees the field.</summary>
    public void ShowReady()
    {
        if (ready.Active) return;
        (ready.Active, ready.LocalScale) = (true, new(0.3f));
        ready.ScaleTo(1, 0.25f, Ease.OutBack).RealTime();
    }

    public SceneObject Plate { get; }

    /// <summary>Stands behind it.</summary>
    public PlayerFigure Figure { get; } = new PlayerFigure().Stretch();

    public void Show(PlayerInfo player)
    {
        (name.Value, trophies.Value, level.Value) =
            (ClientMatchManager.PlainName(player), Texts.Number(player.CurrentTrophies), $"{Math.Max(1, player.Level)}");
        Figure.Avatar = BackgroundDatabase.Instance.AvatarOf(player);
        Figure.Box.AnchoredPosition = new(0, Figure.Avatar?.Lift ?? 0);
    }
}
