using ThirdPartyServiceSystem;

namespace VelnorHttpService;

/// <summary>Sees to it that there is a backend before anything is asked of it.</summary>
public sealed class BackendStarter : AThirdPartyServiceController
{
    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override async void StartService()
    {
        try
        {
            await LocalBackend.Current.Find();
            OnServiceConnect();
            CurrentServiceState = ServiceState.Connected;
        }
        catch (IOException error)
        {
            if (error is OtherBuildException) ServiceError.Instance.Explain("sign_warning", "Splash.OtherVersion", new("Splash.OtherVersionWhy"));
            OnServiceFail(error.Message);
            CurrentServiceState = ServiceState.Failed;
        }
    }

    public override void OnServiceFail(string serviceError) => Log.Info($"Backend: {serviceError}");
    public override void OnServiceConnect() => Log.Info("Backend Connected");
}
