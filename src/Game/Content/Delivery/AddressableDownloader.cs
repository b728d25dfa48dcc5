using PopupSystem;
using static GameCore.ServerConnectionManager;

namespace GameCore.AdressableManagement;

/// <summary>Keeps the catalogues up to date, and fetches large content once the player has allowed it.</summary>
public sealed class AddressableDownloader : PersistentAutoSingleton<AddressableDownloader>
{
    public const int byteToMbMultiplier = 1048576;

    const float Patience = 2;

    Func<DownloadStatus>? progress;
    bool isDownloading;
    string lastRequestedAssetKey = "";

    public event Action? OnDownloadPermissionNeeded, OnDownloadStart, OnDownloadComplete;

    /// <summary>Bytes of what was measured last.</summary>
    public float DownloadSize { get; private set; }

    public DownloadStatus DownloadPercent => isDownloading && progress is { } tell ? tell() : new((long)DownloadSize, 0);
    public static bool DownloadPermission => CommonSettingsManager.CommonSettingsInstance.AllowDownloads;
    public bool IsDownloading => isDownloading;

    protected override void OnCreated()
    {
        base.OnCreated();
        OnDownloadPermissionNeeded += OpenDownloaderInfoPopup;
        CatalogUpdateWithConnectionCheck();
    }

    public void Init() => CatalogUpdateWithConnectionCheck();
    public void CatalogUpdateWithConnectionCheck() => CheckServerConnection(UpdateCatalog);

    async void UpdateCatalog()
    {
        // What is in memory stays as it was: a newer edition is for the next start's splash, and this only looks for one there.
        if (isDownloading || World.Scenes.Active.Name != SplashScreen.Name) return;
        isDownloading = true;
        var names = await World.Content.FindCatalogueUpdates();
        if (names is { Count: > 0 })
        {
            var update = World.Content.UpdateCatalogues(names, clearUnused: true);
            await update;
            World.Logger.Info($"Catalog update: {update.Status}");
        }
        isDownloading = false;
    }

    public void UpdateGroup(string key) => CheckUpdateSize(key);
    public void CheckUpdatesForAddressablePack(string key) => CheckUpdateSize(key);
    public void ClearCachedAddressableGroup(string key) => World.Content.ClearFetched(key);
    public void KillRoutines() => StopAllRoutines();

    public void OpenDownloaderInfoPopup() =>
        _ = PopupManager.Show<DownloaderInfoPanel>(DownloaderInfoPanel.Key, ["Download.Question", DownloadSize]);

    async void CheckUpdateSize(string key)
    {
        lastRequestedAssetKey = key;
        World.Logger.Info("checking scene for update...");
        var size = await World.Content.MissingSize(key);
        World.Logger.Info($"Update size: {size / byteToMbMultiplier}");
        DownloadSize = size;
        if (size <= 0) World.Logger.Info("This asset has downloaded before");
        else StartRoutine(CheckAccess());
    }

    IEnumerator<Wait> CheckAccess()
    {
        if (!DownloadPermission)
        {
            World.Logger.Info("Request Download Permission");
            OnDownloadPermissionNeeded?.Invoke();
            yield return Wait.Until(static () => DownloadPermission);
        }
        CheckServerConnection(StartDownloadSequence, null, Patience, NoConnectionPanelType.NoConnectionForContent);
    }

    async void StartDownloadSequence()
    {
        World.Logger.Info("Update download started");
        var download = World.Content.Download(lastRequestedAssetKey);
        (isDownloading, progress) = (true, () => download.Download);
        OnDownloadStart?.Invoke();
        await download;
        isDownloading = false;
        World.Logger.Info($"download status: {download.Status}");
        PopupManager.Instance?.ClosePopup(DownloaderInfoPanel.Key);
        if (download.Status == LoadStatus.Succeeded) OnDownloadComplete?.Invoke();
        else TellFailure(download.Error);
    }

    /// <summary>The player can mend it; what has come stays, and the next visit of the menu goes on there.</summary>
    internal static void TellFailure(Exception? error)
    {
        if (error?.GetBaseException() is NoRoomException) Notice.Show("Download.NoRoom", "sign_cross");
        else NoConnectionPanel.Open(NoConnectionPanelType.NoConnectionForContent, 0);
    }
}

/// <summary>Fetches what the menu opens without: large content only when the player has allowed it.</summary>
public sealed class AddressableDownloaderMainsceneExtension : Scenelet
{
    const long Large = 20L << 20;
    const string Asked = "DownloadAsked";

    public string labelReference = "Later";

    long _downloadSize;

    protected override void OnStart()
    {
        _ = Download();
        Delay(1, () => _ = DownloadArena());
    }

    /// <summary>Where the player's next battle will be. One that can't be fetched now comes with the battle.</summary>
    static async Task DownloadArena()
    {
        var sets = AddressableAssetDownloader.Instance!;
        try
        {
            await (ProfileSystem.ProfileManager.Instance.CurrentArena?.Name switch
            {
                "Tokyo" => sets.DownloadArena1Content(),
                "Brazil" => sets.DownloadArena2Content(),
                "Dungeon" => sets.DownloadArena3Content(),
                "Courtyard" => sets.DownloadArena4Content(),
                _ => Task.CompletedTask,
            });
        }
        catch (IOException error)
        {
            Log.Info(error.Message);
        }
    }

    public async Task Download()
    {
        World.Logger.Info("#33# : MAİN SCENE Download  start");
        if (AddressableAssetDownloader.AllowLogs) World.Logger.Info("[AddressableDownloaderMainsceneExtension] Download check started");
        await World.Scheduler.Delay(0.05, realTime: true);
        if (Tutorial.TutorialManager.IsNewcomer) return; // first things first
        var sets = AddressableAssetDownloader.Instance!;
        try
        {
            _downloadSize = await sets.GetDownloadSizeByLabel(labelReference);
            if (_downloadSize <= Large || AddressableDownloader.DownloadPermission) await sets.DownloadMainsceneContent();
            else if (Preferences.Current.GetInt(Asked) == 0) // who says no gets each thing when he first looks at it
            {
                Preferences.Current.Set(Asked, 1);
                AddressableDownloader.Instance!.UpdateGroup(labelReference);
            }
        }
        catch (IOException error)
        {
            AddressableDownloader.TellFailure(error);
        }
        if (AddressableAssetDownloader.AllowLogs) World.Logger.Info("[AddressableDownloaderMainsceneExtension] Download check ended");
    }
}
