/*
 * Registers settings, services, scenes and templates with a world, then brings it up as the game
 * or as the wallet. BeginEarly does work that need not wait for Define. Start runs Define, the two
 * lists of steps that come before the first scene, the load of that scene, and then the last list.
 * StartWallet shares Define and one of the lists, but loads its own scene and picks its own
 * closing steps. The steps go through RunAll, which logs a failure and carries on.
 */
using _Scripts.GameCore;
using _Scripts.ShopSystem;
using _Scripts.VersionSystem;
using ChestSystem;
using Game.BackendClient.Web;
using Game.Presentation;
using Game.Wallet;
using GameCore.ArenaSystem;
using GameCore.Bots;
using GameCore.Tutorial;
using LevelSystem;
using MultiThreading;
using NotificationSystem;
using ObjectiveSystem;
using PopupSystem;
using Quorvid;
using Solvane.Common.TimeBasedLifeSystem;
using StatisticsSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VersionSystem;
using VlnLoginService;
using WeaponSystem;

/// <summary>
/// Puts the game into a world. What runs around the first scene stands here in its order, so that one can read how the
/// game starts; a subsystem adds its lines.
/// </summary>
public static class GameProgram
{
    /// <summary>The screen is known, nothing has been shown.</summary>
    static readonly Action[] beforeSplash =
    [
        DeviceManager.FirstInitialize,
        () => LocalBackend.Current.FindEarly(),
    ];

    /// <summary>
    /// Start and StartWallet both run this list, so a step added here also runs in the wallet; the
    /// lists above and below belong to Start alone.
    /// </summary>
    static readonly Action[] beforeFirstScene =
    [
        SettingsInitializer.InitializeSettings,
        AudioManager.FirstInitialize,
        GameStateAudioController.FirstInitialize,
        TesselMainThreadWorker.Init,
        LivesManager.FirstInitialize,
    ];

    /// <summary>The objects of the first scene are awake.</summary>
    static readonly Action[] afterFirstScene =
    [
        ThirdPartyServiceManager.StartConnectionChecks,
        LocalizationManager.Initialize,
        OnlineConfigManager.FetchOnlineConfig,
        DevelopersPage.Initialize,
        ButtonManager.FirstInitialize,
        DeepLinkManager.FirstInitialize,
        InBoxManager.Initialize,
        NotificationManager.Initialize,
        ChestReminders.Initialize,
        WalletHandover.Forget,
        ObjectiveManager.FirstInitialize,
    ];

    static void DefineSettings(World world)
    {
        world.DefineSettings<Alert>();
        world.DefineSettings<AllTowerList>();
        world.DefineSettings<AnalyticManager>();
        world.DefineSettings<ArenaData>();
        world.DefineSettings<AudioData>();
        world.DefineSettings<AudioManager>();
        world.DefineSettings<BackgroundDatabase>();
        world.DefineSettings<BotEmoteTemplateDatabase>();
        world.DefineSettings<BotSettings>();
        world.DefineSettings<ButtonManager>();
        world.DefineSettings<CardCounterMatrix>();
        world.DefineSettings<CardsList>();
        world.DefineSettings<ChestData>();
        world.DefineSettings<ChestListManager>();
        world.DefineSettings<CommonSettingsManager>();
        world.DefineSettings<DeviceManager>();
        world.DefineSettings<EmotesScriptableObject>();
        world.DefineSettings<GameStateAudioController>();
        world.DefineSettings<GameEndingSequence>();
        world.DefineSettings<GeneralSettings>();
        world.DefineSettings<HttpSettings>();
        world.DefineSettings<IDFAManager>();
        world.DefineSettings<InBoxManager>();
        world.DefineSettings<LinkListManager>();
        world.DefineSettings<LocalizationManager>();
        world.DefineSettings<LevelListManager>();
        world.DefineSettings<LivesManager>();
        world.DefineSettings<MapDatabase>();
        world.DefineSettings<NotificationManager>();
        world.DefineSettings<ObjectiveManager>();
        world.DefineSettings<OnlineConfigManager>();
        world.DefineSettings<PerkManager>();
        world.DefineSettings<PopupPanels>();
        world.DefineSettings<QualityManager>();
        world.DefineSettings<QuorvidConfig>();
        world.DefineSettings<RarityGraphicsDatabase>();
        world.DefineSettings<SpriteDatabase>();
        world.DefineSettings<StatisticsManager>();
        world.DefineSettings<TutorialsList>();
        world.DefineSettings<UISounds>();
        world.DefineSettings<VersionSettings>();
        // These two are defined under a path of their own with the JSON file named beside it, so a
        // file that moves must be changed here too.
        world.Settings.Define<ObjectivesData>(ObjectivesData.Path, "data/settings/DailyObjectives.json");
        world.Settings.Define<MainObjectivesData>(MainObjectivesData.Path, "data/settings/MainObjectivesDataFile.json");
    }

    /// <summary>What must be up before the menu opens, in this order.</summary>
    static void DefineServices(World world)
    {
        var path = $"{ThirdPartyServiceManager.Folder}/{nameof(ThirdPartyServiceManager)}";
        // Built by this factory, not named as a file. The order within a bundle matters: the
        // backend stands first, and on the client login comes before the content. The server's
        // bundle leaves out login, Facebook, shop, inventory and user cards, and has its cards
        // ahead of the analytics.
        world.Settings.Define(path, () => new ThirdPartyServiceManager
        {
            clientServiceBundles = [new([
                new BackendStarter { Name = "Backend" },
                new LoginManager { Name = "Login" },
                new DownloadServiceManager { Name = "Content" },
                .. Analytics(), new FacebookManager { Name = "Facebook" },
                Cards(),
                new ShopManager { Name = "Shop" },
                new InventoryManager { Name = "Inventory" },
                new UserCardManager { Name = "UserCards" }])],
            serverServiceBundles = [new([new BackendStarter { Name = "Backend" }, new DownloadServiceManager { Name = "Content" }, Cards(), .. Analytics()])],
        });
        // Makes new controllers at each call, so the client's and the server's bundles share none
        // of these.
        static AThirdPartyServiceController[] Analytics() =>
        [
            new PellomarManager { Name = "Pellomar" },
            new CadrelManager { Name = "Cadrel", AppToken = "x4t9m2kq7bza" },
            new OrvaneManager { Name = "Orvane", LiveApiKey = "live", InternalApiKey = "internal" },
        ];
        AllCardsList Cards() => AllCardsList.Of(GameTables.Of(world.Options.AssetFolder));
    }

    static void DefineScenes(World world)
    {
        var scenes = world.Scenes;
        scenes.Define(SplashScreen.Definition);
        scenes.Define(GameUpdateCanvas.Definition);
        scenes.Define(ServerMaintenanceUI.Definition);
        scenes.Define(LoadingScene.Definition);
        var faces = BackgroundDatabase.Faces(world);
        // The copy made by "with" replaces the whole list of needs, so the scene's own are spread
        // in first and the faces added behind them. The shared Definition stays as it was for the
        // next world.
        scenes.Define(SignInMenu.Definition with { Needs = [.. SignInMenu.Definition.Needs, .. faces] });
        scenes.Define(MainScene.Definition with { Needs = [.. MainScene.Needs, .. CardFaces.Needs(world), .. faces] });
    }

    /// <summary>Makes all that the game is made of known to a world.</summary>
    public static void Define(World world)
    {
        // Settings come first: DefineScenes already asks BackgroundDatabase, which is one of them,
        // for its faces.
        DefineSettings(world);
        DefineServices(world);
        // Start and StartWallet call Define from within world.Run, so this Run and the next are
        // nested then and must go on working that way.
        world.Run(() => DefineScenes(world));
        world.Run(BattleNetwork.Define);
        NoiseTexture.Define(world.Content);
        MapTemplates.Define(world);
        UnitTemplates.DefineSoon(world);
        BattleScene.Define(world);
        VersusScreen.Define(world);
        PopupTemplates.Define(world.Content);
        HeadlessMainScene.Define(world);
        if (!world.Options.IsHeadless) ShootingRange.Define(world); // no match is played there
        if (!world.Options.IsHeadless) MapViewer.Define(world);
        if (!world.Options.IsHeadless) CubeYard.Define(world);
        WalletScenes.Define(world);
    }

    /// <summary>Lets the backend start while the window still opens, and crashes be known from now on.</summary>
    /// <param name="packs">Content that is still to be fetched, if this build comes without it.</param>
    public static void BeginEarly(World world, string crashes, RemotePacks? packs = null) => world.Run(() =>
    {
        // The crash reporter below reads VersionSettings.Instance, long before Define gets to it.
        // DefineSettings defines the same type again later, so a second definition in one world
        // has to be harmless.
        world.DefineSettings<VersionSettings>();
        // Without packs the right side is not evaluated either, so ContentLine.Current is left
        // untouched.
        packs?.Open = ContentLine.Current.Open;
        new CrashReporter(crashes).Start(VersionSettings.Instance);
        // Start asks for this once more in beforeSplash, which covers a program that skips
        // BeginEarly; the call must therefore bear being repeated.
        LocalBackend.Current.FindEarly();
        ReadAhead(world);
    });

    /// <summary>What all scenes ask for is read meanwhile.</summary>
    static void ReadAhead(World world)
    {
        // Nothing awaits these tasks, and an exception stays inside the discarded task, so
        // starting goes on either way. They run on pool threads, possibly while Define works on
        // the same world, so what they call must not count on the world's thread.
        _ = Task.Run(() => GameTables.Of(world.Options.AssetFolder));
        _ = Task.Run(() => UnitFiles.Of(world));
        if (world.Options.Packs is null) _ = Task.Run(() => PackFolder.At(world.Options.AssetFolder).Catalogue);
    }

    /// <summary>Starts the game in a world whose screen, if it has one, is there already.</summary>
    public static void Start(World world) => world.Run(async () =>
    {
        Define(world);
        // Cleared before any step runs, so that no step reads a preference that is about to
        // vanish.
        if (CommandLine.Current.ClearsPreferences) Preferences.Current.DeleteAll();
        // Needs Define to have run, as the instance comes from the settings, and stands before the
        // steps so that they see the internal build type.
        if (CommandLine.Current.IsInternal) VersionSettings.Instance.CurrentBuildType = ReleaseCycleType.Internal;
        RunAll(beforeSplash);
        RunAll(beforeFirstScene);
        var isServer = CommandLine.Current.IsDedicatedServer;
        // A dedicated server goes straight to the main scene, though it runs the same lists of
        // steps. The last list waits for the load to finish; if the load throws, that list does
        // not run, as only the steps themselves are guarded.
        await world.Scenes.Load(isServer ? GeneralSettings.Instance.MainSceneName : SplashScreen.Name);
        RunAll(afterFirstScene);
    });

    /// <summary>Starts the program as a wallet, for a game that runs beside it.</summary>
    public static void StartWallet(World world) => world.Run(async () =>
    {
        Define(world);
        RunAll(beforeFirstScene);
        await world.Scenes.Load(WalletScenes.Program);
        // SpeakAsGame follows LocalizationManager.Initialize, so that the language handed over by
        // the game is set last. DeviceManager.Instance is read while the array is being built,
        // outside the guard of RunAll.
        RunAll([DeviceManager.Instance.SetDeviceLanguage, LocalizationManager.Initialize, SpeakAsGame, ButtonManager.FirstInitialize]);
    });

    /// <summary>
    /// The language comes through an environment variable; if that is not set, ChangeLanguage gets
    /// an empty text instead of null.
    /// </summary>
    static void SpeakAsGame() => LocalizationManager.Instance.ChangeLanguage(Environment.GetEnvironmentVariable(WalletApp.LanguageVariable) ?? "");

    /// <summary>A subsystem that fails to start does not keep the others from it.</summary>
    static void RunAll(Action[] steps)
    {
        foreach (var step in steps)
        {
            try
            {
                // Only what is thrown before the step returns is caught; work that a step leaves
                // running has to handle its own errors. If AudioManager.FirstInitialize throws,
                // TesselMainThreadWorker.Init still runs, so no step may take the success of an
                // earlier one for granted.
                step();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
