namespace Engine.Network;

/// <summary>A type of state. One instance serves the whole process and never changes.</summary>
public abstract class StateType(int id, string name, Guid key, Property[] properties)
    : RecordType(id, name, properties)
{
    /// <summary>At most this much of one entity goes into one packet.</summary>
    internal const int PacketBits = 512;
    const int CountWidth = 5;

    readonly int indexWidth = 32 - int.LeadingZeroCount(Math.Max(1, properties.Length - 1));

    /// <summary>The key by which saved templates name the type.</summary>
    public Guid Key => key;

    internal ushort AllProperties => (ushort)((1 << Properties.Length) - 1);

    public abstract EntityState Create();

    internal int PriorityOf(ushort marked)
    {
        var sum = 0;
        for (var i = 0; marked >> i != 0; i++)
            if ((marked & 1 << i) != 0) sum += Properties[i].Priority;
        return sum;
    }

    /// <summary>Writes the marked properties, as many as may go into one packet, and returns which ones went.</summary>
    internal ushort Write(Packet packet, Span<Slot> slots, ushort marked, int limit = PacketBits)
    {
        var start = packet.Position;
        packet.Bits(0u, CountWidth);
        var (written, count) = ((ushort)0, 0);
        for (var i = 0; i < slots.Length; i++)
        {
            if ((marked & 1 << i) == 0) continue;
            var before = packet.Position;
            packet.Bits(i, indexWidth);
            Properties[i].Travel(packet, ref slots[i]);
            if (count > 0 && packet.Position - start > limit)
            {
                packet.Rewind(before);
                break;
            }
            written |= (ushort)(1 << i);
            count++;
        }
        packet.Overwrite(start, (uint)count, CountWidth);
        return written;
    }

    /// <summary>Reads what arrived into the slots and returns which values differ from those before.</summary>
    internal ushort Read(Packet packet, Span<Slot> slots)
    {
        ushort changed = 0;
        for (var count = packet.Bits(0, CountWidth); count > 0 && !packet.IsBroken; count--)
        {
            var index = packet.Bits(0, indexWidth);
            if (index >= slots.Length)
            {
                packet.Break();
                break;
            }
            var before = slots[index];
            Properties[index].Travel(packet, ref slots[index]);
            if (packet.IsBroken) slots[index] = before;
            else if (!Properties[index].Same(before, slots[index])) changed |= (ushort)(1 << index);
        }
        return changed;
    }

    public override string ToString() => $"{base.ToString()} {key}";
}
