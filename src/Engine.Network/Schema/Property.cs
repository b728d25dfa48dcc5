namespace Engine.Network;

/// <summary>A property of a state or an event: its name, its range and how it travels.</summary>
public abstract class Property(string name)
{
    public string Name => name;

    /// <summary>Its weight when not all changes fit into a packet.</summary>
    public int Priority { get; init; } = 1;

    /// <summary>From a client, it must hold that client's own id.</summary>
    public bool IsSender { get; init; }

    /// <summary>Writes the value, or replaces it with the one that arrived.</summary>
    public abstract void Travel(Packet packet, ref Slot slot);

    public abstract object? Value(in Slot slot);

    public virtual bool Same(in Slot a, in Slot b) => a.Bits == b.Bits && Equals(a.Reference, b.Reference);

    /// <summary>All that both peers must agree on.</summary>
    public override string ToString() => $"{name}:{GetType().Name}";
}

/// <summary>A whole number from 0 to a greatest value, or any of 32 bits.</summary>
public sealed class WholeProperty(string name, int max = -1) : Property(name)
{
    readonly int width = 32 - int.LeadingZeroCount(max);

    public int Clamp(int value) => max < 0 ? value : Math.Clamp(value, 0, max);

    public override void Travel(Packet packet, ref Slot slot) => slot.Whole = Clamp(packet.Bits(slot.Whole, width));
    public override object Value(in Slot slot) => slot.Whole;
    public override string ToString() => $"{base.ToString()}{max}";
}

public sealed class FlagProperty(string name) : Property(name)
{
    public override void Travel(Packet packet, ref Slot slot) => slot.Whole = packet.Flag(slot.Whole != 0) ? 1 : 0;
    public override object Value(in Slot slot) => slot.Whole != 0;
}

public sealed class RealProperty(string name, float min, float max) : Property(name)
{
    readonly Grid grid = new(min, max);

    public float Clamp(float value) => float.IsNaN(value) ? min : Math.Clamp(value, min, max);

    public override void Travel(Packet packet, ref Slot slot)
    {
        var sent = grid.Travel(packet, slot.Real);
        if (packet.IsReading) slot.Real = sent;
    }

    public override object Value(in Slot slot) => slot.Real;
    public override string ToString() => $"{base.ToString()}{min}..{max}";
}

public sealed class VectorProperty(string name) : Property(name)
{
    const float Edge = 1024;
    static readonly Grid grid = new(-Edge, Edge);

    public static Vector3 Clamp(Vector3 value) => Vector3.Clamp(value, new(-Edge), new(Edge));

    public override void Travel(Packet packet, ref Slot slot)
    {
        var (x, y, z) = (slot.Vector.X, slot.Vector.Y, slot.Vector.Z);
        var sent = new Vector3(grid.Travel(packet, x), grid.Travel(packet, y), grid.Travel(packet, z));
        if (packet.IsReading) slot.Vector = sent;
    }

    public override bool Same(in Slot a, in Slot b) => a.Vector == b.Vector;
    public override object Value(in Slot slot) => slot.Vector;
}

public sealed class TextProperty(string name, bool ascii) : Property(name)
{
    public override void Travel(Packet packet, ref Slot slot)
    {
        var text = (string?)slot.Reference;
        text = ascii ? packet.Ascii(text) : packet.Text(text);
        if (packet.IsReading) slot.Reference = text;
    }

    public override object? Value(in Slot slot) => slot.Reference;
    public override string ToString() => $"{base.ToString()}{ascii}";
}

public sealed class EntityProperty(string name) : Property(name)
{
    public override void Travel(Packet packet, ref Slot slot) => slot.Whole = packet.Bits(slot.Whole, NetworkId.Width);
    public override object Value(in Slot slot) => new NetworkId(slot.Whole);
}

public sealed class TokenProperty<T>(string name) : Property(name) where T : ProtocolToken
{
    public override void Travel(Packet packet, ref Slot slot) => slot.Reference = packet.Token((T?)slot.Reference);
    public override object? Value(in Slot slot) => slot.Reference;
    public override string ToString() => $"{base.ToString()}{typeof(T).Name}";
}

/// <summary>
/// Where a scene object stands and which way it looks: 55 bits, packed by <see cref="NetworkTransform"/>.
/// </summary>
public sealed class PoseProperty(string name) : Property(name)
{
    public override void Travel(Packet packet, ref Slot slot)
    {
        var low = packet.Bits((uint)slot.Bits, 32);
        slot.Bits = low | (ulong)packet.Bits((uint)(slot.Bits >> 32), NetworkTransform.Width - 32) << 32;
    }

    public override object? Value(in Slot slot) => slot.Reference;
    public override bool Same(in Slot a, in Slot b) => a.Bits == b.Bits;
}
