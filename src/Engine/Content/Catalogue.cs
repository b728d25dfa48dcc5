namespace Engine;

/// <summary>What there is to load: files in packs, each pack under some labels.</summary>
public sealed class Catalogue
{
    readonly Dictionary<string, (Pack Pack, ContentFile File)> files = new(StringComparer.Ordinal);
    readonly List<string> clashes = [];

    public Catalogue(string name, IReadOnlyList<Pack> packs)
    {
        (Name, Packs) = (name, packs);
        foreach (var pack in packs)
            foreach (var file in pack.Files)
                if (!files.TryAdd(file.Key, (pack, file)))
                    clashes.Add($"{file.Path} and {files[file.Key].File.Path} have one key.");
    }

    public string Name { get; }
    public IReadOnlyList<Pack> Packs { get; }

    /// <summary>Files that nobody can load, because others have their names.</summary>
    public IReadOnlyList<string> Clashes => clashes;

    public (Pack Pack, ContentFile File)? Find(string key) => files.TryGetValue(key, out var found) ? found : null;

    public IEnumerable<Pack> Labelled(string label) => Packs.Where(pack => pack.Labels.Contains(label));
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

/// <summary>
/// A file that makes an asset, by its path below the assets folder. A picture may have a table of its sprites beside
/// it.
/// </summary>
public sealed class ContentFile(string path, long size, string? table = null)
{
    readonly Lock gate = new();
    WeakReference<Func<Asset>>? decoded;

    public string Path => path;
    public string? Table => table;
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
            try
            {
                var make = MediaReaders.Read(store, this);
                decoded = new(make);
                return make;
            }
            catch (Exception error)
            {
                throw new InvalidDataException($"{path} can't be read: {error.Message}", error);
            }
        }
    }
}
