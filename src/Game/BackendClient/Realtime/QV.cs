/*
 * Runs the player's realtime connection and tells subscribers how it stands. Connect creates a
 * SocketProvider; once that opens, OnChangeSocketProviderStatus creates a ChannelProvider, and
 * only a successful join sets Status to Connect. Pushes go out in that state alone. The shared
 * state sits in a slot of the current World, and Tell is where Status changes and the event is
 * raised. QvMono reports scenes as they load and disconnects when it is destroyed.
 */
namespace Quorvid;

public enum RemoteLogType { Error, Assert, Warning, Log, Exception, Custom }

public sealed class QVMessageDto
{
    public string type { get; set; } = "";
    public string content { get; set; } = "";
}

/// <summary>Where the realtime channel is. Empty: at the local backend.</summary>
public sealed class QuorvidConfig : ScriptableSingleton<QuorvidConfig>
{
    public string url = "";

    /// <summary>
    /// A url that is set wins over the local backend's channel. With neither, the result is empty,
    /// and Connect gives up.
    /// </summary>
    public string Url => url.Length > 0 ? url : LocalBackend.Current.Address?.Channel ?? "";
}

/// <summary>
/// The line on which the backend calls the player: battle requests and their answers. Once it is lost it stays closed
/// until somebody connects it again.
/// </summary>
public static class QV
{
    public delegate void OnMessageDelegate(QVMessageDto message);
    public delegate void OnConnectionStatusChangeHandle(ConnectionStatus status);

    const string TokenKey = "im_quorvid_token_key";

    sealed class State : IDisposable
    {
        public SocketProvider? _socketProvider;
        public ChannelProvider? _channelProvider;
        /// <summary>
        /// The first two start as WaitConnection, the enum's zero value, so IsLost is false before
        /// the first attempt. It is false after Disconnect too, because there is no provider then.
        /// </summary>
        public ConnectionStatus socketStatus, channelStatus, _status = ConnectionStatus.Disconnect;
        public OnMessageDelegate? OnMessage;
        public OnConnectionStatusChangeHandle? OnConnectionStatusChange;

        public void Dispose() => _socketProvider?.Dispose();
    }

    static State Now => World.Current.Slot<State>();

    public static event OnMessageDelegate OnMessage
    {
        add => Now.OnMessage += value;
        remove => Now.OnMessage -= value;
    }

    public static event OnConnectionStatusChangeHandle OnConnectionStatusChange
    {
        add => Now.OnConnectionStatusChange += value;
        remove => Now.OnConnectionStatusChange -= value;
    }

    public static ConnectionStatus Status => Now._status;

    /// <summary>Neither side has wanted the end of the connection.</summary>
    public static bool IsLost =>
        Now is { socketStatus: ConnectionStatus.Disconnect, _socketProvider.Socket.IsDismissed: false };

    public static void SetAuthToken(string? token) => ProtectedStorage.Current[TokenKey] = token;

    static string Token => ProtectedStorage.Current[TokenKey] ?? "";

    public static void Connect()
    {
        _ = QvMono.Instance;
        // Does nothing once the channel is joined. While an attempt is still under way Status is
        // not Connect, so another call drops that attempt and starts over.
        if (QuorvidConfig.Instance is not { } config || Status == ConnectionStatus.Connect) return;
        if (config.Url.Length == 0)
        {
            Engine.Log.Error("RemoteLog: url not found!");
            Engine.Log.Error("RemoteLog: key not found!");
            return;
        }
        // Subscribers hear Disconnect here if there was an earlier provider. Status then stays at
        // Disconnect until the new socket reports.
        Disconnect();
        Now.socketStatus = ConnectionStatus.WaitConnection;
        Now._socketProvider = new(config.Url, Token, OnChangeSocketProviderStatus);
        Now._socketProvider.Connect();
    }

    /// <summary>Ends the connection. What it still reports later no longer counts.</summary>
    public static void Disconnect()
    {
        var now = Now;
        // With nothing to end, no event is raised, so repeated calls are harmless to subscribers.
        if (now._socketProvider is not { } socket) return;
        socket.Dispose();
        (now._socketProvider, now._channelProvider) = (null, null);
        (now.socketStatus, now.channelStatus) = (ConnectionStatus.Disconnect, ConnectionStatus.WaitConnection);
        Tell(ConnectionStatus.Disconnect);
    }

    static void OnChangeSocketProviderStatus(SocketProvider socket, ConnectionStatus status)
    {
        var now = Now;
        // A socket that was replaced or ended may still report. Without this check its late close
        // would mark the new connection as lost.
        if (now._socketProvider != socket) return;
        if (status == ConnectionStatus.Disconnect) LocalBackend.Current.FindEarly(); // it may have died, and is needed soon
        (now.socketStatus, now.channelStatus) = (status, ConnectionStatus.WaitConnection);
        if (status == ConnectionStatus.Connect)
        {
            now._channelProvider = new(socket.Socket, Token, joined =>
            {
                // The join may be answered after the socket has been replaced, so the same check
                // is needed again.
                if (now._socketProvider != socket) return;
                now.channelStatus = joined;
                Tell(joined);
            }, message => now.OnMessage?.Invoke(message));
            now._channelProvider.Connect();
        }
        // An open socket can't carry pushes until the topic is joined. Subscribers hear
        // WaitConnection when it opens, Connect when the join is answered with "ok", and
        // Disconnect when it closes.
        Tell(status == ConnectionStatus.Connect ? ConnectionStatus.WaitConnection : status);
    }

    static void Tell(ConnectionStatus status)
    {
        // Stored before the event is raised, so that a handler which reads Status or pushes at
        // once sees the new value.
        Now._status = status;
        Now.OnConnectionStatusChange?.Invoke(status);
    }

    public static void SendMessage(object data) => Push("message:custom", data);

    /// <summary>Friends see by it who is free to play.</summary>
    public static void SendSceneEvent(string sceneName) => Push("message:scene", new { scene = sceneName });

    public static void Log(string logString, string stackTrace, RemoteLogType type)
    {
        if (Status == ConnectionStatus.Connect) Push("log:new", new { log = logString, stack = stackTrace, type });
        else Engine.Log.Error("RemoteLog: you are not connected.");
    }

    static void Push(string name, object payload)
    {
        // Drops the payload silently when the channel is not joined; nothing is queued for later.
        if (Status == ConnectionStatus.Connect) Now._channelProvider?.Push(name, payload);
    }
}

/// <summary>Tells the backend which scene the player is in.</summary>
public sealed class QvMono : VelnorHttpService.PersistentAutoSingleton<QvMono>
{
    protected override void OnStart() => World.Scenes.Loaded += OnSceneLoaded;

    protected override void OnDestroyed()
    {
        World.Scenes.Loaded -= OnSceneLoaded;
        QV.Disconnect();
    }

    void OnSceneLoaded(Scene scene)
    {
        // A scene that loads without being the active one is not reported.
        if (scene == World.Scenes.Active) QV.SendSceneEvent(scene.Name);
    }
}
