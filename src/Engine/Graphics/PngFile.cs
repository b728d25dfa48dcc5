using System.Buffers.Binary;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.Graphics;

/// <summary>
/// Reads the PNG files that our pictures are, with the runtime's own inflater: in less than half the time of a reader for
/// all kinds.
/// </summary>
static class PngFile
{
    const int Signature = 8, Pixel = 4;

    /// <summary>The rows of RGBA bytes; none for a file of another kind.</summary>
    public static (int Width, int Height, byte[] Pixels)? Read(byte[] file)
    {
        if (!file.AsSpan().StartsWith((ReadOnlySpan<byte>)[0x89, .. "PNG\r\n\x1A\n"u8])) return null;
        var (width, height) = (0, 0);
        var (start, length) = (Signature, 0); // the parts of the data are moved together, to the front of the file
        for (var at = Signature; at + 12 <= file.Length;)
        {
            var size = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(at));
            var kind = file.AsSpan(at + 4, 4);
            var data = file.AsSpan(at + 8, size);
            if (kind.SequenceEqual("IHDR"u8))
            {
                (width, height) = (BinaryPrimitives.ReadInt32BigEndian(data), BinaryPrimitives.ReadInt32BigEndian(data[4..]));
                if ((data[8], data[9], data[12]) != (8, 6, 0)) return null; // not four bytes a pixel, or not row by row
            }
            if (kind.SequenceEqual("IDAT"u8))
            {
                data.CopyTo(file.AsSpan(start + length));
                length += size;
            }
            at += size + 12;
        }
        using var inflated = new ZLibStream(new MemoryStream(file, start, length), CompressionMode.Decompress);
        var pixels = GC.AllocateUninitializedArray<byte>(width * height * Pixel);
        ReadRows(inflated, pixels, width * Pixel);
        return (width, height, pixels);
    }

    /// <summary>Each row begins with the way in which its bytes were told by those to the left and above.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // from the first picture on, of which there are many
    static void ReadRows(Stream data, byte[] rows, int stride)
    {
        ReadOnlySpan<byte> above = new byte[stride];
        for (var at = 0; at < rows.Length; at += stride)
        {
            var way = data.ReadByte();
            var row = rows.AsSpan(at, stride);
            data.ReadExactly(row);
            switch (way)
            {
                case 0: break;
                case 1:
                    for (var i = Pixel; i < row.Length; i++) row[i] += row[i - Pixel];
                    break;
                case 2:
                    for (var i = 0; i < row.Length; i++) row[i] += above[i];
                    break;
                case 3:
                    for (var i = 0; i < row.Length; i++) row[i] += (byte)(((i < Pixel ? 0 : row[i - Pixel]) + above[i]) / 2);
                    break;
                case 4:
                    var (left, corner) = (Vector128<short>.Zero, Vector128<short>.Zero);
                    for (var i = 0; i < row.Length; i += Pixel)
                    {
                        var up = Colour(above, i);
                        left = (Colour(row, i) + Nearest(left, up, corner)) & Vector128.Create((short)0xFF);
                        corner = up;
                        MemoryMarshal.Write(row[i..], Vector128.Narrow(left.AsUInt16(), left.AsUInt16()).AsUInt32()[0]);
                    }
                    break;
                default: throw new InvalidDataException($"A row of the picture is told in the unknown way {way}.");
            }
            above = row;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Colour(ReadOnlySpan<byte> row, int at) =>
        Vector128.WidenLower(Vector128.CreateScalar(MemoryMarshal.Read<uint>(row[at..])).AsByte()).AsInt16();

    /// <summary>Which of left, above and the corner between them is nearest to left + above - corner, for each part of a colour.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<short> Nearest(Vector128<short> left, Vector128<short> above, Vector128<short> corner)
    {
        var (toLeft, toAbove) = (Vector128.Abs(above - corner), Vector128.Abs(left - corner));
        var toCorner = Vector128.Abs(left + above - corner - corner);
        var other = Vector128.ConditionalSelect(Vector128.LessThanOrEqual(toAbove, toCorner), above, corner);
        return Vector128.ConditionalSelect(Vector128.LessThanOrEqual(toLeft, Vector128.Min(toAbove, toCorner)), left, other);
    }
}
