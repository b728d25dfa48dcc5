namespace Engine.Sound;

/// <summary>Where a sound belongs: each group has a level of its own.</summary>
public enum MixerGroup { UISfx, GameSfx, UIMusic, GameMusic }

/// <summary>
/// Mixes all sounds of a world. Whoever plays or records them calls <see cref="Render"/> from any thread; while nobody
/// does, the world's own time moves the sounds on, so that they end when they should on a server too.
/// </summary>
public sealed class Mixer
{
    /// <summary>Moments in a second; each has a sample for the left and one for the right.</summary>
    public const int Rate = 48000;

    internal const int Block = 64;
    const int Voices = 64;
    const float Silence = -80;

    static readonly string[] levelNames = ["UISfxVolume", "GameSfxVolume", "UIMusicVolume", "GameMusicVolume"];

    readonly Lock gate = new();
    readonly Voice[] voices = new Voice[Voices];
    readonly float[] levels = new float[levelNames.Length], gains = [1, 1, 1, 1];
    readonly float[] block = new float[Block * 2];
    readonly Limiter limiter = new();
    int used = Block * 2; // samples of the block that have gone out
    double owed; // frames that the world's time has passed and the sounds have not
    World? world;

    public Mixer()
    {
        for (var i = 0; i < voices.Length; i++) voices[i] = new();
    }

    public static Mixer Current => Of(World.Current);

    public static Mixer Of(World world)
    {
        var mixer = world.Slot<Mixer>();
        if (mixer.world is null)
        {
            mixer.world = world;
            world.On(Phase.Layout, mixer.KeepTime);
        }
        return mixer;
    }

    /// <summary>Set by whoever takes the sound.</summary>
    public bool IsHeard { get; set; }

    /// <summary>Where the player's ears are; sounds with a place are heard from there.</summary>
    public SceneObject? Listener { get; set; }

    /// <summary>
    /// The level of a group in decibels, by its name: "UIMusicVolume", "GameSfxVolume". -80 is silence.
    /// </summary>
    public float this[string level]
    {
        get => Find(level) is >= 0 and var group ? levels[group] : Silence;
        set
        {
            if (Find(level) is not (>= 0 and var group)) return;
            levels[group] = value;
            gains[group] = value > Silence ? MathF.Pow(10, value / 20) : 0;
        }
    }

    int Find(string level)
    {
        var group = Array.IndexOf(levelNames, level);
        if (group < 0) world?.Logger.Warning($"The mixer has no level \"{level}\".");
        return group;
    }

    // ---- For sources ----

    internal void Play(Emitter emitter, AudioClip clip, float volume, bool loops, double delay, bool isMain,
        double from = 0)
    {
        var tape = clip.Open(loops); // takes its time, which others needn't wait for
        if (IsHeard && tape is null) _ = clip.Samples;
        lock (gate)
        {
            if (isMain) emitter.Main?.Stop();
            if (FreeVoice() is not { } voice) return;
            voice.Start(emitter, clip, tape, volume, loops, (int)(delay * Rate), from, isPatient: world is { IsRealTime: false });
            emitter.Playing++;
            if (isMain) emitter.Main = voice;
        }
    }

    internal void Stop(Emitter emitter)
    {
        lock (gate)
        {
            foreach (var voice in voices)
                if (voice.Emitter == emitter) voice.Stop();
        }
    }

    /// <summary>One that rests, or else the one that will be missed least.</summary>
    Voice? FreeVoice()
    {
        var faintest = voices[0];
        foreach (var voice in voices)
        {
            if (voice.IsFree) return voice;
            if (voice.Loudness < faintest.Loudness) faintest = voice;
        }
        if (float.IsPositiveInfinity(faintest.Loudness)) return null;
        faintest.Free();
        return faintest;
    }

    // ---- Time ----

    /// <summary>Fills a buffer with the next stretch of sound, left and right in turn, each from -1 to 1.</summary>
    public void Render(Span<float> samples)
    {
        while (samples.Length > 0)
        {
            if (used == block.Length)
            {
                Array.Clear(block);
                PlayAll(block, Block);
                limiter.Process(block);
                used = 0;
            }
            var count = Math.Min(samples.Length, block.Length - used);
            block.AsSpan(used, count).CopyTo(samples);
            samples = samples[count..];
            used += count;
        }
    }

    void KeepTime()
    {
        if (IsHeard) return;
        owed += world!.Time.RealDelta * Rate;
        PlayAll([], (int)owed);
        owed -= (int)owed;
    }

    void PlayAll(Span<float> into, int frames)
    {
        lock (gate)
        {
            foreach (var voice in voices)
                if (voice.Emitter is { } emitter && !voice.Play(into, frames, gains[(int)emitter.Group])) voice.Free();
        }
    }
}
