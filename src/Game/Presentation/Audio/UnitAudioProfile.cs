using GameCore.AdressableManagement;

namespace GameCore.Audio;

/// <summary>Everything that a unit is heard with.</summary>
public sealed class UnitAudioProfile : Asset
{
    public List<AssetReference> idleSounds = [], deathSounds = [], initialSounds = [], primaryAttackSounds = [],
        primaryAttackHitSounds = [], secondaryAttackSounds = [], secondaryAttackHitSounds = [], jumpSounds = [],
        fallDamageSounds = [], footStepSounds = [], moveSounds = [];

    public bool IsLoaded { get; private set; }

    public void LoadAllSounds()
    {
        List<AssetReference>[] all = [idleSounds, deathSounds, initialSounds, primaryAttackSounds,
            primaryAttackHitSounds, secondaryAttackSounds, secondaryAttackHitSounds, jumpSounds, fallDamageSounds,
            footStepSounds, moveSounds];
        foreach (var sound in all.SelectMany(list => list))
            AddressableManager.LoadInto(AddressableManager.LoadedAudioClips, sound, "GameScene");
        IsLoaded = true;
    }
}
