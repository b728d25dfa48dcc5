namespace Engine.Sound;

/// <summary>
/// Plays sounds: one clip of its own, and any number of single ones over it. All of them follow its volume and pitch.
/// </summary>
public sealed class AudioSource : Scenelet
{
    readonly Emitter emitter = new();

    public AudioClip? Clip { get; set; }
    public bool Loops { get; set; }

    /// <summary>Starts with its object.</summary>
    public bool PlaysAtStart { get; set; }

    public MixerGroup Group
    {
        get => emitter.Group;
        set => emitter.Group = value;
    }

    public float Volume
    {
        get => emitter.Volume;
        set => emitter.Volume = Math.Clamp(value, 0, 1);
    }

    /// <summary>How fast clips play, and so how high they sound.</summary>
    public float Pitch
    {
        get => emitter.Pitch;
        set => emitter.Pitch = Math.Max(0, value);
    }

    /// <summary>
    /// Gives the source a place: it is heard from its side, in full up to this distance and half as loud at twice as
    /// much. At 0 it is heard alike from everywhere.
    /// </summary>
    public float MinDistance { get; set; }

    /// <summary>Whether anything of it is to be heard, or will be after its delay.</summary>
    public bool IsPlaying => emitter is { Playing: > 0, IsPaused: false };

    /// <summary>How far its own clip has played, in seconds.</summary>
    public float Time => (float)(emitter.Main?.Time ?? 0);

    /// <summary>Plays the source's clip after some seconds of real time, from its start or so many seconds into it.</summary>
    public void Play(double delay = 0, double from = 0)
    {
        emitter.IsPaused = false;
        if (Clip is { } clip) Play(clip, 1, Loops, delay, isMain: true, from);
    }

    /// <summary>Plays a clip once, over whatever is playing.</summary>
    public void PlayOnce(AudioClip? clip, float volume = 1)
    {
        if (clip is not null) Play(clip, volume, loops: false, 0, isMain: false);
    }

    void Play(AudioClip clip, float volume, bool loops, double delay, bool isMain, double from = 0)
    {
        if (!IsActive || clip.IsDestroyed) return;
        Place();
        Mixer.Of(World).Play(emitter, clip, volume, loops, delay, isMain, from);
    }

    /// <summary>Ends everything that the source plays.</summary>
    public void Stop()
    {
        if (emitter.Playing > 0) Mixer.Of(World).Stop(emitter);
    }

    public void Pause() => emitter.IsPaused = true;
    public void Resume() => emitter.IsPaused = false;

    protected override void OnEnabled()
    {
        if (PlaysAtStart) Play();
    }

    protected override void OnLateUpdate()
    {
        if (MinDistance > 0 && emitter.Playing > 0) Place();
    }

    protected override void OnDisabled() => Stop();

    void Place()
    {
        var ears = Mixer.Of(World).Listener.OrNone();
        if (MinDistance <= 0 || ears is null)
        {
            emitter.Left = emitter.Right = 1;
            return;
        }
        var way = Self.Position - ears.Position;
        var distance = Math.Max(way.Length(), MinDistance);
        var side = Vector3.Dot(way, ears.Right) / distance;
        var strength = MinDistance / distance;
        emitter.Left = strength * (1 - 0.8f * Math.Max(0, side)); // the far ear still hears a little
        emitter.Right = strength * (1 - 0.8f * Math.Max(0, -side));
    }
}
