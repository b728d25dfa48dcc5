using System.Net;
using LiteNetLib;

namespace Engine.Network;

/// <summary>The line to another peer: on the server to a client, on a client to the server.</summary>
public sealed class Connection
{
    internal Connection(LiteNetPeer peer)
    {
        Peer = peer;
        peer.Tag = this;
        peer.ResendRttMultiplier = 1.5f;
    }

    internal LiteNetPeer Peer { get; }

    /// <summary>On the server: what the client knows.</summary>
    internal Replicator? Replicator { get; set; }

    /// <summary>
    /// The client's number, the same on both ends: the lowest free one from 2 upward, so that a player who returns gets
    /// the old one back. 0 until the server has accepted the client.
    /// </summary>
    public int Id { get; internal set; }

    public IPEndPoint EndPoint => Peer;

    /// <summary>What the client sent with its request.</summary>
    public ProtocolToken? ConnectToken { get; internal set; }

    /// <summary>What the server answered.</summary>
    public ProtocolToken? AcceptToken { get; internal set; }

    /// <summary>Seconds that a message and its answer need.</summary>
    public float Ping => Peer.RoundTripTime / 1000f;

    /// <summary>Ends the connection with this tick, when all that was said is out.</summary>
    public void Disconnect() => IsLeaving = true;

    internal bool IsLeaving { get; private set; }

    /// <summary>It has the scene and the entities, and now hears of every change.</summary>
    internal bool IsCaughtUp { get; set; }

    double spoken;

    /// <summary>Whether the client has said less than so many things in the last second.</summary>
    internal bool MaySpeak(double now, int perSecond)
    {
        if (spoken > now + 1) return false;
        spoken = Math.Max(spoken, now) + 1.0 / perSecond;
        return true;
    }

    public override string ToString() => $"connection {Id}";
}

/// <summary>
/// A client that has asked to be let in. Answer it in the callback or later; without an answer it is dropped.
/// </summary>
public sealed class ConnectRequest
{
    readonly ServerSession server;

    internal ConnectRequest(ServerSession server, Connection connection) =>
        (this.server, Connection) = (server, connection);

    internal Connection Connection { get; }

    public ProtocolToken? Token => Connection.ConnectToken;
    public bool IsAnswered { get; private set; }

    public void Accept(ProtocolToken? token = null) => Answer(() => server.Accept(Connection, token));

    public void Refuse(ProtocolToken? token = null) => Answer(() => server.Refuse(Connection, token));

    void Answer(Action answer)
    {
        if (IsAnswered) return;
        IsAnswered = true;
        answer();
    }
}
