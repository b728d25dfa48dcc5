namespace Engine.Sound;

/// <summary>
/// A recorded sound: 16-bit samples, one or two in a row for each moment. An effect is unpacked when it is first heard,
/// and lies ready in memory from then on; music stays packed, and is read while it plays.
/// </summary>
public sealed class AudioClip : Asset
{
    /// <summary>From so many seconds on a clip stays packed.</summary>
    const int Long = 20;

    byte[]? file;
    Lazy<Task<short[]>> samples;

    public AudioClip(short[] samples, int channels, int rate) =>
        (this.samples, Channels, Rate, Frames) = (new(Task.FromResult(samples)), channels, rate, samples.Length / channels);

    AudioClip(byte[] file)
    {
        (Channels, Rate, Frames) = VorbisFile.Measure(file);
        if (Length >= Long) this.file = file;
        samples = new(() => Task.Run(() => Unpack(file)));
    }

    /// <summary>The same sound, for another world.</summary>
    internal AudioClip(AudioClip other) => (file, samples, Channels, Rate, Frames) =
        (other.file, other.samples, other.Channels, other.Rate, other.Frames);

    public int Channels { get; }

    /// <summary>Moments in a second.</summary>
    public int Rate { get; }

    /// <summary>Number of moments.</summary>
    public int Frames { get; }

    public float Length => Frames / (float)Rate;

    /// <summary>The whole wave, which begins to be unpacked when somebody first asks for it.</summary>
    internal Task<short[]> Samples => samples.Value;

    /// <summary>Reads a long clip while it plays; others play from their samples.</summary>
    internal Tape? Open(bool loops) => file is null ? null : new(file, Frames, loops);

    /// <summary>A broken file is silent, and the log tells why.</summary>
    short[] Unpack(byte[] file)
    {
        try
        {
            return VorbisFile.Unpack(file);
        }
        catch (Exception error)
        {
            World.CurrentOrNone?.Logger.Exception(error, this);
            return new short[Frames * Channels];
        }
    }

    /// <summary>The whole wave, to be drawn and measured.</summary>
    public ReadOnlySpan<short> AsSpan() => file is null ? Samples.GetAwaiter().GetResult() : VorbisFile.Unpack(file);

    protected override void OnUnload() => (file, samples) = (null, new(Task.FromResult<short[]>([])));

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
        var copy = new MemoryStream();
        data.CopyTo(copy);
        var file = copy.ToArray();
        if (file.AsSpan().StartsWith("OggS"u8)) return new(file);
        if (file.AsSpan().StartsWith("RIFF"u8)) return WavFile.Read(new MemoryStream(file));
        throw new InvalidDataException("This is neither an Ogg Vorbis nor a WAV file.");
    }

    internal static short ToShort(float sample) => (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
