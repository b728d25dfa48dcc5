namespace Engine.Sound;

/// <summary>
/// What all sounds of one source have in common. Written by the world, read by the mixer at any time.
/// </summary>
sealed class Emitter
{
    public float Volume = 1, Pitch = 1;

    /// <summary>How much of it reaches each ear from where it is.</summary>
    public float Left = 1, Right = 1;

    public MixerGroup Group = MixerGroup.GameSfx;
    public bool IsPaused;

    // Kept by the mixer:
    public int Playing;
    public Voice? Main;
}

/// <summary>One sound while it plays. The mixer has a fixed number of them.</summary>
sealed class Voice
{
    /// <summary>A gain changes by at most this much in a block, so that nothing clicks when it is switched.</summary>
    const float Slope = 0.25f;

    AudioClip? packed; // until its samples are there
    short[] samples = [];
    Tape? tape;
    int channels, total, first, wait; // of a tape only some samples are here, from the first on
    float volume, left, right;
    double place, pace;
    bool loops, ending, isPatient;

    public Emitter? Emitter { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public double Time { get; private set; }

    public bool IsFree => Emitter is null;
    public float Loudness => loops || wait > 0 ? float.PositiveInfinity : left < 0 ? volume * 2 : left + right;

    /// <param name="isPatient">Waits for samples that are not there yet; others go on in silence, and begin a moment later.</param>
    public void Start(Emitter emitter, AudioClip clip, Tape? tape, float volume, bool loops, int wait, double from, bool isPatient)
    {
        (Emitter, this.volume, this.loops, this.wait, this.isPatient) = (emitter, volume, loops, wait, isPatient);
        (packed, samples, this.tape, first) = (tape is null ? clip : null, [], tape, 0);
        (channels, total, pace) = (clip.Channels, clip.Frames, clip.Rate / (double)Mixer.Rate);
        (place, Time, ending) = (clip.Frames > 0 ? from * clip.Rate % clip.Frames : 0, from, false);
        left = right = -1; // starts at full strength: a blow keeps its edge
    }

    /// <summary>Falls silent within a few milliseconds.</summary>
    public void Stop()
    {
        if (ending) return;
        ending = true;
        Emitter!.Playing--;
        if (Emitter.Main == this) Emitter.Main = null;
    }

    public void Free()
    {
        Stop();
        (Emitter, packed, tape) = (null, null, null);
        samples = [];
    }

    /// <summary>
    /// Adds the next stretch of the sound to a stereo block, or only goes on by its length when there is none. False at
    /// its end.
    /// </summary>
    public bool Play(Span<float> block, int frames, float groupGain)
    {
        var emitter = Emitter!;
        var still = ending || emitter.IsPaused;
        var gain = still ? 0 : emitter.Volume * volume * groupGain;
        var slope = block.IsEmpty ? float.PositiveInfinity : Slope;
        var newLeft = Approach(left, gain * emitter.Left, slope);
        var newRight = Approach(right, gain * emitter.Right, slope);
        var from = (Left: left < 0 ? newLeft : left, Right: right < 0 ? newRight : right);
        (left, right) = (newLeft, newRight);
        if (still && (block.IsEmpty || from.Left + from.Right <= 0)) return !ending;

        var start = Math.Min(wait, frames);
        wait -= start;
        if (start == frames) return !ending;

        if (total == 0) return false;
        if (!block.IsEmpty && !IsUnpacked()) return !ending;
        var step = pace * Math.Max(0, emitter.Pitch);
        if (!block.IsEmpty && from.Left + from.Right + left + right > 0)
            Mix(block[(start * 2)..(frames * 2)], step, from.Left, from.Right);
        place += step * (frames - start);
        for (; loops && place >= total; place -= total) tape?.Turn();
        Time = place / (pace * Mixer.Rate);
        return place < total;
    }

    bool IsUnpacked()
    {
        if (packed is null) return true;
        if (!isPatient && !packed.Samples.IsCompleted) return false;
        (samples, packed) = (packed.Samples.GetAwaiter().GetResult(), null);
        return true;
    }

    static float Approach(float from, float to, float slope) =>
        from < 0 ? to : from + Math.Clamp(to - from, -slope, slope);

    void Mix(Span<float> block, double step, float left, float right)
    {
        const float Scale = 1f / short.MaxValue;
        var steps = block.Length / 2;
        var (leftStep, rightStep) = ((this.left - left) / steps * Scale, (this.right - right) / steps * Scale);
        (left, right) = (left * Scale, right * Scale);
        var at = place;
        if (tape is not null)
        {
            tape.Hold((int)at - 1, (int)(at + step * steps) + 3);
            (samples, first) = (tape.Samples, tape.First);
        }
        for (var i = 0; i < block.Length; i += 2, at += step, left += leftStep, right += rightStep)
        {
            if (at >= total)
            {
                if (!loops) return;
                if (tape is null) at %= total;
            }
            var index = (int)at;
            var share = (float)(at - index);
            var isInside = tape is not null || (index > 0 && index + 2 < total);
            var one = Sample(index - first, 0, share, isInside);
            block[i] += left * one;
            block[i + 1] += right * (channels == 1 ? one : Sample(index - first, 1, share, isInside));
        }
    }

    /// <summary>The value between two samples, on a smooth curve through them and their neighbours.</summary>
    float Sample(int index, int channel, float share, bool isInside)
    {
        var i = index * channels + channel;
        float b = samples[i];
        if (share == 0) return b;
        var (a, c, d) = isInside
            ? (samples[i - channels], samples[i + channels], samples[i + 2 * channels])
            : (Near(index - 1, channel), Near(index + 1, channel), Near(index + 2, channel));
        var slope = (c - a) * 0.5f;
        var bend = a - 2.5f * b + 2 * c - 0.5f * d;
        var twist = (d - a) * 0.5f + 1.5f * (b - c);
        return ((twist * share + bend) * share + slope) * share + b;
    }

    /// <summary>A sample beyond the edge: silence, or the other end of a loop.</summary>
    short Near(int index, int channel) =>
        loops ? samples[(index + total) % total * channels + channel]
        : index >= 0 && index < total ? samples[index * channels + channel] : (short)0;
}
