using System.Runtime.InteropServices;

namespace Engine.Network;

/// <summary>Room for the value of a property of any kind.</summary>
[StructLayout(LayoutKind.Explicit)]
public struct Slot
{
    [FieldOffset(0)] public object? Reference;
    [FieldOffset(8)] public int Whole;
    [FieldOffset(8)] public float Real;
    [FieldOffset(8)] public Vector3 Vector;
    [FieldOffset(8)] public ulong Bits;
}

/// <summary>
/// Numbers from a least to a greatest in steps of a hundredth. What lies between two steps is cut down to the lower
/// one, what lies outside is held at the edge.
/// </summary>
public readonly struct Grid(double min, double max)
{
    readonly uint last = (uint)Math.Round((max - min) * 100);

    public int Width => 32 - int.LeadingZeroCount((int)last);

    /// <summary>A value that is on the grid already stays where it is, whatever its rounding.</summary>
    public uint Pack(float value) => (uint)Math.Clamp((value - min) * 100 + 0.005, 0, last);

    public float Unpack(uint packed) => (float)(packed * 0.01 + min);

    public float Travel(Packet packet, float value) => Unpack(packet.Bits(packet.IsReading ? 0 : Pack(value), Width));
}
