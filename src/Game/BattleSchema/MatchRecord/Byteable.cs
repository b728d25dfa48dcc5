namespace Utilities;

/// <summary>
/// A record that travels as bytes inside a token. The bytes begin with the record's name; only that one class, and what
/// its fields name, is ever made from them.
/// </summary>
public abstract class Byteable<T> where T : Byteable<T>, new()
{
    /// <summary>Names all fields once, in their order: this both writes and reads them.</summary>
    protected abstract void Fields(Packet packet);

    public byte[] ToByteArray()
    {
        var packet = new Packet(BattleSchema.Table);
        packet.Ascii(typeof(T).Name);
        Fields(packet);
        return packet.Written.ToArray();
    }

    /// <summary>None for none; anything but the bytes of a whole record is an error.</summary>
    public static T? FromByteArray(byte[]? data)
    {
        if (data is null) return null;
        var packet = new Packet(BattleSchema.Table).Load(data);
        var record = new T();
        if (packet.Ascii(null) == typeof(T).Name) record.Fields(packet);
        else packet.Break();
        return packet.IsFinished ? record : throw new FormatException($"The bytes are no {typeof(T).Name}.");
    }
}
