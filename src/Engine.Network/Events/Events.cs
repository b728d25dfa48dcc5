namespace Engine.Network;

/// <summary>
/// Carries events to their listeners. Those raised here wait for the next step and are delivered in order with those
/// that arrive, so no listener is ever called from inside another one's call.
/// </summary>
public sealed class Events(Network network)
{
    const int BurstLimit = 100;

    List<NetworkEvent> waiting = [], running = [];

    internal void Send(NetworkEvent evnt)
    {
        evnt.Hold();
        var targets = Scope(evnt.Targets);
        if (!network.IsRunning) network.Log.Error($"{evnt.Type.Name} was raised while the network was not running.");
        else if (targets == GlobalTargets.SpecificConnection) SendTo(evnt.TargetConnection, evnt);
        else
        {
            if (IsForRaiser(targets)) Queue(evnt);
            if (targets != GlobalTargets.OnlySelf) SendOut(evnt, targets);
        }
        evnt.Release();
    }

    /// <summary>
    /// The server owns and controls every entity, so events aimed at one know no other circles than the rest.
    /// </summary>
    static GlobalTargets Scope(byte targets)
    {
        if ((targets & 1) == 0) return (GlobalTargets)targets;
        return (EntityTargets)targets switch
        {
            EntityTargets.Everyone => GlobalTargets.Everyone,
            EntityTargets.OnlySelf => GlobalTargets.OnlySelf,
            EntityTargets.OnlyController or EntityTargets.OnlyOwner => GlobalTargets.OnlyServer,
            EntityTargets.OnlyOwnerAndController => GlobalTargets.OnlyServer,
            _ => GlobalTargets.AllClients,
        };
    }

    bool IsForRaiser(GlobalTargets targets) => targets switch
    {
        GlobalTargets.Everyone or GlobalTargets.OnlySelf => true,
        GlobalTargets.OnlyServer => network.IsServer,
        GlobalTargets.AllClients => network.IsClient,
        _ => false,
    };

    void SendTo(Connection? connection, NetworkEvent evnt)
    {
        if (network.Server is { } server) server.Send(evnt, connection, null);
        else network.Client?.Send(evnt, forServer: true, forOthers: false);
    }

    void SendOut(NetworkEvent evnt, GlobalTargets targets)
    {
        if (targets != GlobalTargets.OnlyServer) network.Server?.Send(evnt, null, null);
        network.Client?.Send(evnt, targets != GlobalTargets.AllClients, targets != GlobalTargets.OnlyServer);
    }

    void Queue(NetworkEvent evnt)
    {
        evnt.Hold();
        waiting.Add(evnt);
    }

    /// <summary>Delivers what was raised here since the last step.</summary>
    internal void Deliver()
    {
        (running, waiting) = (waiting, running);
        foreach (var evnt in running) Dispatch(evnt);
        running.Clear();
    }

    void Dispatch(NetworkEvent evnt)
    {
        if (evnt.TargetEntity.Value == 0) network.Listeners.Dispatch(evnt);
        else network.Entities.Find(evnt.TargetEntity)?.Dispatch(evnt);
        evnt.Release();
    }

    // ---- On the wire: the type's number, the entity that it is aimed at or 0, the properties ----

    internal static void Write(Packet packet, NetworkEvent evnt)
    {
        packet.Bits(evnt.Type.Id, RecordType.IdWidth);
        packet.Bits(evnt.TargetEntity.Value, NetworkId.Width);
        evnt.Travel(packet);
    }

    NetworkEvent? Read(Packet packet, Connection from)
    {
        if (network.Settings.Schema.Find<EventType>(packet.Bits(0, RecordType.IdWidth)) is not { } type) return null;
        var evnt = type.Create();
        evnt.Hold();
        evnt.RaisedBy = from;
        evnt.TargetEntity = new(packet.Bits(0, NetworkId.Width));
        evnt.Travel(packet);
        if (packet.IsFinished) return evnt;
        evnt.Release();
        return null;
    }

    internal void ReceiveFromServer(Connection server, Packet packet)
    {
        if (Read(packet, server) is { } evnt) Dispatch(evnt);
    }

    /// <summary>Takes and passes on only what this client may raise, in its own name, and not too often.</summary>
    internal void ReceiveFromClient(Connection client, Packet packet)
    {
        if (!client.MaySpeak(network.RealTime, BurstLimit)) return;
        var (forServer, forOthers) = (packet.Flag(false), packet.Flag(false));
        if (Read(packet, client) is not { } evnt) return;
        if (!IsAllowed(evnt, client))
        {
            network.Log.Warn($"{client} may not say {evnt.Type.Name}.");
            evnt.Release();
            return;
        }
        if (forOthers) network.Server!.Send(evnt, null, except: client);
        if (forServer) Dispatch(evnt);
        else evnt.Release();
    }

    static bool IsAllowed(NetworkEvent evnt, Connection client)
    {
        if (evnt.Type.RaisedBy == Raiser.Server || !evnt.IsFrom(client.Id)) return false;
        return evnt.TargetEntity.Value == 0 || evnt.Type.OnEntityBy == Raiser.Anyone;
    }

    internal void Clear()
    {
        foreach (var evnt in waiting) evnt.Release();
        waiting.Clear();
    }
}
