namespace GameCore.AdressableManagement;

/// <summary>Fetches what only a card's own page shows, when the first one is opened.</summary>
public sealed class AddressableUnitSpritesDownloader : PersistentAutoSingleton<AddressableUnitSpritesDownloader>
{
    sealed class State
    {
        public bool IsReady;
    }

    public LabelData heroInfoLabel = new("HeroInfo");

    public static bool isHeroSpritesReady
    {
        get => World.Current.Slot<State>().IsReady;
        private set => World.Current.Slot<State>().IsReady = value;
    }

    /// <summary>A card's page is open. Until its picture has come the small one stands in; the next page tries again.</summary>
    public static async Task FetchOnce()
    {
        if (isHeroSpritesReady || Instance is not { } downloader) return;
        try
        {
            await downloader.HeroInfoDownload();
        }
        catch (IOException error)
        {
            Engine.Log.Info(error.Message);
        }
    }

    public Task HeroInfoDownload() => DownloadUnitSprites(heroInfoLabel.References);

    /// <exception cref="IOException">The next opening tries again.</exception>
    public async Task DownloadUnitSprites(List<string> labels)
    {
        foreach (var label in labels)
        {
            var download = World.Content.Download(label);
            await download;
            if (download.Error is { } error) throw new IOException(error.Message, error);
        }
        isHeroSpritesReady = true;
    }

    public async Task<long> GetDownloadSizeByLabel(string label) => await World.Content.MissingSize(label);
}
