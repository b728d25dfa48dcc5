public enum QualityType { Low, Medium, High }

/// <summary>What the player chose on this device.</summary>
public sealed class GeneralSettingsData : Saveable<GeneralSettingsData>
{
    public string? currentLanguage;
    public bool MusicIsOn = true;
    public bool OtherSoundsIsOn = true;
    public float MusicVolume = 0.55f;
    public float OtherSoundVolume = 0.85f;

    /// <summary>What a switch brings back.</summary>
    public float MusicVolumeWhenOn = 0.55f, OtherSoundVolumeWhenOn = 0.85f;

    /// <summary>A <see cref="global::QualityType"/>, or -1 as long as none was chosen.</summary>
    public int QualityLevel = -1;

    public QualityType QualityType => (QualityType)QualityLevel;
}
