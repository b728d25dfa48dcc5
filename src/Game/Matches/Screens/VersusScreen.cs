using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using GameCore.Multiplayer;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Who meets whom, while the battlefield loads.</summary>
public static class VersusScreen
{
    public const string Name = "MatchMakingScene";

    const float Edge = 884, Point = 1012;

    /// <summary>How far the red half goes on over the page, for tall screens.</summary>
    const float Above = 400;

    static readonly Gradient
        red = new((0, "#D02A4B"), (0.42f, "#FF7682"), (1, "#D52B4C")),
        blue = new((0, "#1C4FD0"), (0.5f, "#4E97FF"), (1, "#2358DA"));

    /// <summary>The upper half ends in a shallow point.</summary>
    static readonly Form shield =
        new(new(0, 1), new(1, 1), new(1, 0, 0, Point - Edge), new(0.5f, 0), new(0, 0, 0, Point - Edge));

    static readonly ShapeLook rays = new("#FFFFFF38", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 16 };

    public static void Define(World world) => world.Scenes.Define(new(Name, Build)
    {
        Needs = ["pictures/icons", Portraits.Own, Portraits.Foe, .. BattleSounds.Needs],
    });

    static IEnumerable<SceneObject> Build()
    {
        var (me, enemy) = (ClientPlayerManager.MyPlayerInfo ?? new(), ClientPlayerManager.EnemyPlayerInfo ?? new());
        var progress = Bar(0, "", Looks.SunFill).Pin(new(0.5f, 0), 0, 24, 880, 28);
        var hint = Label($"Loading.Hint{World.Current.ShowRandom.Range(1, 9)}", 30, Letters.Light);
        (hint.Wraps, hint.MinFontSize) = (true, 24);
        var page = new SceneObject("Page").Pin(new(0.5f), 0, 0, 1080 / Portraits.PageScale, 1920).With(
            Half(enemy),
            Portraits.Figure(true).Pin(new(0.5f, 1), 0, -1040, 760, 760),
            NamePlate(me, Looks.Own, Palette.Own).Pin(new(0.5f, 1), 0, -1530, 780, 168),
            Layer("Versus", new Crystal(), new Appearing { After = 0.3f }, Label("VS", 130, big).Pin(new(0.5f, 0.5f), 0, 6))
                .Pin(new(0.5f, 1), 0, -(Edge + 42 - 150), 204, 300),
            Plate(Looks.Dusk, hint.Pin(new(0.5f, 1), 0, -14, 900, 52), progress).Pin(new(0.5f, 0), 0, 56, 960, 112));
        page.LocalScale = new(Portraits.PageScale);
        yield return Sheet("Versus", 0, new BattleSounds(), new MatchEntry { Progress = progress },
            Layer("Own", new Shape(new(default) { Fill = blue }),
                Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 0), 0, -700, 2600, 2600),
                Layer("Streaks", new FallingLight())),
            page);
    }

    static readonly TextLook big = Letters.Banner with { Color = Color.White, RimWidth = 0.04f };

    /// <summary>The opponent drops in from above.</summary>
    static SceneObject Half(PlayerInfo enemy) => Layer("Foe", new Falling(),
        Layer("Red", new Shape(new(default)
        {
            Fill = red, Form = shield, Rim = Color.White, RimWidth = 9,
            Shadow = Palette.Shadow.Fade(0.5f), ShadowDrop = 22, ShadowBlur = 6,
        })).Pin(new(0.5f, 1), 0, Above, 1130 / Portraits.PageScale, Point + Above),
        Layer("Sky", new Mask(), Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 1), 0, 880 - Above, 2600, 2600),
                Layer("Streaks", new FallingLight()))
            .Pin(new(0.5f, 1), 0, Above, 1080 / Portraits.PageScale, Edge + Above),
        Label("Versus.Found", 72, Letters.Outlined).Pin(new(0.5f, 1), 0, -28),
        Portraits.Figure(false).Pin(new(0.5f, 1), 0, -96, 760, 760),
        NamePlate(enemy, Looks.Foe, "#9C1537").Pin(new(0.5f, 1), 0, -576, 780, 168));

    static SceneObject NamePlate(PlayerInfo player, ShapeLook look, Color star)
    {
        var names = Column(-10, Label(ClientMatchManager.PlainName(player), 72, Letters.Light),
            Row(8, Icon("trophy", 58), Label($"{player.CurrentTrophies}", 44, Letters.Light))).Pin(new(0, 0.5f), 190, 2);
        names.Require<LineLayout>().Align = new(0, 0.5f);
        var level = Star($"{Math.Max(1, player.Level)}", star, out _).Pin(new(0, 0.5f), 32, 0, 136, 136);
        return Plate(look with { Radius = 56 }, level, names);
    }

    sealed class Falling : Scenelet
    {
        protected override void OnStart()
        {
            var box = Self.Box();
            box.AnchoredPosition = new(0, Point + Above);
            Self.SlideTo(default, 0.4f, Ease.OutBack).RealTime();
            Delay(0.25, static () => BattleSounds.Play("match_found"));
        }
    }
}
