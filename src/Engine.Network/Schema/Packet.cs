using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Engine.Network;

/// <summary>
/// A stream of bits that one piece of code both writes and reads, so that the two can't drift apart: a call writes the
/// value that it is given and returns it, or, in a packet that arrived, ignores it and returns what stands there.
/// <code>Name = packet.Text(Name);</code>
/// Reading never throws. What no honest sender writes marks the packet as broken, and the rest of it reads as zeros.
/// </summary>
public sealed class Packet(NetworkSchema schema)
{
    const int Slack = 8; // bits are moved eight bytes at a time

    byte[] data = new byte[1024 + Slack];
    int position, end;

    public bool IsReading { get; private set; }
    public bool IsBroken { get; private set; }

    /// <summary>The place in bits, to come back to with <see cref="Rewind"/>.</summary>
    public int Position => position;

    public int Bytes => (position + 7) / 8;

    public ReadOnlySpan<byte> Written => data.AsSpan(0, Bytes);

    /// <summary>All that arrived.</summary>
    public ReadOnlySpan<byte> Loaded => data.AsSpan(0, end / 8);

    /// <summary>Whether everything was read that was written.</summary>
    public bool IsFinished => !IsBroken && end - position < 8;

    public int Remaining => end - position;

    /// <summary>Starts an empty packet.</summary>
    public Packet Clear()
    {
        (IsReading, IsBroken, position, end) = (false, false, 0, 0);
        return this;
    }

    /// <summary>Starts to read what arrived.</summary>
    public Packet Load(ReadOnlySpan<byte> bytes)
    {
        Reserve(bytes.Length * 8);
        bytes.CopyTo(data);
        data.AsSpan(bytes.Length, Slack).Clear();
        (IsReading, IsBroken, position, end) = (true, false, 0, bytes.Length * 8);
        return this;
    }

    public void Rewind(int to) => position = to;

    /// <summary>Writes bits anew that were left free further up.</summary>
    public void Overwrite(int at, uint value, int width)
    {
        for (var i = 0; i < width; i++, at++)
        {
            var bit = (byte)(1 << (at & 7));
            data[at >> 3] = (byte)((value & 1u << i) != 0 ? data[at >> 3] | bit : data[at >> 3] & ~bit);
        }
    }

    /// <summary>What is read from here on makes no sense.</summary>
    public void Break()
    {
        IsBroken = true;
        position = end;
    }

    /// <summary>The lowest bits of a value, at most 32.</summary>
    public uint Bits(uint value, int width)
    {
        if (!IsReading) Reserve(position + width);
        else if (width > end - position)
        {
            Break();
            return 0;
        }
        var window = data.AsSpan(position >> 3, 8);
        var shift = position & 7;
        var mask = (1ul << width) - 1;
        var word = BinaryPrimitives.ReadUInt64LittleEndian(window);
        position += width;
        if (IsReading) return (uint)(word >> shift & mask);
        word = word & ((1ul << shift) - 1) | (value & mask) << shift;
        BinaryPrimitives.WriteUInt64LittleEndian(window, word);
        return value;
    }

    public int Bits(int value, int width) => (int)Bits((uint)value, width);

    public bool Flag(bool value) => Bits(value ? 1u : 0, 1) != 0;

    public int Int(int value) => Bits(value, 32);

    public long Long(long value) => (uint)Int((int)value) | (long)Int((int)(value >> 32)) << 32;

    public T Enum<T>(T value) where T : unmanaged, Enum => Unsafe.BitCast<int, T>(Int(Unsafe.BitCast<T, int>(value)));

    /// <summary>A number; one that is none, or infinite, is never accepted.</summary>
    public float Float(float value)
    {
        var read = BitConverter.Int32BitsToSingle(Int(BitConverter.SingleToInt32Bits(value)));
        if (!IsReading || float.IsFinite(read)) return read;
        Break();
        return 0;
    }

    public Vector3 Vector(Vector3 value) => new(Float(value.X), Float(value.Y), Float(value.Z));

    public Quaternion Rotation(Quaternion value) => new(Float(value.X), Float(value.Y), Float(value.Z), Float(value.W));

    /// <summary>Exactly as many bytes as the span holds.</summary>
    public void Raw(Span<byte> bytes)
    {
        for (var i = 0; i < bytes.Length; i++) bytes[i] = (byte)Bits(bytes[i], 8);
    }

    /// <summary>A length of 32 bits and as many bytes.</summary>
    public byte[] Block(byte[] value) => Sized(value, Int(value.Length));

    /// <summary>Text in UTF-8; what is longer than 65,535 bytes is cut.</summary>
    public string Text(string? value)
    {
        var bytes = IsReading || string.IsNullOrEmpty(value) ? [] : Encoding.UTF8.GetBytes(value);
        if (bytes.Length > ushort.MaxValue) bytes = bytes[..ushort.MaxValue];
        bytes = Sized(bytes, Bits(bytes.Length, 16));
        return IsReading ? Encoding.UTF8.GetString(bytes) : value ?? "";
    }

    byte[] Sized(byte[] value, int length)
    {
        if (IsReading)
        {
            if (length < 0 || length > Remaining / 8) Break(); // before anything is allocated for it
            value = IsBroken || length == 0 ? [] : new byte[length];
        }
        Raw(value);
        return value;
    }

    /// <summary>A name in 7-bit characters, at most 255; others become question marks.</summary>
    public string Ascii(string? value)
    {
        value ??= "";
        var length = Bits(Math.Min(value.Length, 255), 8);
        Span<char> letters = stackalloc char[255];
        for (var i = 0; i < length; i++)
            letters[i] = (char)Bits(IsReading ? 0 : value[i] < 128 ? value[i] : '?', 7);
        return IsReading ? new string(letters[..length]) : value;
    }

    /// <summary>A list, each item written or read by the call that is given.</summary>
    public List<T> List<T>(List<T> value, Func<Packet, T?, T> item)
    {
        var count = Bits(value.Count, 16);
        if (!IsReading) foreach (var one in value) item(this, one);
        else if (count > Remaining) Break(); // before anything is allocated for it
        else
        {
            value = [];
            while (value.Count < count && !IsBroken) value.Add(item(this, default));
        }
        return value;
    }

    public Dictionary<int, int> Map(Dictionary<int, int> value)
    {
        var pairs = List<KeyValuePair<int, int>>([.. value],
            static (packet, pair) => new(packet.Int(pair.Key), packet.Int(pair.Value)));
        return IsReading ? pairs.DistinctBy(pair => pair.Key).ToDictionary() : value;
    }

    /// <summary>A token of one class, or none. Another class in its place breaks the packet.</summary>
    public T? Token<T>(T? value) where T : ProtocolToken
    {
        if (!Flag(value is not null)) return null;
        var number = Bits(IsReading ? 0 : schema.NumberOf(value!), 5);
        if (IsReading) value = schema.CreateToken(number) as T;
        if (value is null) Break();
        else if (IsReading) value.Read(this);
        else value.Write(this);
        return IsBroken ? null : value;
    }

    void Reserve(int bits)
    {
        var bytes = (bits + 7) / 8 + Slack;
        if (bytes > data.Length) Array.Resize(ref data, Math.Max(bytes, data.Length * 2));
    }
}
