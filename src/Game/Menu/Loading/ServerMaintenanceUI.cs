using Engine.Graphics;
using Engine.Interface;
using GameStateSystem;
using LinkSystem;
using Models;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>
/// Nobody can play while the makers are at work on the backend. It tells so, leads to the game's pages outside, and takes the
/// player back by itself as soon as the backend is open.
/// </summary>
public sealed class ServerMaintenanceUI : Scenelet
{
    public const string Scene = "ServerMaintenanceScene";

    const string Mech = "pictures/cards/mining_mech", Drill = "pictures/cards/drill";
    const float ButtonSize = 304, Gap = 24;

    /// <summary>Seconds between two questions. They differ, or all players would come back in the same moment.</summary>
    static readonly Vector2 patience = new(3, 8);

    public static readonly SceneDefinition Definition = new(Scene, Build) { Needs = ["pictures/icons", Mech, Drill, .. BuildingSite.Needs] };

    public List<ServerMaintenanceButton> buttons = [];
    public List<LinksInfo> linksInfos = LinkListManager.Instance.GetLinkInfo();

    bool isLeaving;

    static IEnumerable<SceneObject> Build()
    {
        var screen = new ServerMaintenanceUI();
        screen.buttons = [.. screen.linksInfos.Select(static info => ServerMaintenanceButton.Build(info.title, ButtonSize))];
        var links = Row(Gap, [.. screen.buttons]);
        var drop = screen.buttons.Count > 0 ? 0 : 130; // without links there is room below
        yield return new SceneObject("State") { new GameStateChanger { newState = GameState.InitializeState } };
        yield return ClosedPage.Build("Maintenance", Palette.Evening, new(0.5f, 0.62f), "#FFC98AA0", screen,
            ClosedPage.Line("Maintenance.Title", 164, Letters.Banner).At(30, 92, 1020, 200),
            ClosedPage.Line("Maintenance.Why", 44, Letters.Outlined).At(60, 300, 960, 72),
            BuildingSite.Build(1000).At(40, 290 + drop, 1000, 1000),
            Picture(Mech).At(-26, 720 + drop, 400, 496), Picture(Drill).At(700, 740 + drop, 400, 496),
            links.Pin(new(0.5f, 1), 0, -1216, 1040, ButtonSize),
            Button(Looks.Sun with { RimWidth = 8 }, screen.GoToSplashScreen, Row(20, Icon("sign_refresh", 84).Tinted(Palette.Ink), Label("Loading.Retry", 72)))
                .Named("Retry").At(200, 1592, 680, 168));
    }

    protected override void OnStart()
    {
        StartRoutine(SetUIElements());
        StartRoutine(WaitForBackend());
    }

    IEnumerator<Wait> SetUIElements()
    {
        foreach (var (button, info) in buttons.Zip(linksInfos)) SetLinkSprite(button, info.MainSpriteReference, info.link);
        return ClosedPage.PopIn(buttons.Select(static button => button.Self));
    }

    static async void SetLinkSprite(ServerMaintenanceButton button, AssetReference reference, string link)
    {
        if (await reference.LoadAssetAsyncTaskIM<Sprite>(MainScene.Name) is { } picture && !button.IsDestroyed) button.Set(picture, link);
    }

    IEnumerator<Wait> WaitForBackend()
    {
        while (!isLeaving)
        {
            yield return Wait.RealSeconds(World.ShowRandom.Range(patience.X, patience.Y));
            ServerConnectionManager.CheckServerConnection(() =>
            {
                if (!IsDestroyed && ThirdPartyServiceManager.CurrentServiceInfo is { IsUnderMaintenance: false }) GoToSplashScreen();
            });
        }
    }

    /// <summary>The game starts anew from there.</summary>
    public async void GoToSplashScreen()
    {
        if (isLeaving) return;
        isLeaving = true;
        var wasInMenu = ThirdPartyServiceManager.ServiceCheckingTask.IsCompleted;
        await World.Scenes.Load(SplashScreen.Name);
        ThirdPartyServiceManager.StartConnectionChecks();
        if (!wasInMenu) return; // whoever waited for the first start leads on
        await ThirdPartyServiceManager.ServiceCheckingTask;
        AddressableManager.LoadAddressableScene(MainScene.Name, preloaded: true);
    }
}

/// <summary>A picture that leads to a page outside the game.</summary>
public sealed class ServerMaintenanceButton : Scenelet
{
    const float Radius = 48;

    public Image mainImage = null!;
    public string link = "";

    public static ServerMaintenanceButton Build(string title, float size)
    {
        var button = new ServerMaintenanceButton { mainImage = new Image { CatchesInput = false } };
        var words = ClosedPage.Line(title, 36, Letters.Light).Stretch(new Margins(16, 0));
        var look = new ShapeLook(Palette.Evening.At(0.5f), Radius)
        {
            Rim = Color.White, RimWidth = 5, Shadow = Palette.Shadow.Fade(0.34f), ShadowDrop = 16, ShadowBlur = 20,
        };
        Button(look, button.GoToLink,
            Layer("Picture", new Mask { Radius = Radius },
                button.mainImage.Stretch(),
                Plate(Looks.Dusk with { Radius = 0, RadiusShare = 0, ShadowDrop = 0 }, words).At(0, size - 76, size, 76)))
            .Sized(size, size).With(button);
        button.Self.Name = title;
        return button;
    }

    /// <summary>The middle of the picture fills the button.</summary>
    public void Set(Sprite picture, string address)
    {
        var (size, room) = (picture.Size, mainImage.Box.Parent!.Size);
        size *= Math.Max(room.X / size.X, room.Y / size.Y);
        mainImage.Sized(size.X, size.Y);
        (mainImage.Sprite, link) = (picture, address);
    }

    public void GoToLink() => Links.Current.Open(link);
}
