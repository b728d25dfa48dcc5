namespace GameCore;

/// <summary>Settings of the device, whoever is signed in on it.</summary>
public sealed class CommonSettings
{
    public bool AllowDownloads;
    public float musicVolume;
    public float otherVolume;

    public CommonSettings Clone() => (CommonSettings)MemberwiseClone();
}

/// <summary>Keeps the one <see cref="CommonSettings"/>, which starts as a copy of the shipped defaults.</summary>
public sealed class CommonSettingsManager : ScriptableSingleton<CommonSettingsManager>
{
    const string Key = "CommonSettings";

    sealed class State
    {
        public CommonSettings? _commonSettingsInstance;
    }

    public CommonSettings defaultSettings = new();

    public static CommonSettings CommonSettingsInstance
    {
        get => World.Current.Slot<State>()._commonSettingsInstance ??=
            SaveStore.Current.Load<CommonSettings>(Key) ?? First();
        set => World.Current.Slot<State>()._commonSettingsInstance = value;
    }

    static CommonSettings First()
    {
        var first = Instance.defaultSettings.Clone();
        SaveStore.Current.Save(Key, first);
        return first;
    }

    public void SaveCommonSettings() => SaveStore.Current.Save(Key, CommonSettingsInstance);
}
