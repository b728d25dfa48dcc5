using Engine.Sound;

namespace GameCore.Audio;

/// <summary>Everything that a unit is heard with.</summary>
public sealed class UnitAudioProfile : Asset
{
    /// <summary>That of its looped sounds.</summary>
    public float unitAudioSourceVolume = 1;

    public List<AssetReference> idleSounds = [], deathSounds = [], initialSounds = [], primaryAttackSounds = [],
        primaryAttackHitSounds = [], secondaryAttackSounds = [], secondaryAttackHitSounds = [], jumpSounds = [],
        fallDamageSounds = [], footStepSounds = [], moveSounds = [];

    public MixerGroup usedMixerGroup = MixerGroup.GameSfx;

    /// <summary>Its loads have been started.</summary>
    public bool IsLoaded { get; private set; }

    public IEnumerable<AssetReference> AllSounds =>
    [
        .. idleSounds, .. deathSounds, .. initialSounds, .. primaryAttackSounds, .. primaryAttackHitSounds,
        .. secondaryAttackSounds, .. secondaryAttackHitSounds, .. jumpSounds, .. fallDamageSounds, .. footStepSounds,
        .. moveSounds,
    ];

    /// <summary>Whether some of them come with the motions of the model.</summary>
    public bool FollowsModel => footStepSounds.Count + jumpSounds.Count + fallDamageSounds.Count > 0;

    public void LoadAllSounds()
    {
        foreach (var sound in AllSounds) LoadSound(sound);
        IsLoaded = true;
    }

    public static Task LoadSound(AssetReference reference) =>
        AddressableManager.LoadInto(AddressableManager.LoadedAudioClips, reference, BattleScene.Name);

    public List<AudioClip?> GetIdleSounds() => Find(idleSounds, "Idle");
    public List<AudioClip?> GetDeathSounds() => Find(deathSounds, "DeathSound");
    public List<AudioClip?> GetInitialSounds() => Find(initialSounds, "InitialSound");
    public List<AudioClip?> GetPrimaryAttackSounds() => Find(primaryAttackSounds, "PrimaryAttack");
    public List<AudioClip?> GetPrimaryAttackHitSounds() => Find(primaryAttackHitSounds, "PrimaryAttackHit");
    public List<AudioClip?> GetSecondaryAttackSounds() => Find(secondaryAttackSounds, "SecondaryAttack");
    public List<AudioClip?> GetSecondaryAttackHitSounds() => Find(secondaryAttackHitSounds, "SecondaryAttackHit");
    public List<AudioClip?> GetJumpSounds() => Find(jumpSounds, "JumpSound");
    public List<AudioClip?> GetFallDamageSounds() => Find(fallDamageSounds, "FallDamageSound");
    public List<AudioClip?> GetFootStepSounds() => Find(footStepSounds, "FootStep");
    public List<AudioClip?> GetMoveSounds() => Find(moveSounds, "Move");

    static List<AudioClip?> Find(List<AssetReference> sounds, string label)
    {
        var found = new List<AudioClip?>(sounds.Count);
        foreach (var sound in sounds)
            if (AddressableManager.LoadedAudioClips.TryGetValue(sound, out var clip)) found.Add(clip);
            else Log.Error($"[UnitAudioProfile] '{label}' audio clip cannot be found in addressable dictionary");
        return found;
    }
}
