using Engine.Sound;
using Models;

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

    readonly List<(AudioClip Clip, SceneObject Object)> _activeAudio = [];
    AudioManagerCallbackHandler? _callbackHandler;
    AudioSource? _musicAudioSource;

    /// <summary>Before the first scene.</summary>
    public static void FirstInitialize()
    {
        if (Instance is not { _callbackHandler: null } manager) return;
        manager._mixer = Mixer.Current;
        manager.LoadVolumeLevels();
        manager._musicAudioSource = new() { Group = MixerGroup.UIMusic };
        manager._callbackHandler = new();
        World.Current.Spawn(new SceneObject("Audio Manager Callback Handler")
        {
            manager._callbackHandler, new SceneObject("Music") { manager._musicAudioSource },
        }).KeepAcrossScenes();
    }

    /// <summary>Plays a clip on a sound object of its own. None while the player has switched sounds off.</summary>
    public AudioSource? PlayAudio(AudioClip? clip, PlayMode mode, float volume, float pitch, AudioMixerType type)
    {
        if (!clip.Exists() || !GeneralSettingsData.Data.OtherSoundsIsOn) return null;
        var source = NewSource(clip, (MixerGroup)type, volume);
        if (source is null) return null;
        (source.Pitch, source.Clip, source.Loops) = (pitch, clip, mode == PlayMode.Loop);
        source.Play();
        if (mode == PlayMode.Single) source.Self.DestroyAfter(clip.Length + 0.5f);
        return source;
    }

    public void PlayCardSpawnAudio(List<AudioClip?> clips, PlayMode mode, float volume, float pitch)
    {
        if (clips.Count > 0) PlayAudio(World.Current.ShowRandom.Pick(clips), mode, volume, pitch,
            AudioMixerType.GameSfx);
    }

    AudioSource? NewSource(AudioClip clip, MixerGroup group, float volume)
    {
        if (!_callbackHandler.Exists()) return null;
        _activeAudio.RemoveAll(static sound => sound.Object.IsDestroyed);
        var source = new AudioSource { Group = group, Volume = volume };
        var sound = new SceneObject("Audio") { source };
        _callbackHandler.Self.Add(sound);
        _activeAudio.Add((clip, sound));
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
        _callbackHandler!.StartRoutine(Repeat(source, next, waitMin, waitMax));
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

    // ---- Music ----

    /// <summary>Replaces the music; a missing clip leaves the present one.</summary>
    public void PlayMusic(AudioClip? clip, bool loop)
    {
        if (!clip.Exists() || !_musicAudioSource.Exists()) return;
        _musicAudioSource.Stop();
        (_musicAudioSource.Clip, _musicAudioSource.Loops) = (clip, loop);
        _musicAudioSource.Play();
    }

    public void PlayOverrideMusic(AudioClip? clip) => PlayMusic(clip, loop: false);

    public void StopMusic() => _musicAudioSource.OrNone()?.Stop();

    /// <summary>The source while it plays the menu's music, which some screens turn down.</summary>
    public AudioSource? MainMenuMusicSource => _musicAudioSource.OrNone() is { Clip: { } clip } source
        && ReferenceEquals(clip,
            AudioData.Instance?.GetGameStateAudioBundle(GameState.MenuState)?.StateMusicReference?.Find<AudioClip>())
            ? source : null;

    // ---- Ends ----

    public void StopAllActiveSounds() => Stop(static _ => true);
    public void StopAudio(string clipName) => Stop(clip => clip.Name == clipName);
    public void StopAudio(AudioClip clip) => Stop(other => ReferenceEquals(other, clip));

    void Stop(Predicate<AudioClip> which)
    {
        foreach (var (clip, sound) in _activeAudio.ToArray())
            if (which(clip) && !sound.IsDestroyed) sound.Destroy();
        _activeAudio.RemoveAll(static sound => sound.Object.IsDestroyed);
    }
}
