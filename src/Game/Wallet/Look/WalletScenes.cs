using Engine.Graphics;
using Engine.Interface;
using VlnLoginService;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Game.Wallet;

/// <summary>The scenes around the wallet: the choice, and one for each way to have one.</summary>
public static class WalletScenes
{
    public const string Choice = "WalletScene", Connect = "WalletConnectActions",
        Embedded = "Assets/_Scenes/VevovuScenes/LumoraDemo.tessel", Social = "Assets/_Scenes/VevovuScenes/SelvinSample.tessel",
        Program = "WalletProgram";

    static readonly (string Id, string Name, int Face)[] apps =
    [
        ("metamask", "MetaMask", 4), ("rainbow", "Rainbow", 5), ("trust", "Trust Wallet", 2),
        ("exodus", "Exodus", 3), ("ledger", "Ledger Live", 0), ("safe", "Safe", 1),
    ];

    public static void Define(World world)
    {
        world.DefineSettings<WalletSessionInfo>();
        world.DefineSettings<NFTsInfo>();
        world.Scenes.Define(new(Choice, BuildChoice) { Needs = [.. WalletLook.Needs, "pictures/treasure/gem"] });
        world.Scenes.Define(new(Connect, BuildConnect) { Needs = WalletLook.Needs });
        world.Scenes.Define(new(Embedded, DemoManager.Build) { Needs = [.. WalletLook.Needs, "pictures/treasure/gem"] });
        WalletApp.Define(world);
        world.Scenes.Define(new(Social, SelvinSample.Build) { Needs = WalletLook.Needs });
    }

    // ---- The choice ----

    static IEnumerable<SceneObject> BuildChoice()
    {
        var scene = new WalletSceneController { LoadingPanel = Layer("Deciding", new WaitingDots(Color.White)).At(440, 704, 200, 60) };
        var knowsAccounts = LoginManager.KnowsOtherAccounts;
        var higher = knowsAccounts ? 0 : 304;
        var ways = Layer("Ways",
            WalletLook.BackButton(scene.OnClickExitButton),
            WalletLook.Title("Wallet.Choose", 548),
            Label("Wallet.WhatFor", 34, Letters.Outlined).At(40, 634, 1000, 48),
            Way("Lumora", "Wallet.NewOne", Looks.Sun, "pictures/treasure/gem", scene.OnClickLumoraButton).At(32, 704, 1016, 264),
            knowsAccounts ? Way("Selvin", "Wallet.WithAccount", Looks.Pale, WalletLook.Key, scene.OnClickSelvinButton).At(32, 1008, 1016, 264) : null,
            Label("Wallet.Apps", Letters.Heading, Letters.Outlined).Pin(new(0, 1), 36, higher - 1320))
            .With([.. apps.Select((app, i) => App(app, scene).At(32 + i % 3 * 347, 1408 - higher + i / 3 * 236, 322, 208))]);
        yield return WalletLook.Page(scene, WalletLook.Halo(40), Picture(WalletLook.Wallet).At(300, 88, 480, 480), scene.LoadingPanel,
            ways.With(new RisingParts(() => !scene.LoadingPanel.Active)));
    }

    static ModifiedButton Way(string name, string words, in ShapeLook look, string picture, Action choose)
    {
        var line = Label(words, 34, LettersOn(look)).Pin(new(0, 1), 296, -142);
        return Button(look, choose, Picture(picture).At(60, 16, 200, 200),
            Label(name, Letters.Title, LettersOn(look)).Pin(new(0, 1), 296, -48), line).Named(name);
    }

    static ModifiedButton App((string Id, string Name, int Face) app, WalletSceneController scene)
    {
        Sprite? logo = null;
        _ = Load();
        return WalletLook.App(app.Name, app.Face, () => scene.OnClickWalletConnectButton(app.Id), () => logo);

        async Task Load()
        {
            try
            {
                logo = await WalletConnect.FetchLogo(app.Id, "md");
            }
            catch (ChainException)
            {
                // Its letter stays.
            }
        }
    }

    // ---- A wallet program ----

    static IEnumerable<SceneObject> BuildConnect()
    {
        var connect = new WalletConnect { SelectedWalletName = WalletLook.Title("", 656) };
        connect.ConnectButton = Button("Wallet.Connect", Looks.Sun, connect.OpenDeepLink, Letters.Title).Named("Connect").At(260, 1520, 560, 172);
        connect.ConnectButton.IsAvailable = false;
        connect.SelectionTab = Layer("Selection", Sheet("Wallet.OpenApp", "Wallet.OpenAppWhy"), connect.ConnectButton,
            Button("Wallet.Another", Looks.Pale, connect.OnClickSelectionTab).Named("Another").At(320, 1728, 440, 120));
        connect.WalletsSelectionTabContent = Grid(2, new(352, 208), new(24, 24));
        connect.WalletsPanel = Widgets.Popup("Wallets", new(860, 930), connect.OnClickSelectionTab, Heading("Wallet.Apps"),
            Scroll(Layer("List", new LineLayout { IsVertical = true, Margins = new(8) }, connect.WalletsSelectionTabContent)).Sized(760, 710)).Hidden();

        var actions = new DemoActions();
        actions.personalSignButton = Button("Wallet.Sign", Looks.Sun, actions.OnClickPersonalSign, Letters.Title).Named("Sign").At(260, 1520, 560, 172);
        actions.messageBox = Layer("Question", Sheet("Wallet.ReallyYours", "Wallet.ReallyYoursWhy"),
            CommandLine.Current.IsInternal ? actions.MakersButtons().At(36, 1716, 1008, 188) : null);
        actions.LoadingIcon = new WaitingRing();
        actions.LoadingScreen = Layer("Leaving", new Shape(new(default) { Fill = Palette.Evening }).Stretch(-400),
            Layer("Ring", actions.LoadingIcon).At(440, 860, 200, 200));
        actions.SendPanel = new TransferView(connect.GoBackToWalletScene, asks: false);
        connect.DemoActionsPanel = Layer("Actions", actions, actions.messageBox, actions.personalSignButton, actions.LoadingScreen).Hidden();

        connect.Steps = Layer("Connecting", new WalletConnectActionUI(), connect.SelectedWalletName, WalletLook.BackButton(connect.GoBackToWalletScene));
        yield return WalletLook.Page(connect.Steps, connect.SelectionTab, connect.DemoActionsPanel,
            Layer("Sending", actions.SendPanel), connect.WalletsPanel, Layer("Line", connect));
    }

    static SceneObject Sheet(string title, string why)
    {
        var words = Body(why).At(56, 116, 872, 130);
        words.Align = TextAlign.Center;
        return Plate(Looks.Paper, Heading(title).Pin(new(0.5f, 1), 0, -40), words).At(48, 1168, 984, 272);
    }

    /// <summary>Lets the parts beside it rise one after the other, once it is their turn.</summary>
    sealed class RisingParts(Func<bool> isTurn) : Scenelet
    {
        const float Way = 40, Apart = 0.08f;

        bool hasRisen;

        protected override void OnCreated()
        {
            foreach (var part in Self.Children) part.Active = false;
        }

        protected override void OnUpdate()
        {
            if (hasRisen || !isTurn()) return;
            hasRisen = true;
            for (var i = 0; i < Self.Children.Count; i++)
            {
                var part = Self.Children[i];
                part.Active = true;
                var place = part.LocalPosition;
                part.LocalPosition = place - new Vector3(0, Way, 0);
                part.Add(new CanvasGroup { Alpha = 0 });
                part.MoveLocalTo(place, 0.28f, Ease.OutCubic).FadeGroupTo(1, 0.28f).Delay(Apart * i).RealTime();
            }
        }
    }
}
