using ThirdPartyServiceSystem;

/// <summary>
/// Something that must be up before the player sees the menu. It is started once its turn has come, and then sets its
/// own state, at once or later.
/// </summary>
public abstract class AThirdPartyServiceController : Asset
{
    public ServiceState CurrentServiceState { get; set; }

    /// <summary>What a failure means for the start of the game.</summary>
    public abstract ServiceFailProtocol GetServiceFailProtocol();
    public abstract void StartService();
    public abstract void OnServiceFail(string serviceError);
    public abstract void OnServiceConnect();
}
