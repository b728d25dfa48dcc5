using Engine.Graphics;

namespace Engine;

/// <summary>
/// The assets that a world loads while it runs: media from packs, templates and the like from code, with all that they
/// need. Every load is a claim. What nobody claims any more is left to the garbage collector, which alone knows whether
/// some object still uses it: nothing vanishes from under its user, and what is unused really goes.
/// </summary>
public sealed partial class Content
{
    readonly World world;
    readonly IPackStore store;
    readonly Dictionary<string, AssetReference> references = new(StringComparer.Ordinal);
    readonly Dictionary<string, Definition> definitions = new(StringComparer.Ordinal);
    readonly Dictionary<string, ContentEntry> entries = new(StringComparer.Ordinal);

    internal Content(World world) =>
        (this.world, store) = (world, world.Options.Packs ?? PackFolder.At(world.Options.AssetFolder));

    sealed record Definition(Func<Asset> Make, IReadOnlyList<string> Needs);

    /// <summary>An asset that code makes, each time it is loaded, once everything it needs is there.</summary>
    public void Define(string key, Func<Asset> make, params IEnumerable<string> needs) =>
        definitions[key] = new(make, [.. needs]);

    /// <summary>
    /// A template: the function that builds each copy, and the media that it asks for with <see cref="Get"/>.
    /// </summary>
    public void Define(string key, Func<SceneObject> build, params IEnumerable<string> needs) =>
        Define(key, () => new Template(NameOf(key), build), needs);

    /// <summary>The one reference that this world has for an asset.</summary>
    public AssetReference Reference(string key)
    {
        if (!references.TryGetValue(key, out var reference)) references[key] = reference = new(this, key);
        return reference;
    }

    public bool Has(string key) => definitions.ContainsKey(key) || Catalogue.Find(key) is not null;

    /// <summary>An asset that is in memory, for code that names it among its needs.</summary>
    public T Get<T>(string key) where T : Asset =>
        Find<T>(key) ?? throw new InvalidOperationException($"{key} is not loaded: its user has to name it as a need.");

    /// <summary>An asset that may be in memory.</summary>
    public T? Find<T>(string key) where T : Asset
    {
        Asked?.Invoke(key);
        return entries.GetValueOrDefault(key)?.Asset is { } asset ? View<T>(key, asset) : null;
    }

    /// <summary>
    /// Claims an asset and loads it, unless it is in memory. A picture serves as texture and as sprite.
    /// </summary>
    public ContentHandle<T> Load<T>(AssetReference reference) where T : Asset
    {
        var entry = EntryOf(reference.Key);
        entry.Claim();
        return Start(async () =>
        {
            var asset = View<T>(entry.Key, await Demand(entry.Key));
            asset.entry = entry;
            return asset;
        }, () => Progress(entry.Key), PacksFor(entry.Key), entry.Release);
    }

    public ContentHandle<T> Load<T>(string key) where T : Asset => Load<T>(Reference(key));

    /// <summary>Loads a template and places a copy of it. The copy keeps its media for as long as it lives.</summary>
    public ContentHandle<SceneObject> Instantiate(AssetReference reference, SceneObject? parent = null) => Start(
        async () => View<Template>(reference.Key, await Demand(reference.Key)).InstantiateIn(parent),
        () => Progress(reference.Key), PacksFor(reference.Key));

    /// <summary>Gives back one claim on a loaded asset, for callers that kept no handle.</summary>
    public void Release(Asset? asset) => asset?.entry?.Release();

    /// <summary>
    /// Frees the memory, and the copies on devices, of all assets that neither a claim nor any object uses.
    /// </summary>
    public void UnloadUnused()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
        var gone = entries.Values.Where(entry => entry is { Asset: null, Loading: null, Claims: 0 }).ToList();
        foreach (var entry in gone) entries.Remove(entry.Key);
    }

    /// <summary>Tells which assets are looked for in memory.</summary>
    internal event Action<string>? Asked;

    internal Catalogue Catalogue => store.Catalogue;

    /// <summary>The keys of all that can be loaded.</summary>
    public IEnumerable<string> Keys =>
        definitions.Keys.Concat(Catalogue.Packs.SelectMany(p => p.Files).Select(f => f.Key)).Distinct();

    /// <summary>All keys that somebody refers to.</summary>
    internal IEnumerable<(string By, string Key)> Wanted => definitions
        .SelectMany(definition => definition.Value.Needs.Select(need => (definition.Key, need)))
        .Concat(world.Scenes.Definitions.SelectMany(scene => scene.Needs.Select(need => (scene.Name, need))))
        .Concat(references.Keys.Select(key => ("A settings asset", key)));

    internal void Close()
    {
        foreach (var entry in entries.Values) entry.Asset?.Unload();
    }

    // ---- Loading ----

    ContentHandle<T> Start<T>(Func<Task<T>> work, Func<float> progress, IReadOnlyList<Pack> packs,
        Action? release = null)
    {
        var download = StatusOf(packs); // which takes nearly all of the time
        var handle = new ContentHandle<T>(
            packs.Count == 0 ? progress : () => 0.9f * download().Fraction + 0.1f * progress(), download, release);
        world.Run(() => _ = handle.Run(work, world.Logger));
        return handle;
    }

    ContentEntry EntryOf(string key)
    {
        if (!entries.TryGetValue(key, out var entry)) entries[key] = entry = new(key);
        return entry;
    }

    /// <summary>
    /// The asset from memory, or made anew once the files that it needs are read. Templates may need one another.
    /// </summary>
    async Task<Asset> Demand(string key)
    {
        if (EntryOf(key).Asset is { } present) return present;
        var parts = WithNeeds(key);
        var files = parts.Where(part => !definitions.ContainsKey(part)).ToList();
        var assets = files.Zip(await Task.WhenAll(files.Select(ReadOnce)))
            .ToDictionary(file => file.First, file => file.Second);
        foreach (var part in parts)
            if (definitions.TryGetValue(part, out var definition))
                assets[part] = EntryOf(part).Asset ?? Keep(part, definition.Make());
        foreach (var (part, asset) in assets) asset.holds ??= NeedsOf(part).Select(need => assets[need]).ToArray();
        return assets[key];
    }

    Asset Keep(string key, Asset asset)
    {
        if (asset.Name.Length == 0) asset.Name = NameOf(key);
        EntryOf(key).Keep(asset);
        return asset;
    }

    /// <summary>A file's asset from memory, from a load that is under way, or from a new one.</summary>
    Task<Asset> ReadOnce(string key)
    {
        var entry = EntryOf(key);
        if (entry.Asset is { } present) return Task.FromResult(present);
        if (entry.Loading is { } running) return running;
        var loading = Read(entry);
        if (!loading.IsCompleted) entry.Loading = loading;
        return loading;
    }

    /// <summary>Works beside the world's thread. A simulated world can't wait: it does it at once.</summary>
    Task<T> Beside<T>(Func<T> work) => world.IsRealTime ? Task.Run(work) : Task.FromResult(work());

    /// <summary>Reads and decodes a file. A pack that a disk has damaged is fetched anew.</summary>
    async Task<Asset> Read(ContentEntry entry)
    {
        try
        {
            var (pack, file) = Catalogue.Find(entry.Key)
                ?? throw new FileNotFoundException($"There is no asset named {entry.Key}.");
            if (!store.Has(pack)) await Fetch(pack);
            Func<Asset> make;
            try
            {
                make = await Beside(() => file.Decode(store));
            }
            catch (Exception)
            {
                if (!await Beside(() => store.IsDamaged(pack))) throw;
                store.Clear(pack);
                await Fetch(pack);
                make = await Beside(() => file.Decode(store));
            }
            var asset = make();
            (asset is SpriteAtlas atlas ? atlas.Texture : asset).holds = make;
            return Keep(entry.Key, asset);
        }
        finally
        {
            entry.Loading = null;
        }
    }

    IReadOnlyList<string> NeedsOf(string key) => definitions.GetValueOrDefault(key)?.Needs ?? [];

    /// <summary>An asset's key after those of everything that it needs.</summary>
    internal List<string> WithNeeds(string key)
    {
        var (seen, ordered) = (new HashSet<string>(), new List<string>());
        Visit(key);
        return ordered;

        void Visit(string part)
        {
            if (!seen.Add(part)) return;
            foreach (var need in NeedsOf(part)) Visit(need);
            ordered.Add(part);
        }
    }

    float Progress(string key)
    {
        long total = 1, loaded = 0;
        foreach (var part in WithNeeds(key))
        {
            var size = Catalogue.Find(part)?.File.Size ?? 0;
            total += size;
            if (entries.GetValueOrDefault(part)?.Asset is not null) loaded += size;
        }
        return (float)((double)loaded / total);
    }

    static T View<T>(string key, Asset asset) where T : Asset =>
        asset as T ?? (asset as Texture)?.Whole as T
        ?? throw new InvalidOperationException($"{key} is a {asset.GetType().Name}, no {typeof(T).Name}.");

    static string NameOf(string key) => key[(key.LastIndexOf('/') + 1)..];
}
