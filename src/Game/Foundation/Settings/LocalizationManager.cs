namespace _Scripts.GameCore;

/// <summary>Chooses the language of the interface and remembers the choice.</summary>
public sealed class LocalizationManager : ScriptableSingleton<LocalizationManager>
{
    /// <summary>Runs once the first scene has loaded.</summary>
    public static void Initialize() => Instance.SetDeviceLanguage();

    /// <summary>The language that the player chose once, else the device's.</summary>
    public void SetDeviceLanguage()
    {
        var chosen = GeneralSettingsData.Data.currentLanguage;
        ChangeLanguage(string.IsNullOrEmpty(chosen) ? DeviceManager.Instance.DeviceLanguage : chosen);
    }

    /// <summary>A language that the game does not speak changes nothing.</summary>
    public void ChangeLanguage(string language)
    {
        if (!Texts.Current.Locales.Contains(language)) return;
        Texts.Current.Locale = language;
        GeneralSettingsData.Data.currentLanguage = language;
        GeneralSettingsData.Data.Save();
    }

    public string GetLocalizedValue(string key) => Texts.Current[key];
}
