using Engine.Sound;

namespace GameCore.Audio;

/// <summary>Hosts the sounds and timed routines of the manager, which has no place in a scene of its own.</summary>
public sealed class AudioManagerCallbackHandler : Scenelet;

/// <summary>
/// Plays every sound that belongs to no unit: clicks, jingles, ambience and the one piece of music. All of them outlive
/// the scene that they were started in.
/// </summary>
public sealed partial class AudioManager : ScriptableSingleton<AudioManager>
{
    public enum AudioMixerType { UISfx, GameSfx, UIMusic, GameMusic }
    public enum PlayMode { Single, Loop }

    const float FirstRandomAmbienceVolume = 0.65f;

    readonly List<ActiveSound> _activeAudio = [];
    AudioManagerCallbackHandler? _callbackHandler;

    /// <param name="Repeats">Plays an ambience again and again.</param>
    readonly record struct ActiveSound(AudioClip Clip, SceneObject Object, Routine? Repeats = null);

    /// <summary>Before the first scene.</summary>
    public static void FirstInitialize()
    {
        if (Instance is not { _callbackHandler: null } manager) return;
        manager._mixer = Mixer.Current;
        manager.LoadVolumeLevels();
        manager._musicAudioSource = NewMusicSource();
        manager._callbackHandler = new();
        World.Current.Spawn(new SceneObject("Audio Manager Callback Handler")
        {
            manager._callbackHandler, new SceneObject("Music") { manager._musicAudioSource },
        }).KeepAcrossScenes();
    }

    /// <summary>Plays a clip on a sound object of its own. None while the player has switched sounds off.</summary>
    public AudioSource? PlayAudio(AudioClip? clip, PlayMode mode, float volume, float pitch, AudioMixerType type) =>
        PlayAudio(clip, mode, volume, pitch, type, place: null);

    AudioSource? PlayAudio(AudioClip? clip, PlayMode mode, float volume, float pitch, AudioMixerType type,
        Vector3? place)
    {
        if (!clip.Exists() || !GeneralSettingsData.Data.OtherSoundsIsOn) return null;
        var source = NewSource(clip, (MixerGroup)type, volume, place);
        if (source is null) return null;
        (source.Pitch, source.Clip, source.Loops) = (pitch, clip, mode == PlayMode.Loop);
        source.Play();
        if (mode == PlayMode.Single) source.Self.DestroyAfter(clip.Length + 0.5f);
        return source;
    }

    /// <summary>A sound of the interface, as nearly all are played.</summary>
    public static AudioSource? Play(AudioClip? clip, float volume = 1) =>
        Instance?.PlayAudio(clip, PlayMode.Single, volume, 1, AudioMixerType.UISfx);

    /// <summary>Something that happens on the field, and is heard from there.</summary>
    public static void PlayAt(AudioClip? clip, Vector3 place, float volume = 1)
    {
        if (!World.Current.Slot<RecentSounds>().IsNew(clip)) return;
        var pitch = World.Current.ShowRandom.Range(0.94f, 1.06f);
        Instance?.PlayAudio(clip, PlayMode.Single, volume, pitch, AudioMixerType.GameSfx, place);
    }

    public void PlayCardSpawnAudio(List<AudioClip> clips, PlayMode mode, float volume, float pitch)
    {
        if (clips.Count > 0) PlayAudio(World.Current.ShowRandom.Pick(clips), mode, volume, pitch,
            AudioMixerType.GameSfx);
    }

    AudioSource? NewSource(AudioClip clip, MixerGroup group, float volume, Vector3? place = null)
    {
        if (!_callbackHandler.Exists()) return null;
        _activeAudio.RemoveAll(static sound => sound.Object.IsDestroyed);
        var source = new AudioSource
        {
            Group = group, Volume = volume, MinDistance = place is null ? 0 : RecentSounds.FullDistance,
        };
        var sound = new SceneObject("Audio") { source };
        sound.LocalPosition = place ?? default;
        _callbackHandler.Self.Add(sound);
        _activeAudio.Add(new(clip, sound));
        return source;
    }

    // ---- Ambience ----

    /// <summary>Repeats a clip, each time after its own length and some seconds more.</summary>
    public void PlayAmbientWithRoutine(AudioClip? clip, float waitMin, float waitMax, float volume)
    {
        if (clip.Exists()) StartAmbience(clip, () => clip, waitMin, waitMax, volume);
    }

    public void PlayRandomAmbientWithRoutine(List<AudioClip?>? clips, float waitMin, float waitMax)
    {
        if (Pick() is { } first) StartAmbience(first, Pick, waitMin, waitMax, FirstRandomAmbienceVolume);

        AudioClip? Pick() => clips is { Count: > 0 } ? World.Current.ShowRandom.Pick(clips).OrNone() : null;
    }

    void StartAmbience(AudioClip first, Func<AudioClip?> next, float waitMin, float waitMax, float volume)
    {
        if (NewSource(first, MixerGroup.GameSfx, volume) is not { } source) return;
        source.PlayOnce(first);
        _activeAudio[^1] = _activeAudio[^1] with { Repeats = _callbackHandler!.StartRoutine(Repeat(source, next, waitMin, waitMax)) };
    }

    IEnumerator<Wait> Repeat(AudioSource source, Func<AudioClip?> next, float waitMin, float waitMax)
    {
        while (next() is { } clip)
        {
            yield return Wait.Seconds(clip.Length + World.Current.ShowRandom.Range(waitMin, waitMax));
            if (!source.Exists()) yield break;
            source.Volume = SFXVolume;
            source.PlayOnce(clip);
        }
    }

    /// <summary>Ends the repeats, and the fades with them. What sounds just now sounds on.</summary>
    public void StopAllAmbientSounds() => _callbackHandler.OrNone()?.StopAllRoutines();

    // ---- Ends ----

    public void StopAllActiveSounds() => Stop(static _ => true);
    public void StopAudio(string clipName) => Stop(clip => clip.Name == clipName);
    public void StopAudio(AudioClip clip) => Stop(other => ReferenceEquals(other, clip));

    void Stop(Predicate<AudioClip> which)
    {
        foreach (var (clip, sound, repeats) in _activeAudio.ToArray())
        {
            if (!which(clip) || sound.IsDestroyed) continue;
            sound.Destroy();
            repeats?.Stop(); // else it would hold the clip until its next turn
        }
        _activeAudio.RemoveAll(static sound => sound.Object.IsDestroyed);
    }
}
