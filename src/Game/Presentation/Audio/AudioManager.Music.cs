using Engine.Sound;

namespace GameCore.Audio;

/// <summary>The one piece of music that plays.</summary>
public sealed partial class AudioManager
{
    /// <summary>The name of the menu's music, which some screens turn down.</summary>
    const string MenuMusic = "Music_Menu";

    AudioSource? _musicAudioSource;

    static AudioSource NewMusicSource(AudioClip? clip = null, bool loops = false) =>
        new() { Group = MixerGroup.UIMusic, Clip = clip, Loops = loops };

    /// <summary>Replaces the music; a missing clip leaves the present one.</summary>
    public void PlayMusic(AudioClip? clip, bool loop)
    {
        if (!clip.Exists() || !_musicAudioSource.Exists()) return;
        _musicAudioSource.Stop();
        (_musicAudioSource.Clip, _musicAudioSource.Loops) = (clip, loop);
        _musicAudioSource.Play();
    }

    public void PlayOverrideMusic(AudioClip? clip) => PlayMusic(clip, loop: false);

    /// <summary>
    /// Fades into another arrangement of the same piece without losing the beat. It goes on where the present one is.
    /// </summary>
    public void BlendMusic(AudioClip? clip, float seconds)
    {
        if (!clip.Exists() || !_musicAudioSource.Exists() || ReferenceEquals(_musicAudioSource.Clip, clip)) return;
        var (old, next) = (_musicAudioSource, NewMusicSource(clip, loops: true));
        next.Volume = 0;
        old.Self.Parent!.Add(new SceneObject("Music") { next });
        next.Play(from: old.Time);
        next.Self.Run(0, 1, seconds, share => next.Volume = MathF.Sqrt(share), Ease.Linear).RealTime();
        old.Self.Run(1, 0, seconds, share => old.Volume = MathF.Sqrt(share), Ease.Linear).RealTime()
            .Then(old.Self.Destroy);
        _musicAudioSource = next;
    }

    public void StopMusic() => _musicAudioSource.OrNone()?.Stop();

    /// <summary>The source while it plays the menu's music.</summary>
    public AudioSource? MainMenuMusicSource =>
        _musicAudioSource.OrNone() is { Clip.Name: MenuMusic } source ? source : null;
}
