using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Engine.Network;

/// <summary>
/// What a message on the reliable channel is. The first ones are the server's, the last ones a client's.
/// </summary>
enum Message : uint { Challenge, Accept, Scene, Create, Destroy, Event, Connect, SceneLoaded }

/// <summary>
/// One end of the network, driven by the world's own steps: no thread of its own. Messages on the reliable channel keep
/// their order; the news of states and their receipts travel in packets that may get lost.
/// </summary>
abstract class Session : ILiteNetEventListener
{
    const int MessageWidth = 3;

    /// <summary>The most bytes that surely fit into one packet.</summary>
    protected const int MaxPacket = 1000;

    /// <summary>What is not taken in a step waits in the socket, and thereby delays and pushes out what honest players say.</summary>
    const int MostPacketsPerStep = 4096;

    sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] args) { }
    }

    /// <summary>The transport would print a line for every packet that is none.</summary>
    static Session() => NetDebug.Logger = new Silence();

    readonly LiteNetManager transport;
    readonly Packet incoming;

    protected Session(Network network, ushort maxFragments)
    {
        Network = network;
        outgoing = new Packet(network.Settings.Schema);
        incoming = new Packet(network.Settings.Schema);
        transport = new LiteNetManager(this, null)
        {
            AutoRecycle = true,
            EnableStatistics = true,
            IPv6Enabled = false,
            DisconnectTimeout = (int)(network.Settings.DisconnectTimeout * 1000),
            MaxConnectAttempts = network.Settings.ConnectAttempts,
            ReconnectDelay = (int)(network.Settings.ConnectTimeout * 1000),
            PingInterval = 200, // a lost one counts as long as this, and what is lost is sent again by this measure
            MaxFragmentsCount = maxFragments,
            MaxPacketPerManualReceive = MostPacketsPerStep,
        };
    }

    protected readonly Packet outgoing;
    protected Network Network { get; }
    protected LiteNetManager Transport => transport;

    public int Port => transport.LocalPort;
    public NetStatistics Traffic => transport.Statistics;

    public bool Open(int port) =>
        transport.StartInManualMode(Network.Settings.IsLocal ? IPAddress.Loopback : IPAddress.Any, IPAddress.IPv6Any, port);

    public void Receive() => transport.PollEvents();

    /// <summary>Sends what this tick has brought. States go out on some ticks only.</summary>
    public void Send(bool withStates)
    {
        Flush(withStates);
        transport.ManualUpdate(Clock.FixedStep * 1000);
    }

    protected abstract void Flush(bool withStates);

    public virtual void Close() => transport.Stop(true);

    protected Packet Begin(Message message)
    {
        outgoing.Clear().Bits((uint)message, MessageWidth);
        return outgoing;
    }

    /// <summary>
    /// Sends a message of any length: the transport's limit is meant for what it takes, not for what it sends.
    /// </summary>
    protected void SendReliable(LiteNetPeer peer, Packet packet)
    {
        var limit = transport.MaxFragmentsCount;
        transport.MaxFragmentsCount = ushort.MaxValue;
        peer.Send(packet.Written, DeliveryMethod.ReliableOrdered);
        transport.MaxFragmentsCount = limit;
    }

    protected void SendUnreliable(LiteNetPeer peer, Packet packet)
    {
        if (packet.Bytes <= MaxPacket) peer.Send(packet.Written, DeliveryMethod.Unreliable);
        else Network.Log.Error($"{packet.Bytes} bytes are too much for an unreliable packet.");
    }

    protected abstract void OnMessage(Connection connection, Message message, Packet packet);
    protected abstract void OnDatagram(Connection connection, Packet packet);
    protected virtual void OnConnected(LiteNetPeer peer) { }
    protected abstract void OnDisconnected(Connection connection, Packet? farewell);
    protected virtual void OnRequest(LiteConnectionRequest request) => request.Reject();

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        if (peer.Tag is not Connection connection) return;
        Read(connection, incoming.Load(reader.GetRemainingBytesSpan()), method != DeliveryMethod.Unreliable);
    }

    /// <summary>Whatever is wrong with a packet ends with it.</summary>
    protected void Read(Connection connection, Packet packet, bool isReliable)
    {
        try
        {
            if (isReliable) OnMessage(connection, (Message)packet.Bits(0u, MessageWidth), packet);
            else OnDatagram(connection, packet);
        }
        catch (Exception error)
        {
            Network.Log.Error($"A packet from {connection} failed: {error.Message}");
        }
    }

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer) => OnConnected(peer);

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not Connection connection) return;
        var hasWords = info.AdditionalData is { AvailableBytes: > 0 };
        OnDisconnected(connection, hasWords ? incoming.Load(info.AdditionalData.GetRemainingBytesSpan()) : null);
    }

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request) => OnRequest(request);

    void ILiteNetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) =>
        Network.Log.Error($"Socket: {error}");

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint endPoint, NetPacketReader reader, UnconnectedMessageType type)
    { }

    void ILiteNetEventListener.OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }
}
