/*
 * Turns samples into a WAV file and back. The constructor writes a 44-byte header with both
 * lengths left at zero, Write appends samples as they come, and Dispose fills in the lengths, so a
 * file is complete only after it. Read goes the other way: it walks the chunks of a stream,
 * remembers the format, and hands the sound data to Samples, which converts it to 16 bits.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine.Sound;

/// <summary>Reads WAV files of 16 or 24 bits or floats, and writes such of 16.</summary>
public sealed class WavFile : IDisposable
{
    readonly BinaryWriter writer;

    /// <summary>Starts a stereo file at the mixer's rate.</summary>
    public WavFile(string path)
    {
        writer = new BinaryWriter(File.Create(path));
        writer.Write("RIFF\0\0\0\0WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // plain samples
        writer.Write((short)2);
        writer.Write(Mixer.Rate);
        writer.Write(Mixer.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data\0\0\0\0"u8);
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        foreach (var sample in samples) writer.Write(AudioClip.ToShort(sample));
    }

    public void Dispose()
    {
        // The first length leaves out the 8 bytes up to its own end, the second the whole 44-byte
        // header: 100 stereo frames make 444 bytes, so 436 and 400.
        var length = (int)writer.BaseStream.Length;
        writer.Seek(4, SeekOrigin.Begin);
        writer.Write(length - 8);
        writer.Seek(40, SeekOrigin.Begin);
        writer.Write(length - 44);
        writer.Dispose();
    }

    internal static AudioClip Read(Stream data)
    {
        using var reader = new BinaryReader(data, System.Text.Encoding.ASCII, leaveOpen: true);
        reader.ReadBytes(12);
        var (kind, channels, rate, bits) = (0, 0, 0, 0);
        while (data.Position <= data.Length - 8)
        {
            var (name, length) = (reader.ReadUInt32(), reader.ReadUInt32());
            length = (uint)Math.Min(length, data.Length - data.Position); // a file that was cut short
            // Sound data counts only after a format: until then channels is 0, so a data chunk is
            // passed over like an unknown one.
            if (name == Name("fmt "u8) && length >= 16)
            {
                (kind, channels, rate) = (reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadInt32());
                reader.ReadBytes(6);
                bits = reader.ReadUInt16();
                data.Position += length - 16;
            }
            else if (name == Name("data"u8) && channels is 1 or 2 && rate > 0)
                return new(Samples(reader.ReadBytes((int)length), bits, isFloat: kind == 3), channels, rate);
            else data.Position += length;
            // Chunks start at even offsets, so an odd length has a padding byte after it.
            data.Position += length % 2;
        }
        throw new InvalidDataException("The WAV file holds no sound of one or two channels.");
    }

    static uint Name(ReadOnlySpan<byte> text) => BinaryPrimitives.ReadUInt32LittleEndian(text);

    static short[] Samples(byte[] data, int bits, bool isFloat)
    {
        switch (bits, isFloat)
        {
            case (16, false):
                return MemoryMarshal.Cast<byte, short>(data.AsSpan(0, data.Length & ~1)).ToArray();
            case (24, false):
                var samples = new short[data.Length / 3];
                // Keeps the upper two of three little-endian bytes: 56 34 12 in hex becomes
                // 0x1234.
                for (var i = 0; i < samples.Length; i++) samples[i] = (short)(data[i * 3 + 1] | data[i * 3 + 2] << 8);
                return samples;
            case (32, true):
                return Array.ConvertAll(MemoryMarshal.Cast<byte, float>(data.AsSpan(0, data.Length & ~3)).ToArray(),
                    AudioClip.ToShort);
            default:
                throw new InvalidDataException($"WAV files of {bits} bits can't be read.");
        }
    }
}
