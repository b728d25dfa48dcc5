namespace Engine;

/// <summary>What there is to load: files in packs, each pack under some labels.</summary>
public sealed class Catalogue(string name, IReadOnlyList<Pack> packs)
{
    readonly Dictionary<string, (Pack Pack, ContentFile File)> files = Index(packs);

    public string Name => name;
    public IReadOnlyList<Pack> Packs => packs;

    public (Pack Pack, ContentFile File)? Find(string key) => files.TryGetValue(key, out var found) ? found : null;

    public IEnumerable<Pack> Labelled(string label) => packs.Where(pack => pack.Labels.Contains(label));

    static Dictionary<string, (Pack, ContentFile)> Index(IReadOnlyList<Pack> packs)
    {
        var index = new Dictionary<string, (Pack, ContentFile)>(StringComparer.Ordinal);
        foreach (var pack in packs)
            foreach (var file in pack.Files)
                index.TryAdd(file.Key, (pack, file));
        return index;
    }
}

/// <summary>Files that are fetched and dropped together. Its hash changes when one of them does.</summary>
public sealed class Pack(string name, IReadOnlyList<string> labels, IReadOnlyList<ContentFile> files, Func<string> hash)
{
    readonly Lazy<string> hash = new(hash);

    public string Name => name;
    public IReadOnlyList<string> Labels => labels;
    public IReadOnlyList<ContentFile> Files => files;
    public string Hash => hash.Value;
    public long Size { get; } = files.Sum(file => file.Size);

    public override string ToString() => name;
}

/// <summary>One file, or one folder that makes one asset, by its path below the assets folder.</summary>
public sealed class ContentFile(string path, long size)
{
    readonly Lock gate = new();
    WeakReference<Func<Asset>>? decoded;

    public string Path => path;
    public long Size => size;
    public string Key { get; } = path[..^System.IO.Path.GetExtension(path).Length];

    /// <summary>
    /// Reads and decodes the file, on any thread. The function that comes of it makes a world's own asset; worlds that
    /// use the file at the same time share the data behind it.
    /// </summary>
    internal Func<Asset> Decode(IPackStore store)
    {
        lock (gate)
        {
            if (decoded is not null && decoded.TryGetTarget(out var known)) return known;
            var make = MediaReaders.Read(store, this);
            decoded = new(make);
            return make;
        }
    }
}
