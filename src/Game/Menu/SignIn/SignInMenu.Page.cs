using Engine.Interface;
using GameStateSystem;
using Models;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The player's island in the first light, and the services to choose from.</summary>
public sealed partial class SignInMenu
{
    static readonly (string Picture, float X, float Y, float Width)[] heroes =
        [("pictures/cards/barbarian", 60, 816, 320), ("pictures/cards/mrs_blaster", 710, 830, 310), ("pictures/cards/knight", 338, 780, 404)];

    static readonly ShapeLook rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    public static readonly SceneDefinition Definition = new(Scene, Build)
    {
        Needs = ["pictures/icons", "pictures/logo", "pictures/treasure/gems_2", "pictures/island", .. heroes.Select(static hero => hero.Picture)],
    };

    readonly Text userName = Label("", Letters.Title, Letters.Light);
    readonly Text userTrophy = Label("", Letters.Heading, Letters.Light);
    readonly Text userArena = Label("", 40, Letters.Light);
    readonly Image userFace = new() { KeepsAspect = true, CatchesInput = false };
    readonly SceneObject infoArea, oldAccountInfoPanel, newAccountWithGemsInfoPanel, accountLinkedInfoPanel, loadingPanel;

    SignInMenu()
    {
        infoArea = Row(16, Icon("gem_plain", 76), Label("SignIn.Gems", 40)).Pin(new(0.5f, 1), 0, -1688);
        oldAccountInfoPanel = Dimmed("Known", BuildKnown());
        newAccountWithGemsInfoPanel = Dimmed("Linked", BuildLinked("SignIn.Linked", Plate(new(Color.White, 34), Label("+50", 50)).At(372, 372, 240, 104)));
        accountLinkedInfoPanel = Dimmed("Switched", BuildLinked("SignIn.Back", null));
        loadingPanel = Dimmed("Waiting", Layer("Ring", new WaitingRing()).At(440, 640, 200, 200),
            Title("Selvin.Browser", Letters.Light).At(40, 872, 1000, 96), Label("Selvin.BrowserWhy", 38, Letters.Light).At(40, 968, 1000, 64),
            Button("Common.Cancel", Looks.Pale, StopWaiting).Named("CancelWaiting").At(340, 1080, 400, 140));
    }

    static IEnumerable<SceneObject> Build()
    {
        var menu = new SignInMenu();
        yield return new SceneObject("State")
        {
            new SignUpManager { activeGameStates = [GameState.SignupState] },
            new GameStateChanger { newState = GameState.SignupState },
            new SingInAnalyticsEvent(),
        };
        yield return Sheet("SignIn", 0, menu,
            Layer("Sky", new Shape(new(default) { Fill = Palette.Dawn })),
            Layer("Rays", new TurningRays(rays)).Pin(new(0.5f, 0.64f), 0, 0, 2600, 2600),
            Layer("Streaks", new FallingLight()),
            MainPanel.Upright([
                Picture("pictures/logo").At(190, 100, 700, 260),
                Picture("pictures/island").At(-150, 336, 1340, 900),
                .. heroes.Select(static hero => Picture(hero.Picture).At(hero.X, hero.Y, hero.Width, hero.Width)),
                Plate(Looks.Paper).At(48, 1216, 984, 608),
                Heading("SignIn.Why").At(80, 1240, 920, 90),
                .. providers.Select((provider, i) => menu.Choice(provider).At(80, 1344 + 168 * i, 920, 144)),
                menu.infoArea,
                Game.Wallet.WalletLook.BackButton(menu.OnBackButtonPressed),
                menu.oldAccountInfoPanel, menu.newAccountWithGemsInfoPanel, menu.accountLinkedInfoPanel, menu.loadingPanel]));
    }

    ModifiedButton Choice(Provider provider) => Button(Looks.Sky.OnPaper(), () => SignIn(provider),
        Plate(new(Color.White, 46), Label(provider.Name[..1], 60).Stretch()).Pin(new(0, 0.5f), 40, 0, 92, 92),
        Label($"SignIn.{provider.Name}", Letters.Heading, Letters.Light).Pin(new(0, 0.5f), 168)).Named(provider.Name);

    static SceneObject Dimmed(string name, params ReadOnlySpan<IScenePart?> parts) =>
        Layer(name, new TouchArea(), new Shape(new(Palette.Dimming)).Stretch(-1500)).With(parts).Hidden();

    SceneObject BuildKnown() => Plate(Looks.Paper with { Radius = 56 },
        Plate(Head(new(Looks.Sky.Top, Looks.Sky.Bottom)), Title("SignIn.Back", Letters.Light).Pin(new(0.5f, 1), 0, -44)).At(0, 0, 984, 416),
        Plate(Looks.Own with { Radius = 44, RadiusShare = 0 },
            userFace.Pin(new(0, 0.5f), 36, 0, 128, 128),
            userName.Pin(new(0, 1), 196, -22),
            userArena.Pin(new(0, 0), 196, 20),
            Row(16, Icon("trophy", 88), userTrophy).Pin(new(1, 0.5f), -36)).At(72, 188, 840, 184),
        Sentence("SignIn.PlayOnWhy").At(72, 456, 840, 140),
        Button("Common.Cancel", Looks.Pale.OnPaper(), CloseInfoPanels, 50).Named("Stay").At(32, 648, 320, 168),
        Button("SignIn.PlayOn", Looks.Sun.OnPaper(), GoOnAsOldAccount, 64).Named("PlayOn").At(376, 648, 576, 168)).At(48, 560, 984, 896);

    SceneObject BuildLinked(string title, SceneObject? reward) => Plate(Looks.Paper with { Radius = 56 },
        Plate(Head(new(Looks.Violet.Top, Looks.Violet.Bottom)), Glow("#FFC4E4C0").At(142, -110, 700, 700)).At(0, 0, 984, 456),
        (reward is null ? Icon("trophy", 300).At(342, 80, 300, 300) : Picture("pictures/treasure/gems_2").At(240, -90, 500, 500)),
        reward,
        Title(title).At(0, 510, 984, 100),
        Button("Common.Ok", Looks.Sun.OnPaper(), OnBackButtonPressed, 64).Named("Ok").At(182, 664, 620, 168)).At(48, 560, 984, 896);

    static Text Sentence(string words)
    {
        var text = Body(words);
        text.Align = TextAlign.Center;
        return text;
    }

    void StopWaiting()
    {
        service.Stop();
        loadingPanel.Active = false;
    }
}
