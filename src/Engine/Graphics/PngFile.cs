using System.Buffers.Binary;
using System.IO.Compression;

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
        var pixels = new byte[width * height * Pixel];
        ReadRows(inflated, pixels, width * Pixel);
        return (width, height, pixels);
    }

    /// <summary>Each row begins with the way in which its bytes were told by those to the left and above.</summary>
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
                    for (var i = 0; i < Pixel; i++) row[i] += above[i];
                    for (var i = Pixel; i < row.Length; i++)
                        row[i] += Nearest(row[i - Pixel], above[i], above[i - Pixel]);
                    break;
                default: throw new InvalidDataException($"A row of the picture is told in the unknown way {way}.");
            }
            above = row;
        }
    }

    /// <summary>Which of left, above and the corner between them is nearest to left + above - corner.</summary>
    static byte Nearest(int left, int above, int corner)
    {
        var (toLeft, toAbove) = (Math.Abs(above - corner), Math.Abs(left - corner));
        var toCorner = Math.Abs(left + above - 2 * corner);
        return (byte)(toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner);
    }
}
