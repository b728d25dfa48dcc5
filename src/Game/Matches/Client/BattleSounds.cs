using Engine.Sound;

namespace GameCore.Multiplayer;

/// <summary>
/// Lets the music follow a match: its last minute, its overtime and its end. It also places the ears through which the
/// field is heard.
/// </summary>
public sealed class BattleSounds : Scenelet
{
    sealed class State
    {
        public BattleSounds? Running;
    }

    enum Mood { Calm, LastMinute, Overtime, TieBreaker }

    const float BlendSeconds = 1.5f, FadeSeconds = 1.6f;

    /// <summary>Above the near half of the field, so that one's own side is heard best.</summary>
    const float EarHeight = 9, EarsBack = 5;

    /// <summary>A card that can't be played.</summary>
    public const string Refusal = "sounds/interface/notEnoughEnergy";

    public static readonly string[] Needs = [Refusal];

    readonly Dictionary<AssetReference, ContentHandle<AudioClip>> loads = [];
    Mood mood;
    float energy = 1;
    bool hasEnded;

    static MatchMusic Music => AudioData.Instance.Match;

    protected override void OnStart()
    {
        World.Slot<State>().Running = this;
        foreach (var card in ClientPlayerManager.Deck)
            if (card.spawnAudios.Count == 0 && UISounds.Instance?.GetUseButtonSound() is { } slam) card.spawnAudios.Add(slam);
        Prepare(Music.LastMinute);
        Prepare(Music.Overtime);
        var isSecond = ClientPlayerManager.IsPlayer2;
        Mixer.Of(World).Listener = World.Spawn(new SceneObject("Ears").At(
            new(0, EarHeight, isSecond ? EarsBack : -EarsBack), new(0, isSecond ? 180 : 0, 0)));
    }

    protected override void OnEnabled()
    {
        ClientMatchManager.EnergyMultiplierChanged += Hurry;
        ClientMatchManager.MatchEnded += FadeOut;
    }

    protected override void OnDisabled()
    {
        ClientMatchManager.EnergyMultiplierChanged -= Hurry;
        ClientMatchManager.MatchEnded -= FadeOut;
    }

    protected override void OnDestroyed()
    {
        foreach (var load in loads.Values) load.Release();
        loads.Clear();
    }

    void Hurry(float multiplier) => energy = multiplier;

    protected override void OnUpdate()
    {
        if (hasEnded) return;
        var wanted = ClientMatchManager.StatusOfRound switch
        {
            RoundStatus.OverTime => Mood.Overtime,
            RoundStatus.TieBreaker => Mood.TieBreaker,
            _ => energy > 1 ? Mood.LastMinute : Mood.Calm,
        };
        if (wanted <= mood) return;
        mood = wanted;
        if (mood == Mood.LastMinute) With(Music.LastMinute, static clip => AudioManager.Instance.BlendMusic(clip, BlendSeconds));
        else With(Music.Overtime, static clip => Begin(clip, loops: true)); // the countdown has silenced what was before
    }

    void FadeOut()
    {
        hasEnded = true;
        AudioManager.Play(UISounds.Instance?.GetGameFinishedSignalSound());
        AudioManager.Instance?.FadeOutVolume(MixerGroupVolumeNames.UIMusicVolume, FadeSeconds);
    }

    /// <summary>The jingle of a match's end, and then what plays while the player looks at his rewards.</summary>
    public static void PlayEnd(bool? hasWon) => World.Current.Slot<State>().Running.OrNone()?.End(hasWon);

    /// <summary>The first, second and third crown of a side: each lands harder than the last.</summary>
    public static void PlayCrownHit(int crown) =>
        AudioManager.Play(UISounds.Instance?.GetCrownHitSounds().ElementAtOrDefault(crown));

    void End(bool? hasWon)
    {
        var (jingle, after) = hasWon switch
        {
            true => (Music.Victory, Music.AfterVictory),
            false => (Music.Defeat, Music.AfterDefeat),
            _ => (Music.Draw, Music.AfterDraw),
        };
        AudioManager.Play(hasWon switch
        {
            true => UISounds.Instance?.GetCheerPositiveSound(),
            false => UISounds.Instance?.GetCheerNegativeSound(),
            _ => UISounds.Instance?.GetCheeringSound(),
        }, 0.6f);
        Prepare(after);
        With(jingle, clip =>
        {
            Begin(clip, loops: false);
            Delay(clip.Length, () => With(after, static clip => Begin(clip, loops: true)));
        });
    }

    static void Begin(AudioClip clip, bool loops)
    {
        AudioManager.Instance.PlayMusic(clip, loops);
        AudioManager.Instance.SetGroupVolumes(); // it may have been faded out
    }

    /// <summary>Acts as soon as a clip is there, unless the match has been left by then.</summary>
    void With(AssetReference? music, Action<AudioClip> act)
    {
        if (Prepare(music) is not { } load) return;
        load.Completed += done =>
        {
            if (!IsDestroyed && done.Result is { } clip) act(clip);
        };
    }

    ContentHandle<AudioClip>? Prepare(AssetReference? music)
    {
        if (music is null) return null;
        return loads.TryGetValue(music, out var load) ? load : loads[music] = music.Load<AudioClip>();
    }
}
