using Game.Analytics;
using Saveables;
using ThirdPartyServiceSystem;
using VersionSystem;

namespace GameCore
{
    /// <summary>Starts a service that is told what players do. The game goes on without it.</summary>
    public abstract class AnalyticsStarter(string service) : AThirdPartyServiceController
    {
        protected static AnalyticsServices Services => AnalyticsServices.Current;
        protected static ReleaseCycleType Build => VersionSettings.Instance.CurrentBuildType;

        public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.Continue;

        /// <summary>While the game is being edited, nobody hears of it.</summary>
        public override void StartService()
        {
            if (!CommandLine.Current.IsEditor) Start();
            CurrentServiceState = ServiceState.Connected;
            OnServiceConnect();
        }

        protected abstract void Start();

        public override void OnServiceConnect() => Log.Info($"{service} Initialization Succeded");
        public override void OnServiceFail(string serviceError) =>
            Log.Error($"{service} Initialization Failed: {serviceError}");
    }

    /// <summary>Where players come from, and what they are worth.</summary>
    public sealed class CadrelManager() : AnalyticsStarter("Cadrel")
    {
        public string AppToken = "";

        protected override void Start()
        {
            var isLive = Build == ReleaseCycleType.Live;
            Log.Info($"[CadrelManager]: in {(isLive ? "production" : "sandbox")} mode");
            Services.Attribution.Start(AppToken, isLive, HttpUtils.DeviceId);
        }
    }

    /// <summary>What players do. Builds that only testers have tell nothing.</summary>
    public sealed class OrvaneManager() : AnalyticsStarter("Orvane")
    {
        public string LiveApiKey = "", InternalApiKey = "";

        protected override void Start()
        {
            if (Build is ReleaseCycleType.Live or ReleaseCycleType.Internal)
                Services.Product.Start(Build == ReleaseCycleType.Live ? LiveApiKey : InternalApiKey, UserLoginData.Data.userId ?? "");
            else Services.Product = new SilentProductAnalytics();
        }
    }
}

/// <summary>How players fare. It starts while the splash is shown, and tells so.</summary>
public sealed class PellomarManager() : GameCore.AnalyticsStarter("Pellomar")
{
    public override void StartService()
    {
        base.StartService();
        AnalyticManager.ScreenEvent.HandleSplashScreenEnterEvent();
    }

    protected override void Start() => Services.Game.Start();
}

/// <summary>The social network.</summary>
public sealed class FacebookManager() : GameCore.AnalyticsStarter("Facebook")
{
    public override void StartService()
    {
        if (CommandLine.Current.IsEditor) base.StartService();
        else Start();
    }

    protected override void Start() => Initialize(isDone =>
    {
        CurrentServiceState = isDone ? ServiceState.Connected : ServiceState.Failed;
        if (isDone) OnServiceConnect();
        else OnServiceFail("It can't be initialized.");
    });

    public override void OnServiceFail(string serviceError) => Log.Info($"Facebook Initialization Failed: {serviceError}");

    /// <summary>Tells the network that the game is open, once it is ready to hear it.</summary>
    public static void Initialize(Action<bool> completed)
    {
        var social = AnalyticsServices.Current.Social;
        if (social.IsInitialized) Activate();
        else social.Initialize(Activate);

        void Activate()
        {
            if (social.IsInitialized) social.Activate();
            completed(social.IsInitialized);
        }
    }
}
