using _Scripts.GameCore;
using GameArchitecture;
using GameCore;
using MultiThreading;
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
        world.DefineSettings<CommonSettingsManager>();
        world.DefineSettings<DeviceManager>();
        world.DefineSettings<GeneralSettings>();
        world.DefineSettings<LocalizationManager>();
        world.DefineSettings<VersionSettings>();
    }

    static void DefineScenes(Scenes scenes)
    {
        scenes.Define("SplashScreen", () => []);
        scenes.Define("AutoStartServer", () => []);
    }

    /// <summary>Starts the game in a world whose screen, if it has one, is there already.</summary>
    public static void Start(World world) => world.Run(async () =>
    {
        DefineSettings(world);
        DefineScenes(world.Scenes);
        if (CommandLine.Current.ClearsPreferences) Preferences.Current.DeleteAll();
        RunAll(beforeSplash);
        RunAll(beforeFirstScene);
        await world.Scenes.Load(CommandLine.Current.IsDedicatedServer ? GeneralSettings.Instance.MainSceneName : "SplashScreen");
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
