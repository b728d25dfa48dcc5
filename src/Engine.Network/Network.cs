namespace Engine.Network;

/// <summary>This process's part in the network session: its role, its connections and who listens.</summary>
public sealed class Network
{
    public static Network Current => World.Current.Slot<Network>();

    public bool IsRunning { get; private set; }
    public bool IsServer { get; private set; }
    public bool IsClient { get; private set; }
    public bool IsSinglePlayer { get; private set; }

    /// <summary>The id by which the server knows this client; 0 without a connection.</summary>
    public int ConnectionId { get; private set; }
}
