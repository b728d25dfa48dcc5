using System.Buffers.Binary;
using NVorbis;

namespace Engine.Sound;

/// <summary>A packed sound. What there is to know of it stands at both ends of the file; unpacking it takes far longer.</summary>
static class VorbisFile
{
    const int LengthInPage = 6, PacketsInPage = 26;

    /// <summary>Moments of sound, and how many there are in a second.</summary>
    public static (int Channels, int Rate, int Frames) Measure(ReadOnlySpan<byte> file)
    {
        if (file.Length <= PacketsInPage) throw Broken();
        var head = file[Math.Min(file.Length, PacketsInPage + 1 + file[PacketsInPage])..];
        if (head.Length < 16 || !head.StartsWith("\u0001vorbis"u8)) throw Broken();
        var (channels, rate) = (head[11], BinaryPrimitives.ReadInt32LittleEndian(head[12..]));
        if (channels is not (1 or 2)) throw new InvalidDataException($"A clip with {channels} channels can't be played.");
        for (var rest = file; ;)
        {
            var page = rest.LastIndexOf("OggS\0"u8);
            if (page < 0 || rate <= 0) throw Broken();
            if (page + LengthInPage + sizeof(long) <= file.Length
                && BinaryPrimitives.ReadInt64LittleEndian(file[(page + LengthInPage)..]) is >= 0 and <= int.MaxValue and var frames)
                return (channels, rate, (int)frames);
            rest = rest[..page]; // on which no packet ends
        }
    }

    static InvalidDataException Broken() => new("The Ogg Vorbis file is incomplete.");

    public static short[] Unpack(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var samples = new short[Measure(file).Frames * reader.Channels];
        var buffer = new float[4096 * reader.Channels];
        var count = 0;
        for (int read; (read = reader.ReadSamples(buffer)) > 0;)
            for (var i = 0; i < read && count < samples.Length; i++) samples[count++] = AudioClip.ToShort(buffer[i]);
        return samples;
    }
}
