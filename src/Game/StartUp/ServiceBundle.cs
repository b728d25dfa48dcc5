namespace ThirdPartyServiceSystem.ThirdPartyServiceManager;

/// <summary>Services that start one after the other. One that fails does not keep the next from its turn.</summary>
public sealed class ServiceBundle(params List<AThirdPartyServiceController> services)
{
    public List<AThirdPartyServiceController> Services => services;

    /// <summary>The service that was started last; -1 before the first.</summary>
    public int CurrentServiceIndex { get; private set; } = -1;

    public AThirdPartyServiceController CurrenctService => services[CurrentServiceIndex];
    public bool CurrentServicesCompleted => CurrenctService.CurrentServiceState != ServiceState.Waiting;
    public bool AllServicesCompleted => services[^1].CurrentServiceState != ServiceState.Waiting;

    public void StartNextService()
    {
        CurrentServiceIndex++;
        CurrenctService.CurrentServiceState = ServiceState.Waiting;
        CurrenctService.StartService();
    }

    /// <summary>Forgets how the last attempt went, or its results would decide the next one.</summary>
    public void Reset()
    {
        CurrentServiceIndex = -1;
        foreach (var service in services) service.CurrentServiceState = ServiceState.Waiting;
    }
}
