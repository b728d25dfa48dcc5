namespace GameCore.AdressableManagement;

/// <summary>Brings content onto the device, one set of labels at a time.</summary>
public sealed class AddressableAssetDownloader : PersistentAutoSingleton<AddressableAssetDownloader>
{
    public bool allowLogs = true;

    /// <summary>Whether content tells of its progress in the log.</summary>
    public static bool AllowLogs => Instance is { allowLogs: true };
}
