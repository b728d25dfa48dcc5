using NVorbis;

namespace Engine.Sound;

/// <summary>
/// A long clip while one voice plays it: it is read as it is heard, a moment ahead, and only what is needed stays. A loop
/// goes on behind its end as if the clip were there once more.
/// </summary>
sealed class Tape(byte[] file, int total, bool loops)
{
    /// <summary>Read at once, so that most blocks of sound read nothing.</summary>
    const int Ahead = 2048;
    const int FirstPage = 16384, LastPages = 32768;

    VorbisReader reader = new(new MemoryStream(file));
    float[] buffer = [];
    int next; // the frame of the clip that the reader is at
    int end; // the first frame that has not been read

    /// <summary>The frames that are here, and the first of them.</summary>
    public short[] Samples { get; private set; } = [];
    public int First { get; private set; }

    /// <summary>Makes the frames up to another one available. Those before them may go.</summary>
    public void Hold(int from, int to)
    {
        if (from < First || from > end) Seek(from);
        if (to <= end) return;
        var channels = reader.Channels;
        to += Ahead;
        if (Samples.Length < (to - from) * channels)
        {
            var larger = new short[(to - from) * channels];
            Samples.AsSpan((from - First) * channels, (end - from) * channels).CopyTo(larger);
            Samples = larger;
        }
        else Samples.AsSpan((from - First) * channels, (end - from) * channels).CopyTo(Samples);
        First = from;
        for (; end < to; end += Read(Samples.AsSpan((end - First) * channels, (to - end) * channels)) / channels) { }
    }

    /// <summary>The voice has begun the next round of its loop, and counts anew.</summary>
    public void Turn() => (First, end) = (First - total, end - total);

    void Seek(int frame)
    {
        (First, end, next) = (frame, frame, Math.Clamp(loops ? Math.Max(0, frame) % total : frame, 0, total));
        GoTo(next);
    }

    /// <summary>The reader finds places only from the second page to the last but some.</summary>
    void GoTo(int frame)
    {
        var start = Math.Min(frame, total - LastPages);
        if (start < FirstPage) (reader, start) = (new(new MemoryStream(file)), 0);
        else reader.SeekTo(start);
        if (frame > start) reader.ReadSamples(new float[(frame - start) * reader.Channels]);
    }

    /// <summary>The next samples, at least one frame of them, and how many. Before a clip, and behind one that doesn't loop, is silence.</summary>
    int Read(Span<short> into)
    {
        var channels = reader.Channels;
        if (loops && next == total) GoTo(next = 0);
        if (end < 0) return Silence(into, -end * channels);
        if (next == total) return Silence(into, into.Length);
        var left = Math.Min(into.Length, (total - next) * channels);
        if (buffer.Length < left) buffer = new float[left];
        var count = reader.ReadSamples(buffer, 0, left);
        if (count == 0) count = Silence(into, left); // a file may be shorter than it says
        else for (var i = 0; i < count; i++) into[i] = AudioClip.ToShort(buffer[i]);
        next += count / channels;
        return count;
    }

    static int Silence(Span<short> into, int count)
    {
        count = Math.Min(into.Length, count);
        into[..count].Clear();
        return count;
    }
}
