using System.Globalization;
using GameCore.Tutorial;
using PopupSystem;

namespace GameCore.AdressableManagement;

/// <summary>
/// Brings content onto the device, one set of labels at a time: what the menu and a newcomer's first battle need while the splash
/// is shown, the rest over the menu, and each arena when its player has come to it.
/// </summary>
public sealed class AddressableAssetDownloader : PersistentAutoSingleton<AddressableAssetDownloader>
{
    public const int BYTE_DIVIDER = 1048576;

    const string Tag = "[AddressableAssetDownloader]";
    const float SecondsToClose = 1.2f;

    public LabelData SplashLabels = new("Start"), MainsceneLabels = new("Later");
    public LabelData Arena1Labels = new("Arena1"), Arena2Labels = new("Arena2"), Arena3Labels = new("Arena3"), Arena4Labels = new("Arena4");
    public bool allowLogs = true;

    public readonly Signal<float> ProgressEvent = new();

    bool _addressableInitialized, _downloadInProgress, _isSplashScreen;
    ContentHandle<DownloadStatus>? _downloadHandle;
    float _downloadProgressPercentage, _totalSizeToDownload;
    AddressableDownloadPopup? popupInstance;
    Routine? closing;

    /// <summary>Whether content tells of its progress in the log.</summary>
    public static bool AllowLogs => Instance is { allowLogs: true };

    public static List<Task> LoadTasks => AddressableManager.LoadTasks;

    void Tell(string text)
    {
        if (allowLogs) World.Logger.Info(text);
    }

    // ---- The sets ----

    public Task DownloadSplashContent() => DownloadAssetsByLabels(SplashLabels.References, isSplashScreen: true);

    public async Task DownloadMainsceneContent()
    {
        AnalyticManager.AddressableEvent.HandleMainContentDownloadStart();
        await DownloadAssetsByLabels(MainsceneLabels.References, isSplashScreen: false);
        AnalyticManager.AddressableEvent.HandleMainContentDownloadEnd();
    }

    public Task DownloadArena1Content() => DownloadArenaByLabels(Arena1Labels.References);

    public Task DownloadArena2Content()
    {
        World.Logger.Info("Arena 2 content download started");
        return DownloadArenaByLabels(Arena2Labels.References);
    }

    public Task DownloadArena3Content()
    {
        World.Logger.Info("Arena 3 content download started");
        return DownloadArenaByLabels(Arena3Labels.References);
    }

    public Task DownloadArena4Content() => DownloadArenaByLabels(Arena4Labels.References);

    // ---- Catalogues ----

    public async Task InitializeAddressable()
    {
        try
        {
            await CheckCatalogs();
            _addressableInitialized = true;
        }
        catch (Exception error)
        {
            World.Logger.Error($"{Tag}[InitializeAddressable] {error.Message}");
            _addressableInitialized = false;
        }
    }

    public async Task CheckCatalogs()
    {
        var updates = World.Content.FindCatalogueUpdates();
        var names = await updates ?? throw updates.Error!;
        Tell($"{Tag} Catalogs to update count : {names.Count}");
        if (names.Count == 0) return;
        var update = World.Content.UpdateCatalogues(names, clearUnused: true);
        await update;
        if (update.Error is { } error) throw error;
    }

    public async Task LoadServerContent()
    {
        CustomServerLogger.Log("AdressableAssetDownloader: LoadServerContent()");
        LoadTasks.Clear();
        if (!_addressableInitialized) await InitializeAddressable();
        CustomServerLogger.Log($"{Tag} Loaded Maps & Sprites - LoadServerContent()");
        Tell($"{Tag} Loaded Maps & Sprites");
    }

    // ---- Downloads ----

    public async Task<long> GetDownloadSizeByLabel(string label)
    {
        var size = await World.Content.MissingSize(label);
        _totalSizeToDownload = size;
        Tell($"{Tag}\n{new string(' ', 20)}Label: {label},Size: {size / BYTE_DIVIDER}MB.");
        return size;
    }

    /// <exception cref="IOException">The content could not be fetched. What has come of it stays.</exception>
    public async Task DownloadAssetsByLabels(List<string> labels, bool isSplashScreen)
    {
        (_downloadProgressPercentage, _isSplashScreen) = (0, isSplashScreen);
        LoadTasks.Clear();
        if (!_addressableInitialized) await InitializeAddressable();
        foreach (var label in labels)
        {
            if (await GetDownloadSizeByLabel(label) <= 0) continue;
            popupInstance = isSplashScreen || TutorialManager.IsTutorialActive ? null : await OpenPopup();
            try
            {
                (_downloadHandle, _downloadInProgress) = (World.Content.Download(label), true);
                await Wait(_downloadHandle);
            }
            catch
            {
                _downloadInProgress = false;
                PopupManager.Instance?.ClosePopup(AddressableDownloadPopup.Key);
                throw;
            }
            Tell($"{Tag} Downloaded Label: {label}");
        }
        Tell($"{Tag} Loaded Maps & Sprites");
    }

    public async Task DownloadArenaByLabels(List<string> labels)
    {
        LoadTasks.Clear();
        Tell("INITIALIZE STARTED ARENA3");
        foreach (var label in labels)
        {
            await Wait(World.Content.Download(label));
            Tell($"{Tag} Downloaded Label: {label}");
        }
        await Task.WhenAll([.. LoadTasks]);
        Tell($"{Tag} Loaded Arena3 Textures & Content");
    }

    static async Task Wait(ContentHandle<DownloadStatus> download)
    {
        await download;
        if (download.Error is { } error) throw new IOException(error.Message, error);
    }

    async Task<AddressableDownloadPopup?> OpenPopup()
    {
        closing?.Stop(); // that of the label before
        if (await PopupManager.Show<AddressableDownloadPopup>(AddressableDownloadPopup.Key) is not { } popup) return null;
        popup.SetBar(true);
        popup.Self.LocalScale = Vector3.One;
        return popup;
    }

    // ---- What the player sees of it ----

    protected override void OnUpdate()
    {
        if (!_downloadInProgress) return;
        var fraction = _downloadHandle!.Download.Fraction;
        if (fraction < 1 && fraction <= 1.1 * _downloadProgressPercentage) return;
        _downloadProgressPercentage = fraction;
        ProgressEvent.Raise(fraction);
        var text = PrintDataProgressMessage(fraction);
        if (_isSplashScreen) LoadingBarUI.Instance.ShowDownload(text, fraction);
        else popupInstance.OrNone()?.UpdateBar(text, fraction);
        if (fraction < 1) return;
        _downloadInProgress = false;
        if (popupInstance.OrNone() is not { } popup) return;
        popup.CloseAnim();
        popup.SetBar(false);
        closing = StartRoutine(ClosePopup());
    }

    static IEnumerator<Wait> ClosePopup()
    {
        yield return Engine.Wait.Seconds(SecondsToClose);
        PopupManager.Instance?.ClosePopup(AddressableDownloadPopup.Key);
    }

    public string PrintDataProgressMessage(float fraction) => string.Format(CultureInfo.InvariantCulture, "{0:F1} / {1:F1} MB",
        _totalSizeToDownload * fraction / BYTE_DIVIDER, _totalSizeToDownload / BYTE_DIVIDER);
}
