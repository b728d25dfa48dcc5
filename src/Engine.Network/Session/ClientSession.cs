using System.Net;

namespace Engine.Network;

/// <summary>The client's end: asks to be let in, then follows the server through scenes, entities and events.</summary>
sealed class ClientSession(Network network) : Session(network, maxFragments: 256)
{
    const int MaxHeld = 10_000, PartOfLetter = 900;

    readonly Queue<byte[]> held = []; // what came after the order to load a scene that is not there yet
    readonly Packet late = new(network.Settings.Schema);
    readonly StateType?[] types = new StateType?[NetworkId.Limit]; // also of ended entities: late news must be skipped
    readonly Slot[] skipped = new Slot[16];
    Connection? server;
    ProtocolToken? request;
    byte[] serverKey = [];
    SceneLoad? loading;
    ushort newest, creations;
    uint arrived;
    int newestTicks;
    bool hasNews;

    /// <summary>The connection, once the server has accepted it.</summary>
    public Connection? Server => server is { Id: > 0 } ? server : null;

    public ServerClock Clock { get; } = new();

    public void Connect(IPEndPoint endPoint, byte[] key, ProtocolToken? token)
    {
        if (server is { } last)
        {
            Leave(last);
            last.Peer.Disconnect();
        }
        (request, serverKey) = (token, key);
        (newest, creations, arrived, newestTicks, hasNews) = (0, 0, 0, 0, false);
        server = new Connection(Transport.Connect(endPoint, Network.Settings.Schema.Fingerprint));
    }

    protected override void OnDisconnected(Connection connection, Packet? farewell)
    {
        if (connection != server) return; // a later connect replaced it
        Leave(connection);
        if (connection.Id > 0) return;
        if (farewell is not null)
        {
            var token = farewell.Token<ProtocolToken>(null);
            Network.Listeners.Tell(l => l.OnConnectRefused(connection.EndPoint, token));
        }
        else Network.Listeners.Tell(l => l.OnConnectFailed(connection.EndPoint));
    }

    /// <summary>What the server had made goes with it.</summary>
    void Leave(Connection connection)
    {
        server = null;
        loading = null;
        held.Clear();
        if (connection.Id == 0) return;
        Network.Entities.Clear();
        Network.Listeners.Tell(l => l.OnDisconnected(connection));
    }

    // ---- In the server's order ----

    protected override void OnMessage(Connection connection, Message message, Packet packet)
    {
        if (loading is not null)
        {
            if (held.Count < MaxHeld) held.Enqueue(packet.Loaded.ToArray());
            else connection.Disconnect();
            return;
        }
        switch (message)
        {
            case Message.Challenge: Introduce(packet); break;
            case Message.Accept: Enter(connection, packet); break;
            case Message.Scene: loading = Network.FollowTo(packet.Bits(0, 8)); break;
            case Message.Create: Create(packet); break;
            case Message.Destroy: End(packet); break;
            case Message.Event: Network.Events.ReceiveFromServer(connection, packet); break;
        }
    }

    void Introduce(Packet packet)
    {
        var challenge = new byte[ServerKey.ChallengeSize];
        packet.Raw(challenge);
        outgoing.Clear().Token(request);
        var letter = ServerKey.Seal(outgoing.Written, challenge, serverKey);
        for (var sent = 0; sent < letter.Length; sent += PartOfLetter)
        {
            var part = letter.AsSpan(sent, Math.Min(PartOfLetter, letter.Length - sent));
            Begin(Message.Connect).Flag(sent + part.Length == letter.Length);
            outgoing.Block(part.ToArray());
            SendReliable(server!.Peer, outgoing);
        }
    }

    void Enter(Connection connection, Packet packet)
    {
        connection.Id = packet.Bits(0, 8);
        Clock.Hear(packet.Bits(0, Replicator.TimeWidth), Network.RealTime);
        connection.AcceptToken = packet.Token<ProtocolToken>(null);
        connection.ConnectToken = request;
        Network.Listeners.Tell(l => l.OnConnected(connection));
    }

    void Create(Packet packet)
    {
        creations++;
        hasNews = true;
        var (id, template) = (packet.Bits(0, NetworkId.Width), packet.Bits(0, 16));
        var type = Network.Settings.Schema.Find<StateType>(packet.Bits(0, RecordType.IdWidth));
        var (position, rotation) = (packet.Vector(default), packet.Rotation(default));
        types[id] = type;
        if (type is null || packet.IsBroken) throw new NetworkException("A creation could not be read.");
        var entity = Network.Entities.Build(template, position, rotation);
        Network.Entities.Attach(entity, new(id), template, isOwner: false);
        entity.State.RaiseChanges(type.Read(packet, entity.State.Slots));
        Network.Listeners.Tell(l => l.OnEntityReceived(entity));
    }

    void End(Packet packet)
    {
        if (Network.Entities.Find(new(packet.Bits(0, NetworkId.Width))) is not { } entity) return;
        entity.State.RaiseChanges(entity.State.Type.Read(packet, entity.State.Slots));
        Network.Entities.Destroy(entity);
    }

    // ---- In any order ----

    protected override void OnDatagram(Connection connection, Packet packet)
    {
        if (Server is null || loading is not null) return;
        if (packet.Flag(false))
        {
            Network.Events.ReceiveFromServer(connection, packet);
            return;
        }
        var number = (ushort)packet.Bits(0, 16);
        var ahead = (short)(number - newest);
        if (ahead <= 0) return; // newer values are here already
        var ticks = packet.Bits(0, Replicator.TimeWidth);
        Clock.Hear(ticks, Network.RealTime);
        while (packet.Remaining >= NetworkId.Width && packet.Bits(0, NetworkId.Width) is > 0 and var id)
            if (!Update(id, ticks, packet)) return; // not confirmed, so it comes again
        arrived = ahead > 32 ? 0 : (uint)((ulong)arrived << ahead | 1ul << (ahead - 1));
        (newest, newestTicks, hasNews) = (number, ticks, true);
    }

    bool Update(int id, int ticks, Packet packet)
    {
        if (types[id] is not { } type) return false;
        if (Network.Entities.Find(new(id)) is not { } entity)
        {
            type.Read(packet, skipped.AsSpan(0, type.Properties.Length));
            return !packet.IsBroken;
        }
        var state = entity.State;
        var changed = type.Read(packet, state.Slots);
        if (state.Motion is { } transform && (changed & 1 << transform.Index) != 0)
            transform.Receive(state.Slots[transform.Index].Bits, ticks, newestTicks);
        state.RaiseChanges(changed);
        return !packet.IsBroken;
    }

    // ---- What the server hears ----

    protected override void Flush(bool withStates)
    {
        if (loading is { IsDone: true }) Arrive();
        if (server is { IsLeaving: true }) server.Peer.Disconnect();
        if (!withStates || !hasNews || Server is null) return;
        hasNews = false;
        outgoing.Clear().Flag(false);
        outgoing.Bits(newest, 16);
        outgoing.Bits(arrived, 32);
        outgoing.Bits(creations, 16);
        SendUnreliable(server!.Peer, outgoing);
    }

    /// <summary>The scene is there: goes on with what has come meanwhile.</summary>
    void Arrive()
    {
        loading = null;
        Begin(Message.SceneLoaded).Bits(Network.SceneNumber, 8);
        SendReliable(server!.Peer, outgoing);
        while (loading is null && held.TryDequeue(out var message)) Read(server!, late.Load(message), isReliable: true);
    }

    public void Send(NetworkEvent evnt, bool forServer, bool forOthers)
    {
        if (Server is null) return;
        if (evnt.Reliability == Reliability.Unreliable) outgoing.Clear().Flag(true);
        else Begin(Message.Event);
        outgoing.Flag(forServer);
        outgoing.Flag(forOthers);
        Events.Write(outgoing, evnt);
        if (evnt.Reliability == Reliability.Unreliable) SendUnreliable(server!.Peer, outgoing);
        else if (outgoing.Bytes <= MaxPacket) SendReliable(server!.Peer, outgoing);
        else Network.Log.Error($"{evnt.Type.Name} has {outgoing.Bytes} bytes, more than a server takes.");
    }
}
