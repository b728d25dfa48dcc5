using NVorbis;

namespace Engine.Sound;

/// <summary>A recorded sound, held ready in memory: 16-bit samples, one or two in a row for each moment.</summary>
public sealed class AudioClip(short[] samples, int channels, int rate) : Asset
{
    public int Channels => channels;

    /// <summary>Moments in a second.</summary>
    public int Rate => rate;

    /// <summary>Number of moments.</summary>
    public int Frames { get; } = samples.Length / channels;

    public float Length => Frames / (float)rate;

    internal short[] Samples { get; private set; } = samples;

    /// <summary>The wave itself, to be drawn and measured.</summary>
    public ReadOnlySpan<short> AsSpan() => Samples;

    protected override void OnUnload() => Samples = [];

    /// <summary>Reads an Ogg Vorbis or WAV file. Works on any thread.</summary>
    public static AudioClip Load(string path)
    {
        using var file = File.OpenRead(path);
        var clip = Read(file);
        clip.Name = Path.GetFileNameWithoutExtension(path);
        return clip;
    }

    public static AudioClip Read(Stream data)
    {
        if (!data.CanSeek)
        {
            var copy = new MemoryStream();
            data.CopyTo(copy);
            copy.Position = 0;
            data = copy;
        }
        Span<byte> mark = stackalloc byte[4];
        data.ReadExactly(mark);
        data.Position -= 4;
        if (mark.SequenceEqual("OggS"u8)) return ReadVorbis(data);
        if (mark.SequenceEqual("RIFF"u8)) return WavFile.Read(data);
        throw new InvalidDataException("This is neither an Ogg Vorbis nor a WAV file.");
    }

    static AudioClip ReadVorbis(Stream data)
    {
        using var reader = new VorbisReader(data, closeOnDispose: false);
        if (reader.Channels > 2)
            throw new InvalidDataException($"A clip with {reader.Channels} channels can't be played.");
        var samples = new short[reader.TotalSamples * reader.Channels];
        var buffer = new float[4096 * reader.Channels];
        var count = 0;
        for (int read; (read = reader.ReadSamples(buffer)) > 0;)
            for (var i = 0; i < read && count < samples.Length; i++) samples[count++] = ToShort(buffer[i]);
        return new(samples, reader.Channels, reader.SampleRate);
    }

    internal static short ToShort(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
