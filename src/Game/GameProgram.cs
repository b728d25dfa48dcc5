using _Scripts.GameCore;
using GameArchitecture;
using GameCore;
using GameCore.Multiplayer;
using GameCore.Audio;
using GameCore.UI;
using MultiThreading;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using Units;
using VersionSystem;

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
    ];

    static readonly Action[] beforeFirstScene =
    [
        TesselMainThreadWorker.Init,
    ];

    /// <summary>The objects of the first scene are awake.</summary>
    static readonly Action[] afterFirstScene =
    [
        LocalizationManager.Initialize,
    ];

    static void DefineSettings(World world)
    {
        world.DefineSettings<BackgroundDatabase>();
        world.DefineSettings<ChestData>();
        world.DefineSettings<CommonSettingsManager>();
        world.DefineSettings<DeviceManager>();
        world.DefineSettings<GeneralSettings>();
        world.DefineSettings<LocalizationManager>();
        world.DefineSettings<MapDatabase>();
        world.DefineSettings<RarityGraphicsDatabase>();
        world.DefineSettings<SpriteDatabase>();
        world.DefineSettings<UISounds>();
        world.DefineSettings<VersionSettings>();
    }

    static void DefineScenes(Scenes scenes)
    {
        scenes.Define(SplashScreen.Scene);
        scenes.Define("AutoStartServer", () => []);
        scenes.Define(LoadingScene.Definition);
        scenes.Define(MainScene.Definition);
    }

    /// <summary>Makes all that the game is made of known to a world.</summary>
    public static void Define(World world)
    {
        DefineSettings(world);
        DefineScenes(world.Scenes);
        MapTemplates.Define(world);
        UnitTemplates.DefineSoon(world);
        BattleScene.Define(world);
    }

    /// <summary>Starts the game in a world whose screen, if it has one, is there already.</summary>
    public static void Start(World world) => world.Run(async () =>
    {
        Define(world);
        if (CommandLine.Current.ClearsPreferences) Preferences.Current.DeleteAll();
        RunAll(beforeSplash);
        RunAll(beforeFirstScene);
        var isServer = CommandLine.Current.IsDedicatedServer;
        await world.Scenes.Load(isServer ? GeneralSettings.Instance.MainSceneName : SplashScreen.Scene.Name);
        RunAll(afterFirstScene);
    });

    /// <summary>A subsystem that fails to start does not keep the others from it.</summary>
    static void RunAll(Action[] steps)
    {
        foreach (var step in steps)
        {
            try
            {
                step();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
