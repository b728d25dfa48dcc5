using VelnorHttpService.Velnor.AuthService;

public enum ConnectionType { Wifi, Carrier, None }

/// <summary>Watches what the device is connected to, and greets the backend when it is reached again.</summary>
public sealed class NetworkCheck : PersistentAutoSingleton<NetworkCheck>
{
    public ConnectionType currentType;

    /// <summary>How often that has happened since the start.</summary>
    public readonly Signal<int> OnReconnected = new(), OnLostConnection = new();

    int _reconnectCount, _lostConnection;

    static ConnectionType Now => Device.Current.Reachability switch
    {
        Reachability.LocalNetwork => ConnectionType.Wifi,
        Reachability.Carrier => ConnectionType.Carrier,
        _ => ConnectionType.None,
    };

    protected override void OnStart() => currentType = Now;
    protected override void OnUpdate() => CheckIfConnectionChanged();

    public void CheckIfConnectionChanged()
    {
        var (old, now) = (currentType, Now);
        if (now == old) return;
        currentType = now;
        if (now == ConnectionType.None)
        {
            OnLostConnection.Raise(++_lostConnection);
            World.Logger.Info($"Lost Connection : {now}");
        }
        else if (old == ConnectionType.None)
        {
            OnReconnected.Raise(++_reconnectCount);
            World.Logger.Info($"Reconnected with : {now}");
            AuthService.Instance.GetSessionInformation();
        }
        World.Logger.Info($"connection type changed from {old} to {now}");
    }
}
