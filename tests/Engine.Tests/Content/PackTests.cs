using Engine.Graphics;

namespace Engine.Tests;

public class PackTests : ContentWorld
{
    readonly DistantPacks packs;
    readonly World client;

    public PackTests()
    {
        Picture("pictures/cards/knight.png", 40, 40);
        Picture("pictures/cards/wasp.png", 30, 30);
        Picture("pictures/menu/bar.png", 20, 20);
        Picture("pictures/logo.png", 10, 10);
        File.WriteAllText(Path.Combine(folder, "packs.json"), """
            [
              { "name": "cards", "labels": ["Cards", "Menu"], "files": ["pictures/cards/"] },
              { "name": "menu", "labels": ["Menu"], "files": ["pictures/menu/"] }
            ]
            """);
        packs = new(PackFolder.At(folder));
        client = Open(new() { Packs = packs });
    }

    public override void Dispose()
    {
        client.Dispose();
        base.Dispose();
    }

    Pack Named(string name) => packs.Catalogue.Packs.Single(pack => pack.Name == name);

    [Fact]
    public void Files_are_shared_out_among_packs_and_a_changed_file_changes_the_hash()
    {
        Assert.Equal(["cards", "menu", "base"], packs.Catalogue.Packs.Select(pack => pack.Name));
        Assert.Equal(["pictures/cards/knight.png", "pictures/cards/wasp.png"],
            Named("cards").Files.Select(file => file.Path));
        Assert.Equal(["pictures/logo.png"], Named("base").Files.Select(file => file.Path));
        Assert.Equal(new FileInfo(Path.Combine(folder, "pictures/menu/bar.png")).Length, Named("menu").Size);

        var copy = Directory.CreateTempSubdirectory("copy").FullName;
        try
        {
            foreach (var name in (string[])["same", "other"])
            {
                var target = Path.Combine(copy, name, "pictures");
                Directory.CreateDirectory(target);
                File.Copy(Path.Combine(folder, "pictures/logo.png"), Path.Combine(target, "logo.png"));
                if (name == "other") File.AppendAllText(Path.Combine(target, "logo.png"), "!");
                Assert.Equal(name == "same",
                    PackFolder.At(Path.Combine(copy, name)).Catalogue.Packs[0].Hash == Named("base").Hash);
            }
        }
        finally
        {
            Directory.Delete(copy, recursive: true);
        }
    }

    [Fact]
    public void A_label_tells_what_it_lacks_and_how_its_download_goes()
    {
        var (cards, menu) = (Named("cards").Size, Named("menu").Size);
        Assert.Equal(cards + menu, Missing("Menu"));
        var download = client.Content.Download("Menu");
        client.Step();
        Assert.Equal(new DownloadStatus(cards + menu, 0), download.Download);
        packs.Arrive("cards", cards / 2);
        Assert.Equal((double)(cards / 2) / (cards + menu), download.Progress, 4);
        packs.Arrive("cards");
        packs.Arrive("menu");
        client.Step();
        Assert.Equal(LoadStatus.Succeeded, download.Status);
        Assert.True(download.Download.IsDone);
        Assert.Equal(0, Missing("Menu"));
        client.Content.ClearFetched("Cards");
        client.Step();
        Assert.Equal(cards, Missing("Menu"));
    }

    [Fact]
    public void A_load_fetches_the_packs_that_it_lacks_each_once()
    {
        client.Content.Define("templates/Knight", () => new SceneObject(), "pictures/cards/knight",
            "pictures/cards/wasp");
        Assert.Equal(Named("cards").Size, Missing("templates/Knight"));
        var template = client.Content.Load<Template>("templates/Knight");
        var picture = client.Content.Load<Texture>("pictures/cards/knight");
        client.Step();
        Assert.False(template.IsDone);
        packs.Arrive("cards");
        client.Step();
        Assert.True(template.Result.Exists() && picture.Result.Exists());
        Assert.Equal(["cards"], packs.Fetched);
    }

    [Fact]
    public void A_download_that_breaks_off_fails_and_can_be_repeated()
    {
        var first = client.Content.Download("Cards");
        client.Step();
        packs.Break("cards");
        client.Step();
        Assert.Equal(LoadStatus.Failed, first.Status);
        Assert.Equal("connection lost", first.Error!.Message);
        var second = client.Content.Download("Cards");
        client.Step();
        packs.Arrive("cards");
        client.Step();
        Assert.Equal(LoadStatus.Succeeded, second.Status);
    }

    long Missing(string labelOrKey)
    {
        var size = client.Content.MissingSize(labelOrKey);
        client.Step();
        return size.Result;
    }

    /// <summary>Packs that arrive when the test says so.</summary>
    sealed class DistantPacks(PackFolder folder) : IPackStore
    {
        readonly HashSet<string> here = ["base"];
        readonly Dictionary<string, (TaskCompletionSource Done, Action<long> Arrived)> coming = [];

        public List<string> Fetched { get; } = [];

        public Catalogue Catalogue => folder.Catalogue;
        public bool Has(Pack pack) => here.Contains(pack.Name);
        public void Clear(Pack pack) => here.Remove(pack.Name);
        public Stream Open(string path) => folder.Open(path);
        public Task<IReadOnlyList<string>> FindUpdates() => folder.FindUpdates();
        public Task Update(IReadOnlyList<string> catalogues, bool clearUnused) =>
            folder.Update(catalogues, clearUnused);

        public Task Fetch(Pack pack, Action<long> arrived)
        {
            Fetched.Add(pack.Name);
            var done = new TaskCompletionSource();
            coming[pack.Name] = (done, arrived);
            return done.Task;
        }

        public void Arrive(string name, long bytes) => coming[name].Arrived(bytes);

        public void Arrive(string name)
        {
            here.Add(name);
            coming[name].Done.SetResult();
        }

        public void Break(string name) => coming[name].Done.SetException(new IOException("connection lost"));
    }
}
