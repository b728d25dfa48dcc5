using System.Globalization;
using System.Text;
using VelnorHttpService.Velnor.LeaderBoarService;
using VersionSystem;

namespace ThirdPartyServiceSystem.ThirdPartyServiceManager;

/// <summary>
/// The way from the splash to the menu: starts the services that the game needs, decides whether it can go on without
/// those that failed, and checks that this build and the backend understand each other.
/// </summary>
public sealed class ThirdPartyServiceManager : ScriptableSingleton<ThirdPartyServiceManager>
{
    public delegate bool TutorialCheckerHandler();

    const string TryCountKey = "ThirdPartyConnectionTryCount";

    /// <summary>
    /// Time to see the name of the game, however fast everything else is: 1.2 seconds with those in which the menu is
    /// built afterwards.
    /// </summary>
    const double SplashSeconds = 0.9;
    const double AnswerSeconds = 10;

    sealed class State
    {
        public bool InstanceAwake;
        public bool? IsOnServerMode;
        public ServiceInfoDto? CurrentServiceInfo;
        public TutorialCheckerHandler? TutorialCheckerCallback;
        public Task? ProfileLoaderTask;
        public TaskCompletionSource<bool>? _serviceManagerCompletionSource;
        public Task ServiceCheckingTask = new TaskCompletionSource().Task;
    }

    static State Now => World.Current.Slot<State>();

    public ServiceBundle[] clientServiceBundles = [], serverServiceBundles = [];

    /// <summary>The scenes in which the services may be started.</summary>
    public List<string> serviceCheckSceneNames = [SplashScreen.Name, HeadlessMainScene.Name];

    /// <summary>The game may go on.</summary>
    public readonly Signal OnProtocolContinue = new();
    public Action? OnServiceStartedAction;

    ThirdPartyServiceManagerCallbackHandler? _callbackHandler;
    Task versionAnswer = Task.CompletedTask;

    public ServiceBundle[] ServiceBundles => IsOnServerMode ? serverServiceBundles : clientServiceBundles;

    /// <summary>In real seconds: the date may be corrected while the splash is shown.</summary>
    public double SplashScreenStartedTime { get; set; }

    public static bool IsOnServerMode
    {
        get => Now.IsOnServerMode ?? CommandLine.Current.IsDedicatedServer;
        set => Now.IsOnServerMode = value;
    }

    /// <summary>The services have been asked to start.</summary>
    public static bool InstanceAwake
    {
        get => Now.InstanceAwake;
        set => Now.InstanceAwake = value;
    }

    /// <summary>Ends when the player may see the menu.</summary>
    public static Task ServiceCheckingTask
    {
        get => Now.ServiceCheckingTask;
        set => Now.ServiceCheckingTask = value;
    }

    /// <summary>What the backend has said of itself; none before it has answered.</summary>
    public static ServiceInfoDto? CurrentServiceInfo
    {
        get => Now.CurrentServiceInfo;
        set => Now.CurrentServiceInfo = value;
    }

    /// <summary>Takes newcomers to the tutorial, and tells whether it did.</summary>
    public static TutorialCheckerHandler? TutorialCheckerCallback
    {
        get => Now.TutorialCheckerCallback;
        set => Now.TutorialCheckerCallback = value;
    }

    /// <summary>Ends when the player's profile is there.</summary>
    public static Task? ProfileLoaderTask
    {
        get => Now.ProfileLoaderTask;
        set => Now.ProfileLoaderTask = value;
    }

    /// <summary>Begins the start-up, and begins it anew whenever the player tries again.</summary>
    public static void StartConnectionChecks()
    {
        var isFirst = Now._serviceManagerCompletionSource is null;
        if (isFirst) ServiceError.OnReConnectThirdPartySystems += StartConnectionChecks;
        if (Now._serviceManagerCompletionSource is null or { Task.IsCompleted: true }) // or the player comes back from the menu
        {
            Now._serviceManagerCompletionSource = new(TaskCreationOptions.RunContinuationsAsynchronously);
            ServiceCheckingTask = Now._serviceManagerCompletionSource.Task;
        }
        var tries = Preferences.Current.GetInt(TryCountKey) + 1;
        Preferences.Current.Set(TryCountKey, tries);
        InstanceAwake = true;
        if (!Instance.serviceCheckSceneNames.Contains(World.Current.Scenes.Active.Name)) return;

        if (tries > 1) Preferences.Current.Set(TryCountKey, 1);
        if (isFirst && !IsOnServerMode) Instance.OnProtocolContinue.Add(Instance.OnAllServicesChecked);
        Instance.GetVersion();
        Instance.StartAllServices();
    }

    void StartAllServices()
    {
        _callbackHandler.OrNone()?.Self.Destroy();
        _callbackHandler = new();
        World.Current.Spawn(new SceneObject("ThirdPartyServiceManager CallbackHandler") { _callbackHandler });
        foreach (var bundle in ServiceBundles) bundle.Reset();
        foreach (var bundle in ServiceBundles) StartNextService(bundle);
        _callbackHandler.StartRoutine(Poll());
    }

    void StartNextService(ServiceBundle bundle)
    {
        bundle.StartNextService();
        OnServiceStartedAction?.Invoke();
    }

    IEnumerator<Wait> Poll()
    {
        for (var isFinished = false; !isFinished;)
        {
            yield return Wait.Frame;
            foreach (var bundle in ServiceBundles)
            {
                if (bundle.AllServicesCompleted) isFinished = true;
                else if (bundle.CurrentServicesCompleted) StartNextService(bundle);
            }
        }
        CheckFailProtocols();
    }

    void CheckFailProtocols()
    {
        var (worst, report) = (ServiceFailProtocol.Continue, new StringBuilder());
        foreach (var service in ServiceBundles.SelectMany(bundle => bundle.Services))
        {
            report.Append($"Service {service.Name} state: {service.CurrentServiceState} \n");
            if (service.CurrentServiceState == ServiceState.Failed && service.GetServiceFailProtocol() > worst)
                worst = service.GetServiceFailProtocol();
        }
        if (IsOnServerMode) CustomServerLogger.Log(report.ToString());
        if (worst == ServiceFailProtocol.Continue) ProtocolContinue();
        else Block("A Critical Third Party Service Failed, Block Game !");
    }

    public void ProtocolContinue() => OnProtocolContinue.Raise();

    /// <summary>The player stays on the splash, where he can try again. Another match server takes the place of this one.</summary>
    static void Block(string reason)
    {
        Log.Error(reason);
        if (IsOnServerMode) World.Current.Quit();
        else if (ClosedBy is { } scene) World.Current.Scenes.Load(scene);
        else ServiceError.Instance.OnServiceErrorOpenPanel();
    }

    /// <summary>The scene that tells why nobody can play: the backend is being looked after, or this build is too old for it.</summary>
    static string? ClosedBy =>
        IsOnServerMode || CurrentServiceInfo is not { } backend ? null
        : backend.IsUnderMaintenance ? ServerMaintenanceUI.Scene
        : Version(backend.ServerVersion) is not null && !CheckVersion() ? GameUpdateCanvas.Scene
        : null;

    /// <summary>Who can't play needn't wait for the services to find out.</summary>
    async void GetVersion()
    {
        await (versionAnswer = AskForVersion());
        if (ClosedBy is not { } scene) return;
        _callbackHandler.OrNone()?.Self.Destroy();
        await World.Current.Scenes.Load(scene);
    }

    static async Task AskForVersion()
    {
        CurrentServiceInfo = null;
        try
        {
            await LocalBackend.Current.Find();
        }
        catch (IOException)
        {
            return; // the service that waits for the backend says so
        }
        var reply = await ServiceInfoService.Instance.GetServerInfoAsync();
        if (reply.Error is null) CurrentServiceInfo = reply.Result;
    }

    /// <summary>Whether this build gets along with the backend.</summary>
    public static bool CheckVersion() => CommandLine.Current.IsEditor ||
        (Version(CurrentServiceInfo?.ServerVersion) is { } theirs
            && Version(VersionSettings.Instance.CompatibleServerVersion) is { } ours && theirs <= ours);

    static int? Version(string? text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    async void OnAllServicesChecked()
    {
        var world = World.Current;
        await Task.WhenAny(versionAnswer, world.Scheduler.Delay(AnswerSeconds, realTime: true));
        if (ClosedBy is not null) return; // whoever has heard it leads there
        if (!CheckVersion())
        {
            Block("The backend does not tell its version.");
            return;
        }
        if (ProfileLoaderTask is { } profile) await profile;
        if (TutorialCheckerCallback is not { } check || check()) return;

        var shown = world.Time.RealNow - SplashScreenStartedTime;
        if (shown < SplashSeconds) await world.Scheduler.Delay(SplashSeconds - shown, realTime: true);
        shown = world.Time.RealNow - SplashScreenStartedTime;
        if (Now._serviceManagerCompletionSource!.TrySetResult(true))
            AnalyticManager.LoadTimeEvent.HandleSplashToMainScreen((float)shown);
    }
}

/// <summary>Runs the checks while scenes come and go, and notes when the splash began.</summary>
public sealed class ThirdPartyServiceManagerCallbackHandler : Scenelet
{
    protected override void OnCreated() => Self.KeepAcrossScenes();

    protected override void OnStart() =>
        ThirdPartyServiceManager.Instance.SplashScreenStartedTime = World.Time.RealNow;
}
