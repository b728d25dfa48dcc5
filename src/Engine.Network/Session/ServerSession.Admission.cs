/*
 * Takes a client from its knock to membership, or sends it away. OnRequest weighs the knock,
 * OnConnected lists the peer as a stranger with a fresh challenge, Meet gathers the sealed letter
 * and passes the opened request to the listeners, and Accept moves the connection from strangers
 * to connections, while Refuse ends it. Until Accept gives it a number, a connection counts as Id
 * 0, by which the other handlers know a stranger. SendTheSilentAway has to run regularly for
 * Patience to have any effect.
 */
using System.Security.Cryptography;
using LiteNetLib;

namespace Engine.Network;

/// <summary>
/// How a client is let in: it connects, is given a challenge, answers with a sealed letter that says who it is, and
/// then the game decides. Until then it is a stranger, and strangers cost little.
/// </summary>
sealed partial class ServerSession
{
    const int FirstId = 2;
    const int MaxPeers = 64, MaxStrangers = 8;
    /// <summary>
    /// Tested after a piece is added, so a letter can grow past this by part of its last piece.
    /// </summary>
    const int MaxLetter = 16_000;
    const double Patience = 10;

    sealed class Stranger(Connection connection, double since)
    {
        public Connection Connection => connection;
        public double Since => since;
        public byte[] Challenge { get; } = RandomNumberGenerator.GetBytes(ServerKey.ChallengeSize);
        public List<byte> Letter { get; } = [];
        public bool HasAsked { get; set; }
    }

    readonly List<Stranger> strangers = [];

    protected override void OnRequest(LiteConnectionRequest request)
    {
        var isSameSchema = request.Data.TryGetString(out var key) && key == Network.Settings.Schema.Fingerprint;
        if (Transport.GetPeersCount(ConnectionState.Any) >= MaxPeers) request.RejectForce();
        else if (!isSameSchema) request.Reject();
        else
        {
            // The address with the most strangers loses its longest waiting one: with five from
            // one address and three from another, the first of the five goes.
            if (strangers.Count == MaxStrangers) Forget(FirstOfTheLoudest());
            request.Accept();
        }
    }

    /// <summary>Whoever knocks most makes room: somebody else at another address may mean it.</summary>
    Stranger FirstOfTheLoudest() =>
        strangers.GroupBy(static one => one.Connection.EndPoint.Address).MaxBy(static own => own.Count())!.First();

    /// <summary>
    /// Cuts the peer off without a notice, whereas Turn lets the transport tell it.
    /// </summary>
    void Forget(Stranger stranger)
    {
        strangers.Remove(stranger);
        Transport.DisconnectPeerForce(stranger.Connection.Peer);
    }

    void Turn(Stranger away)
    {
        strangers.Remove(away);
        away.Connection.Peer.Disconnect();
    }

    void SendTheSilentAway()
    {
        // Runs backwards because Turn removes from the list. Time counts from connecting, not from
        // the last piece, and runs on while the game decides.
        for (var i = strangers.Count - 1; i >= 0; i--)
            if (Network.RealTime - strangers[i].Since > Patience) Turn(strangers[i]);
    }

    /// <summary>Asks who the client is. The answer must seal what only this server could have asked.</summary>
    protected override void OnConnected(LiteNetPeer peer)
    {
        var stranger = new Stranger(new Connection(peer), Network.RealTime);
        strangers.Add(stranger);
        Begin(Message.Challenge).Raw(stranger.Challenge);
        SendReliable(peer, outgoing);
    }

    void Meet(Connection connection, Packet packet)
    {
        var stranger = strangers.Find(s => s.Connection == connection);
        if (stranger is null || stranger.HasAsked) return;
        stranger.HasAsked = packet.Flag(false);
        stranger.Letter.AddRange(packet.Block([]));
        // Waits for more until the flag marks the last piece or MaxLetter is reached; decryption
        // needs the whole letter.
        if (!stranger.HasAsked && stranger.Letter.Count < MaxLetter) return;
        if (!Network.Key.TryOpen(stranger.Letter.ToArray(), stranger.Challenge, out var letter))
        {
            Turn(stranger);
            return;
        }
        // Reuses the packet for the opened text; its own piece is already copied into Letter.
        packet.Load(letter);
        connection.ConnectToken = packet.Token<ProtocolToken>(null);
        var request = new ConnectRequest(this, connection);
        Network.Listeners.Tell(l => l.OnConnectRequest(request));
    }

    public void Accept(Connection connection, ProtocolToken? token)
    {
        if (strangers.Find(s => s.Connection == connection) is not { } stranger) return; // has given up meanwhile
        if (connections.Count >= Network.Settings.ConnectionLimit)
        {
            Turn(stranger);
            return;
        }
        strangers.Remove(stranger);
        // Finds the lowest free number: with 2, 3 and 5 taken, the newcomer gets 4. It travels in
        // 8 bits, so it must stay below 256.
        connection.Id = FirstId;
        while (connections.Exists(c => c.Id == connection.Id)) connection.Id++;
        connection.AcceptToken = token;
        // Has to be set before the connection joins the list, since Changed and Flush use the
        // replicator of each one there.
        connection.Replicator = new(Network);
        connections.Add(connection);
        // Goes out directly and not as news, so the client learns its number before any event that
        // the listeners queue below.
        Begin(Message.Accept).Bits(connection.Id, 8);
        outgoing.Bits(Network.Ticks, Replicator.TimeWidth);
        outgoing.Token(token);
        SendReliable(connection.Peer, outgoing);
        Network.Listeners.Tell(l => l.OnConnected(connection));
        news.Add(new(Message.Accept, Only: connection)); // what it missed follows what the listeners had to say
    }

    public void Refuse(Connection connection, ProtocolToken? token)
    {
        strangers.RemoveAll(s => s.Connection == connection);
        outgoing.Clear().Token(token);
        // A token that makes the packet larger than MaxPacket is left out, and the client is
        // disconnected without words.
        connection.Peer.Disconnect(outgoing.Bytes <= MaxPacket ? outgoing.Written : default);
    }

    protected override void OnDisconnected(Connection connection, Packet? farewell)
    {
        strangers.RemoveAll(s => s.Connection == connection);
        // False for a stranger, so listeners hear only of the loss of accepted clients.
        if (!connections.Remove(connection)) return;
        Network.Listeners.Tell(l => l.OnDisconnected(connection));
    }
}
