using System.Net;

namespace Engine.Network;

/// <summary>
/// Hears of all that happens to the network while it is enabled. Overrides of the hooks here must call them.
/// </summary>
public abstract class NetworkListener : Scenelet
{
    protected override void OnEnabled() => World.Slot<Network>().Listeners.Add(this);

    protected override void OnDisabled() => Unregister();

    /// <summary>Stops listening for good, before the object goes.</summary>
    public void Unregister() => World.Slot<Network>().Listeners.Remove(this);

    protected internal virtual void OnStartBegin() { }
    protected internal virtual void OnStartDone() { }
    protected internal virtual void OnStartFailed() { }

    /// <summary>The network is about to end. What is added runs when it has ended, and is told why.</summary>
    protected internal virtual void OnShutdownBegin(List<Action<string>> whenDone) { }

    /// <summary>The server's order to load a scene has been given, or has arrived.</summary>
    protected internal virtual void OnSceneLoadLocalBegin(string scene) { }
    protected internal virtual void OnSceneLoadLocalDone(string scene) { }
    protected internal virtual void OnSceneLoadLocalFailed(string scene) { }

    /// <summary>On the server: a client has loaded the scene.</summary>
    protected internal virtual void OnSceneLoadRemoteDone(Connection connection, string scene) { }

    /// <summary>On the server: somebody wants to come in.</summary>
    protected internal virtual void OnConnectRequest(ConnectRequest request) { }

    /// <summary>A client is in. Both ends are told.</summary>
    protected internal virtual void OnConnected(Connection connection) { }
    protected internal virtual void OnDisconnected(Connection connection) { }

    protected internal virtual void OnConnectAttempt(IPEndPoint endPoint) { }
    protected internal virtual void OnConnectRefused(IPEndPoint endPoint, ProtocolToken? token) { }
    protected internal virtual void OnConnectFailed(IPEndPoint endPoint) { }

    protected internal virtual void OnEntityAttached(NetworkEntity entity) { }
    protected internal virtual void OnEntityDetached(NetworkEntity entity) { }

    /// <summary>On a client: an entity is there, with its first values.</summary>
    protected internal virtual void OnEntityReceived(NetworkEntity entity) { }

    protected internal virtual void OnSessionListUpdated(IReadOnlyList<NetworkSession> sessions) { }
    protected internal virtual void OnSessionConnectFailed(NetworkSession session, string reason) { }
    protected internal virtual void OnSessionCreatedOrUpdated(NetworkSession session) { }
    protected internal virtual void OnSessionCreationFailed(NetworkSession session) { }
}
