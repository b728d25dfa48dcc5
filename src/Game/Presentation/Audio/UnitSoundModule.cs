using Engine.Sound;
using GameCore.Tutorial;

namespace GameCore.Audio;

/// <summary>Lets a unit be heard. It picks one of the sounds that its profile has for what happens.</summary>
public sealed class UnitSoundModule : Scenelet
{
    public UnitAudioProfile? usedUnitAudioProfile;

    public AudioSource? UnitAudioSource { get; private set; }

    protected override void OnCreated()
    {
        if (Architecture.IsStandaloneServer)
        {
            Enabled = false;
            return;
        }
        UnitAudioSource = Get<AudioSource>();
        if (usedUnitAudioProfile is { } profile)
        {
            if (UnitAudioSource is { } source) source.Group = profile.usedMixerGroup;
        }
        else Log.Error($"Unit Named {Name} doesn't have a referenced audio profile");
    }

    protected override void OnEnabled()
    {
        ClientMatchManager.MatchEnded += StopSound;
        TutorialManager.TutorialPause += PauseSound;
        TutorialManager.TutorialContinue += ContinueSounds;
    }

    protected override void OnDisabled()
    {
        ClientMatchManager.MatchEnded -= StopSound;
        TutorialManager.TutorialPause -= PauseSound;
        TutorialManager.TutorialContinue -= ContinueSounds;
    }

    public void PlayInitialSound() => PlayOnce(static profile => profile.GetInitialSounds());
    public void PlayIdleSound() => PlayOnce(static profile => profile.GetIdleSounds());
    public void PlayPrimaryAttackSound() => PlayOnce(static profile => profile.GetPrimaryAttackSounds());
    public void PlaySecondaryAttackSound() => PlayOnce(static profile => profile.GetSecondaryAttackSounds());
    public void PlayPrimaryAttackHitSound() => PlayOnce(static profile => profile.GetPrimaryAttackHitSounds());
    public void PlaySecondaryAttackHitSound() => PlayOnce(static profile => profile.GetSecondaryAttackHitSounds());
    public void PlayJumpSound() => PlayOnce(static profile => profile.GetJumpSounds());
    public void PlayFallDamageSound() => PlayOnce(static profile => profile.GetFallDamageSounds());
    public void PlayFootStepsSound() => PlayOnce(static profile => profile.GetFootStepSounds());
    public void PlayMoveSound() => PlayLooped(static profile => profile.GetMoveSounds());
    public void PlayPrimaryAttackSoundLoop() => PlayLooped(static profile => profile.GetPrimaryAttackSounds());

    /// <summary>On an object of its own, since the unit is about to go.</summary>
    public void PlayDestroySound() => AudioManager.Instance?.PlayAudio(Pick(static profile => profile.GetDeathSounds()),
        AudioManager.PlayMode.Single, 1, 1, AudioManager.AudioMixerType.UISfx);

    /// <summary>Of a spell, which goes on its way, or is gone, before its sounds end.</summary>
    public void PlayCast() => AudioManager.PlayAt(Pick(static profile => profile.GetInitialSounds()), Self.Position);
    public void PlayBlast(Vector3 place) =>
        AudioManager.PlayAt(Pick(static profile => profile.GetPrimaryAttackHitSounds()), place);

    AudioClip? Pick(Func<UnitAudioProfile, List<AudioClip?>> sounds)
    {
        if (usedUnitAudioProfile is not { } profile || Architecture.IsStandaloneServer
            || !GeneralSettingsData.Data.OtherSoundsIsOn) return null;
        return sounds(profile) is { Count: > 0 } clips ? World.ShowRandom.Pick(clips).OrNone() : null;
    }

    void PlayOnce(Func<UnitAudioProfile, List<AudioClip?>> sounds)
    {
        if (UnitAudioSource.Exists() && Pick(sounds) is { } clip && World.Slot<RecentSounds>().IsNew(clip))
            UnitAudioSource.PlayOnce(clip);
    }

    void PlayLooped(Func<UnitAudioProfile, List<AudioClip?>> sounds)
    {
        if (!UnitAudioSource.Exists() || Pick(sounds) is not { } clip) return;
        (UnitAudioSource.Clip, UnitAudioSource.Loops) = (clip, true);
        (UnitAudioSource.Pitch, UnitAudioSource.Volume) =
            (World.ShowRandom.Range(0.9f, 1.1f), usedUnitAudioProfile!.unitAudioSourceVolume);
        UnitAudioSource.Play();
    }

    /// <summary>Ends whatever the unit plays, the sound of its moving too.</summary>
    public void StopIdleSound() => UnitAudioSource.OrNone()?.Stop();

    /// <summary>After <see cref="StopAllSounds"/>.</summary>
    public void BeHeardAgain()
    {
        if (UnitAudioSource.Exists() && usedUnitAudioProfile is { } profile) UnitAudioSource.Volume = profile.unitAudioSourceVolume;
    }

    /// <summary>Until the next looped sound the unit stays silent.</summary>
    public void StopAllSounds()
    {
        if (!UnitAudioSource.Exists()) return;
        UnitAudioSource.Stop();
        UnitAudioSource.Volume = 0;
    }

    /// <summary>The match is over: the unit is not heard again.</summary>
    public void StopSound()
    {
        UnitAudioSource.OrNone()?.Destroy();
        Destroy();
    }

    public void PauseSound() => UnitAudioSource.OrNone()?.Pause();
    public void ContinueSounds() => UnitAudioSource.OrNone()?.Resume();
}

/// <summary>Lets the clips of a unit's animator be heard.</summary>
public sealed class AnimationSoundEvent : Scenelet
{
    public UnitSoundModule? unitSoundModule;

    protected override void OnCreated() => Get<Animator>()?
        .On(nameof(PlayFootStepsSound), PlayFootStepsSound).On(nameof(PlayPrimaryAttackSound), PlayPrimaryAttackSound)
        .On(nameof(PlayJumpSound), PlayJumpSound).On(nameof(PlayFallDamageSound), PlayFallDamageSound);

    public void PlayFootStepsSound() => unitSoundModule.OrNone()?.PlayFootStepsSound();
    public void PlayPrimaryAttackSound() => unitSoundModule.OrNone()?.PlayPrimaryAttackSound();
    public void PlayJumpSound() => unitSoundModule.OrNone()?.PlayJumpSound();
    public void PlayFallDamageSound() => unitSoundModule.OrNone()?.PlayFallDamageSound();
}
