using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;
using GameStateSystem;
using Models;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The first thing that a player sees: the name of the game over the island that it is about.</summary>
public static class SplashScreen
{
    public const string Name = "SplashScreen";

    const float FieldOfView = 46;

    public static readonly SceneDefinition Definition = new(Name, Build)
    {
        Needs = ["models/palette", "models/island", "pictures/logo", "pictures/icons"],
    };

    static IEnumerable<SceneObject> Build() =>
    [
        new SceneObject("State") { new GameStateChanger { newState = GameState.InitializeState }, new SplashScreenAnalyticsEvent() },
        new SceneObject("Content") { new AddressableManager() },
        .. Island(),
        Sheet("Splash", 0, Logo(), Progress(), ErrorPanel()),
    ];

    /// <summary>What comes, how far it is, and something to read meanwhile.</summary>
    static SceneObject Progress()
    {
        var bar = Bar(0, "", Looks.SunFill, out var coming);
        var hint = Label("", 30, Letters.Light);
        hint.Wraps = true;
        var hints = new SplashScreenLoadingDisplay { textField = hint, loadingTexts = [.. LoadingScene.Hints] };
        World.Current.ShowRandom.Shuffle(hints.loadingTexts);
        return Layer("Progress", new LoadingBarUI { filledBar = bar, loadingText = coming },
            Plate(Looks.Dusk, Layer("Hint", hints, hint.Stretch()).Pin(new(0.5f, 1), 0, -18, 880, 84), bar.Pin(new(0.5f, 0), 0, 26, 880, 42))
                .Pin(new(0.5f, 0), 0, 64, 960, 176), VersionUI.Build().Pin(new(0.5f, 0), 0, 12)).Stretch();
    }

    /// <summary>The island under falling shards.</summary>
    public static IEnumerable<SceneObject> Island()
    {
        var content = World.Current.Content;
        var island = content.Get<Model>("models/island");
        var paint = new Material(Shader.Diffuse) { MainTexture = content.Get<Texture>("models/palette") };
        paint.SetFloat("_Rim", 0.12f);
        paint.SetFloat("_Gloss", 0);
        return
        [
            new SceneObject("Camera") { new Camera(), new PostProcessing() },
            new SceneObject("Centre")
            {
                new Sway { Degrees = 9, Seconds = 16 },
                new SceneObject("View")
                {
                    new VirtualCamera { FieldOfView = FieldOfView },
                    Backdrop.Make(Palette.Noon, FieldOfView, center: -0.08f),
                }.At(new(0, 25.5f, -33), new(30, 0, 0)),
            }.At(default, new(0, 38, 0)),
            island.Build(paint).At(default, new(0, 180, 0)),
            Shards(island.Piece("crystal_1"), paint),
        ];
    }

    public static Image Logo() =>
        new Image { Sprite = World.Current.Content.Get<Sprite>("pictures/logo"), KeepsAspect = true }
            .Pin(new(0.5f, 1), 0, -170, 1000, 360).With(new Entrance());

    /// <summary>Shown when the game can't go on without the backend.</summary>
    static SceneObject ErrorPanel()
    {
        var error = new ServiceError
        {
            sign = Icon("sign_offline", 190).Tinted(Palette.Foe), titleText = Heading("Splash.NoBackend"), messageText = Body("Splash.NoBackendWhy"),
        };
        error.serviceErrorPanel = Popup("ServiceErrorPanel", new(880, 720), null,
            error.sign, error.titleText, error.messageText,
            Button("Loading.Retry", Looks.Sun, error.TryAgainButton).Named("Retry").Sized(560, 150)).Hidden();
        return Layer("ServiceError", error, error.serviceErrorPanel);
    }

    /// <summary>The bright things that fall.</summary>
    static SceneObject Shards(Mesh shard, Material paint) => new SceneObject("Shards")
    {
        new ParticleSystem
        {
            Mesh = shard, Materials = [paint], IsLooping = true, Rate = 2.5f, Bursts = [new(0, 6)],
            Emitter = new Emitter.Box(new(44, 44, 30)), Speed = (3, 5), Spin = (40, 120),
            Lifetime = 9, Size = (0.6f, 1.3f),
            SizeOverLife = new((0, 0), (0.08f, 1), (0.85f, 1), (1, 0)),
        },
    }.At(new(0, 14, 0), new(90, 0, 0));

    /// <summary>Lets its element jump into the picture.</summary>
    sealed class Entrance : Scenelet
    {
        protected override void OnStart()
        {
            Self.LocalScale = new(0.6f);
            Self.ScaleTo(1, 0.5f, Ease.OutBack).RealTime();
        }
    }
}
