using GameCore.AdressableManagement;

namespace GameCore.Audio;

/// <summary>The sounds of the interface, loaded once for the whole run.</summary>
public sealed class UISounds : ScriptableSingleton<UISounds>
{
    public List<AssetReference> sounds = [];

    public void LoadSounds()
    {
        foreach (var sound in sounds)
            AddressableManager.LoadInto(AddressableManager.LoadedUISounds, sound, "SplashScreen");
    }
}
