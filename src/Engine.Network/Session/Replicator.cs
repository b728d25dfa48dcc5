using System.Runtime.CompilerServices;

namespace Engine.Network;

/// <summary>
/// What one client knows of every entity. A changed property is sent until a packet with its newest value is known to
/// have arrived. When not everything fits, what weighs most and has waited longest goes first.
/// </summary>
sealed class Replicator(Network network)
{
    const int MaxSilence = 10; // sends without news after which the client hears the time all the same
    internal const int TimeWidth = 24;

    [InlineArray(16)]
    struct Packets
    {
        ushort first;
    }

    struct Replica
    {
        public bool IsAnnounced;
        public ushort Creation;
        public ushort Changed, Unconfirmed;
        public int Priority;
        public Packets SentIn; // by property: the last packet that carried it
    }

    readonly Replica[] replicas = new Replica[NetworkId.Limit];
    readonly int[] waiting = new int[NetworkId.Limit], priorities = new int[NetworkId.Limit];
    ushort sequence, creations, knownCreations;
    int silence;

    /// <summary>The entity's creation is on its way, with all its values.</summary>
    public void Add(NetworkEntity entity) =>
        replicas[entity.Id.Value] = new() { IsAnnounced = true, Creation = ++creations };

    public void Remove(NetworkEntity entity) => replicas[entity.Id.Value] = default;

    public void Changed(NetworkEntity entity, ushort properties)
    {
        ref var replica = ref replicas[entity.Id.Value];
        if (replica.IsAnnounced) replica.Changed |= properties;
    }

    /// <summary>
    /// The client tells which was the newest packet, which of the 32 before it arrived, and how many creations it has
    /// seen. It takes no packet that comes after a newer one, so what is missing now is lost.
    /// </summary>
    public void Confirm(Packet packet)
    {
        var newest = (ushort)packet.Bits(0, 16);
        var arrived = packet.Bits(0u, 32);
        var seen = (ushort)packet.Bits(0, 16);
        if (packet.IsBroken || (short)(sequence - newest) < 0 || (short)(creations - seen) < 0) return;
        if ((short)(seen - knownCreations) > 0) knownCreations = seen;
        foreach (var entity in network.Entities.All)
        {
            if (entity is null) continue;
            ref var replica = ref replicas[entity.Id.Value];
            for (var i = 0; replica.Unconfirmed >> i != 0; i++)
            {
                var property = (ushort)(1 << i);
                var age = (short)(newest - replica.SentIn[i]);
                if ((replica.Unconfirmed & property) == 0 || age < 0) continue;
                replica.Unconfirmed ^= property;
                if (age > 32 || (age > 0 && (arrived & 1u << (age - 1)) == 0)) replica.Changed |= property;
            }
        }
    }

    /// <summary>Writes the next packet; false when there is nothing to tell.</summary>
    public bool Write(Packet packet, int budget)
    {
        var count = Rank(out var isUnconfirmed);
        if (count == 0 && !isUnconfirmed && ++silence < MaxSilence) return false;
        silence = 0;
        packet.Clear().Flag(false);
        packet.Bits(++sequence, 16);
        packet.Bits(network.Ticks, TimeWidth);
        for (var i = 0; i < count; i++)
        {
            var entity = network.Entities.Find(new(waiting[i]))!;
            ref var replica = ref replicas[waiting[i]];
            var start = packet.Position;
            packet.Bits(waiting[i], NetworkId.Width);
            var written = entity.State.Type.Write(packet, entity.State.Slots, replica.Changed);
            if (packet.Bytes > budget && i > 0)
            {
                packet.Rewind(start);
                break;
            }
            replica.Changed ^= written;
            replica.Unconfirmed |= written;
            replica.Priority = 0;
            for (var p = 0; written >> p != 0; p++)
                if ((written & 1 << p) != 0) replica.SentIn[p] = sequence;
        }
        return true;
    }

    /// <summary>Puts the entities with news into the order in which they should go.</summary>
    int Rank(out bool isUnconfirmed)
    {
        var count = 0;
        isUnconfirmed = false;
        foreach (var entity in network.Entities.All)
        {
            if (entity is null) continue;
            ref var replica = ref replicas[entity.Id.Value];
            isUnconfirmed |= replica.Unconfirmed != 0;
            if (replica.Changed == 0 || (short)(knownCreations - replica.Creation) < 0) continue;
            replica.Priority += entity.State.Type.PriorityOf(replica.Changed);
            (waiting[count], priorities[count]) = (entity.Id.Value, -replica.Priority);
            count++;
        }
        Array.Sort(priorities, waiting, 0, count);
        return count;
    }
}
