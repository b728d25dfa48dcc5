using Engine.Interface;
using GameCore;
using GameCore.AdressableManagement;
using GameCore.UI;
using ThirdPartyServiceSystem;

namespace Game.Tests.Foundation;

/// <summary>What players see of content on its way.</summary>
public sealed class ContentDownloadTests : IDisposable
{
    const long Megabyte = 1 << 20;

    readonly SlowPack pack = new();
    readonly World world;
    readonly Text text = new();
    readonly Slider bar = new();

    public ContentDownloadTests()
    {
        world = new(new() { Packs = pack });
        world.Run(() => GameProgram.Define(world));
        world.Scenes.Define("SplashScreen", () =>
        [
            new("Bar") { new LoadingBarUI { loadingText = text, filledBar = bar }, new SceneObject { text }, new SceneObject { bar } },
        ]);
        world.Scenes.Load("SplashScreen");
        world.Step();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_splash_tells_how_much_has_come_and_a_broken_line_stops_the_start()
    {
        var service = new DownloadServiceManager();
        world.Run(service.StartService);
        world.Advance(0.2);
        var seen = new List<string>();
        foreach (var share in new[] { 0.5, 0.54, 0.56 })
        {
            pack.Arrived!((long)(45 * Megabyte * share));
            world.Step();
            seen.Add(text.Value);
        }
        Assert.Equal(["22.5 / 45.0 MB", "22.5 / 45.0 MB", "25.2 / 45.0 MB"], seen); // not every byte is worth a new number
        pack.Done.SetException(new IOException("The line is gone."));
        world.Advance(0.1);
        Assert.Equal(ServiceState.Failed, service.CurrentServiceState);

        world.Run(service.StartService);
        world.Advance(0.2);
        pack.Done.SetResult();
        world.Advance(0.1);
        Assert.Equal(ServiceState.Connected, service.CurrentServiceState);
    }

    [Fact]
    public void Large_content_waits_until_the_player_allows_it()
    {
        world.Run(() => AddressableDownloader.Instance!.UpdateGroup("Start"));
        world.Advance(1);
        Assert.Null(pack.Arrived);
        world.Run(() => Assert.Equal(45 * Megabyte, AddressableDownloader.Instance!.DownloadSize));
        world.Run(() => Assert.False(CommonSettingsManager.CommonSettingsInstance.AllowDownloads));
    }

    /// <summary>45 MB of which nothing is here.</summary>
    sealed class SlowPack : IPackStore
    {
        bool isHere;

        public TaskCompletionSource Done { get; private set; } = new();
        public Action<long>? Arrived { get; private set; }

        public Catalogue Catalogue { get; } = new("far", [new("first", ["Start"], [new ContentFile("pictures/far.png", 45 * Megabyte)], () => "1")]);
        public bool Has(Pack pack) => isHere;
        public void Clear(Pack pack) => isHere = false;
        public Stream Open(string path) => throw new FileNotFoundException(path);
        public Task<IReadOnlyList<string>> FindUpdates() => Task.FromResult<IReadOnlyList<string>>([]);
        public Task Update(IReadOnlyList<string> catalogues, bool clearUnused) => Task.CompletedTask;

        public async Task Fetch(Pack pack, Action<long> arrived)
        {
            (Done, Arrived) = (new(), arrived);
            await Done.Task;
            isHere = true;
        }
    }
}
