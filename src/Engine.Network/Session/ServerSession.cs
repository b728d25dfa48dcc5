/*
 * Sorts what clients send and passes on what the world has to tell them. During a tick,
 * announcements, scene changes and events gather in news, while changed properties are marked in
 * each connection's replicator. Flush then tells the news in order, lets leaving clients go and,
 * on ticks with states, has each replicator write one packet. All of it is written into the one
 * shared outgoing packet, so whatever Write puts there must be sent before the next message
 * begins.
 */
namespace Engine.Network;

/// <summary>
/// The server's end: lets clients in, tells them of everything in its order, and believes nothing they say. It takes
/// only messages that fit into one packet, so nobody fills its memory with beginnings.
/// </summary>
sealed partial class ServerSession(Network network) : Session(network, maxFragments: 1)
{
    /// <summary>Something to tell on the reliable channel, kept until the end of the tick.</summary>
    readonly record struct News(Message What, NetworkEntity? Entity = null, NetworkEvent? Event = null,
        Connection? Only = null, Connection? Except = null, int Scene = -1);

    readonly List<Connection> connections = [];
    readonly List<News> news = [];

    public IReadOnlyList<Connection> Connections => connections;

    // ---- What clients say ----

    protected override void OnMessage(Connection connection, Message message, Packet packet)
    {
        // The one message taken from a connection without a number; the next line drops the rest.
        if (message == Message.Connect) Meet(connection, packet);
        else if (connection.Id == 0) return;
        else if (message == Message.Event) Network.Events.ReceiveFromClient(connection, packet);
        else if (message == Message.SceneLoaded) Notice(connection, packet.Bits(0, 8));
    }

    void Notice(Connection connection, int scene)
    {
        var scenes = Network.Settings.Schema.Scenes;
        // The number comes from the client, so one beyond the schema's scenes is dropped before it
        // can index the array.
        if (scene < scenes.Length) Network.Listeners.Tell(l => l.OnSceneLoadRemoteDone(connection, scenes[scene]));
    }

    protected override void OnDatagram(Connection connection, Packet packet)
    {
        if (connection.Id == 0) return;
        // The first bit tells an event from a receipt, as it does in the packets going the other
        // way. A connection with a number has its replicator, because Accept sets both.
        if (packet.Flag(false)) Network.Events.ReceiveFromClient(connection, packet);
        else connection.Replicator!.Confirm(packet);
    }

    // ---- What clients hear ----

    public void Announce(NetworkEntity entity) => news.Add(new(Message.Create, entity));
    public void Withdraw(NetworkEntity entity) => news.Add(new(Message.Destroy, entity));
    public void LoadScene(int number) => news.Add(new(Message.Scene, Scene: number));

    public void Send(NetworkEvent evnt, Connection? only, Connection? except)
    {
        // Keeps the event until Tell has written it at the end of the tick; the one Release there
        // matches this Hold, however many clients receive it.
        evnt.Hold();
        news.Add(new(Message.Event, Event: evnt, Only: only, Except: except));
    }

    public void Changed(NetworkEntity entity, ushort properties)
    {
        // May be called for an entity not yet announced: a replicator ignores it until its
        // creation was sent, and that carries all values.
        for (var i = 0; i < connections.Count; i++) connections[i].Replicator!.Changed(entity, properties);
    }

    protected override void Flush(bool withStates)
    {
        SendTheSilentAway();
        for (var i = 0; i < news.Count; i++) Tell(news[i]);
        news.Clear();
        // Comes after the news, so a leaving client is still sent what was queued for it.
        for (var i = connections.Count - 1; i >= 0; i--)
            if (connections[i].IsLeaving) connections[i].Peer.Disconnect();
        // Without states, the changes stay marked in the replicators and go out on a later tick.
        if (!withStates) return;
        Network.Entities.Sample();
        for (var i = 0; i < connections.Count; i++)
            if (connections[i].Replicator!.Write(outgoing, Network.Settings.PacketBudget))
                SendUnreliable(connections[i].Peer, outgoing);
    }

    void Tell(News item)
    {
        if (item.What == Message.Accept)
        {
            CatchUp(item.Only!);
            return;
        }
        // Written once and then sent to each receiver, which works because Send leaves the
        // outgoing packet as it is.
        Write(item);
        for (var i = 0; i < connections.Count; i++)
        {
            var connection = connections[i];
            if (connection == item.Except || (item.Only is not null && connection != item.Only)) continue;
            // Events reach a newcomer even before it is caught up; scenes and entities do not, as
            // CatchUp will give it those.
            if (item.What != Message.Event && !connection.IsCaughtUp) continue;
            Send(connection, item);
        }
        item.Event?.Release();
        // Set only once the creation was told, so that a newcomer gets each entity once. If Create
        // is queued before its Accept, the loop skips it and CatchUp sends the entity; if after,
        // CatchUp passes over the entity and the loop sends it.
        if (item.What == Message.Create) item.Entity!.IsAnnounced = true;
    }

    void Send(Connection connection, News item)
    {
        if (item.Event is { Reliability: Reliability.Unreliable }) SendUnreliable(connection.Peer, outgoing);
        else SendReliable(connection.Peer, outgoing);
        // The replicator numbers creations in the order they are sent to this client, and holds
        // back an entity's changes until the client reports having seen that many.
        if (item.What == Message.Create) connection.Replicator!.Add(item.Entity!);
        if (item.What == Message.Destroy) connection.Replicator!.Remove(item.Entity!);
    }

    /// <summary>Gives a newcomer the present scene and all entities that the others know.</summary>
    void CatchUp(Connection connection)
    {
        // From here on the loop in Tell includes this connection. The scene goes first, then the
        // entities; a negative number means there is no scene to send.
        connection.IsCaughtUp = true;
        if (Network.SceneNumber >= 0) Forward(new(Message.Scene, Scene: Network.SceneNumber));
        foreach (var entity in Network.Entities.All)
            if (entity is { IsAnnounced: true }) Forward(new(Message.Create, entity));

        void Forward(News item)
        {
            Write(item);
            Send(connection, item);
        }
    }

    void Write(News item)
    {
        if (item.Event is { } evnt)
        {
            // An unreliable event carries a flag instead of a message kind, since the receiver
            // tells the two forms apart by the delivery method.
            if (evnt.Reliability == Reliability.Unreliable) outgoing.Clear().Flag(true);
            else Begin(Message.Event);
            Events.Write(outgoing, evnt);
            return;
        }
        Begin(item.What);
        // Accept does not get here, because Tell hands it to CatchUp, and events have returned
        // above.
        switch (item.What)
        {
            case Message.Scene: outgoing.Bits(item.Scene, 8); break;
            case Message.Create: item.Entity!.WriteCreation(outgoing); break;
            case Message.Destroy: item.Entity!.WriteEnd(outgoing); break;
        }
    }
}
