using NVorbis;

namespace Engine.Sound;

/// <summary>
/// A recorded sound: 16-bit samples, one or two in a row for each moment. Effects lie ready in memory; music stays packed,
/// and is read while it plays.
/// </summary>
public sealed class AudioClip : Asset
{
    /// <summary>From so many seconds on a clip stays packed.</summary>
    const int Long = 20;

    byte[]? file;

    public AudioClip(short[] samples, int channels, int rate) =>
        (Samples, Channels, Rate, Frames) = (samples, channels, rate, samples.Length / channels);

    AudioClip(byte[] file, VorbisReader reader) =>
        (this.file, Channels, Rate, Frames) = (file, reader.Channels, reader.SampleRate, (int)reader.TotalSamples);

    /// <summary>The same sound, for another world.</summary>
    internal AudioClip(AudioClip other) => (file, Samples, Channels, Rate, Frames) =
        (other.file, other.Samples, other.Channels, other.Rate, other.Frames);

    public int Channels { get; }

    /// <summary>Moments in a second.</summary>
    public int Rate { get; }

    /// <summary>Number of moments.</summary>
    public int Frames { get; }

    public float Length => Frames / (float)Rate;

    /// <summary>Nothing while the clip is packed: then a <see cref="Tape"/> reads it.</summary>
    internal short[] Samples { get; private set; } = [];

    internal Tape? Open(bool loops) => file is null ? null : new(file, Frames, loops);

    /// <summary>The whole wave, to be drawn and measured.</summary>
    public ReadOnlySpan<short> AsSpan()
    {
        if (file is null) return Samples;
        using var reader = new VorbisReader(new MemoryStream(file));
        return ReadAll(reader);
    }

    protected override void OnUnload() => (file, Samples) = (null, []);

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
        var start = data.Position;
        using var reader = new VorbisReader(data, closeOnDispose: false);
        if (reader.Channels > 2)
            throw new InvalidDataException($"A clip with {reader.Channels} channels can't be played.");
        if (reader.TotalTime.TotalSeconds < Long) return new(ReadAll(reader), reader.Channels, reader.SampleRate);
        var file = new byte[data.Length - start];
        data.Position = start;
        data.ReadExactly(file);
        return new(file, reader);
    }

    static short[] ReadAll(VorbisReader reader)
    {
        var samples = new short[reader.TotalSamples * reader.Channels];
        var buffer = new float[4096 * reader.Channels];
        var count = 0;
        for (int read; (read = reader.ReadSamples(buffer)) > 0;)
            for (var i = 0; i < read && count < samples.Length; i++) samples[count++] = ToShort(buffer[i]);
        return samples;
    }

    internal static short ToShort(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
