using Engine.Sound;

namespace GameCore.Audio;

/// <summary>The levels of the mixer's groups, each named like the level that it changes.</summary>
public enum MixerGroupVolumeNames { UIMusicVolume, UISfxVolume, GameMusicVolume, GameSfxVolume }

/// <summary>From the player's two sliders to the levels of the four groups, in decibels.</summary>
public sealed partial class AudioManager
{
    /// <summary>The smallest share, which is silence.</summary>
    public const float MinVolume = 0.0001f;
    const float Silence = -80;

    static readonly MixerGroupVolumeNames[] groups = Enum.GetValues<MixerGroupVolumeNames>();

    readonly float[] levels = new float[groups.Length], beforeMute = new float[groups.Length];
    readonly Routine?[] fades = new Routine?[groups.Length];
    Mixer? _mixer;

    /// <summary>Shares from <see cref="MinVolume"/> to 1.</summary>
    public float MusicVolume { get; set; } = 1;
    public float SFXVolume { get; set; } = 1;
    public bool IsMuted { get; set; }

    static bool IsMusic(MixerGroupVolumeNames group) =>
        group is MixerGroupVolumeNames.UIMusicVolume or MixerGroupVolumeNames.GameMusicVolume;

    public void LoadVolumeLevels()
    {
        ChangeSoundVolume(GeneralSettingsData.Data.OtherSoundVolume);
        ChangeMusicVolume(GeneralSettingsData.Data.MusicVolume);
    }

    public void ChangeSoundVolume(float share)
    {
        SFXVolume = Sound(share);
        SetGroupVolumes();
    }

    public void ChangeMusicVolume(float share)
    {
        MusicVolume = Sound(share);
        SetGroupVolumes();
    }

    /// <summary>A damaged record must not make the mixer's levels endless.</summary>
    static float Sound(float share) => float.IsNaN(share) ? MinVolume : Math.Clamp(share, MinVolume, 1);

    public void SetGroupVolumes()
    {
        if (_mixer is null || IsMuted) return;
        foreach (var group in groups)
        {
            fades[(int)group]?.Stop(); // it would go on pulling
            levels[(int)group] = 20 * MathF.Log10(Sound(IsMusic(group) ? MusicVolume : SFXVolume));
            Write(group, levels[(int)group]);
        }
    }

    void Write(MixerGroupVolumeNames group, float level) => _mixer![group.ToString()] = level;
    float Read(MixerGroupVolumeNames group) => _mixer![group.ToString()];

    /// <summary>Silences all groups. The player's shares stay as they are.</summary>
    public void MuteAudios()
    {
        if (_mixer is null || IsMuted) return;
        foreach (var group in groups)
        {
            beforeMute[(int)group] = Read(group);
            Write(group, Silence);
        }
        IsMuted = true;
    }

    public void UnMuteAudios()
    {
        if (_mixer is null || !IsMuted) return;
        IsMuted = false;
        foreach (var group in groups) Write(group, beforeMute[(int)group]);
    }

    // ---- Fades, in steps of a decibel ----

    public void FadeOutVolume(MixerGroupVolumeNames group, float duration) =>
        Fade(group, duration, static (_, _) => Silence);

    /// <summary>Up to where the player's share wants the group.</summary>
    public void FadeInVolume(MixerGroupVolumeNames group, float duration) =>
        Fade(group, duration, static (manager, group) => manager.levels[(int)group]);

    void Fade(MixerGroupVolumeNames group, float duration, Func<AudioManager, MixerGroupVolumeNames, float> target)
    {
        if (!_callbackHandler.Exists() || _mixer is null) return;
        if (IsMusic(group)) fades[(int)group]?.Stop(); // only one at a time may pull at the music
        fades[(int)group] = _callbackHandler.StartRoutine(FadeTo(group, duration, target(this, group)));
    }

    IEnumerator<Wait> FadeTo(MixerGroupVolumeNames group, float duration, float target)
    {
        var level = Read(group);
        var (way, step) = (MathF.Sign(target - level), duration / MathF.Abs(target - level));
        while (way != 0 && (target - level) * way > 0)
        {
            if (IsMuted)
            {
                Write(group, Silence);
                yield break;
            }
            level = way > 0 ? Math.Min(level + 1, target) : Math.Max(level - 1, target);
            Write(group, level);
            yield return Wait.RealSeconds(step);
        }
    }
}
