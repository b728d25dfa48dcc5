using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The packs that lie beside the program. A file "packs.json" says which folders belong together:
/// <code>[{ "name": "arena-1", "labels": ["Map"], "folders": ["models/arenas/tokyo", "pictures/arenas/tokyo"] }]</code>
/// Everything else is in the pack "base".
/// </summary>
public sealed class PackFolder : IPackStore
{
    // What ships does not change while the program runs, so all worlds read it through one object.
    static readonly ConcurrentDictionary<string, PackFolder> opened = new();

    readonly string folder;
    readonly Lazy<Catalogue> catalogue;

    sealed record Share(string Name, string[] Labels, string[] Folders);

    PackFolder(string folder)
    {
        this.folder = folder;
        catalogue = new(ReadCatalogue);
    }

    public static PackFolder At(string folder) => opened.GetOrAdd(Path.GetFullPath(folder), static f => new(f));

    public Catalogue Catalogue => catalogue.Value;

    public bool Has(Pack pack) => true;
    public Task Fetch(Pack pack, Action<long> arrived) => Task.CompletedTask;
    public void Clear(Pack pack) { }
    public Task<IReadOnlyList<string>> FindUpdates() => Task.FromResult<IReadOnlyList<string>>([]);
    public Task Update(IReadOnlyList<string> catalogues, bool clearUnused) => Task.CompletedTask;

    public Stream Open(string path) => File.OpenRead(Path.Combine(folder, path));

    public IReadOnlyList<string> List(string path) =>
        [.. Directory.GetFiles(Path.Combine(folder, path)).Select(file => Path.GetFileName(file)).Order(StringComparer.Ordinal)];

    Catalogue ReadCatalogue()
    {
        var list = Path.Combine(folder, "packs.json");
        var shares = File.Exists(list)
            ? JsonSerializer.Deserialize<List<Share>>(File.ReadAllText(list), JsonSerializerOptions.Web)!
            : [];
        shares.Add(new("base", [], [""]));
        var files = Files().OrderBy(file => file.Path, StringComparer.Ordinal)
            .ToLookup(file => shares.First(share => share.Folders.Any(f => f.Length == 0 || file.Path.StartsWith(f + "/", StringComparison.Ordinal))));
        return new("shipped", [.. shares.Select(share =>
        {
            var own = files[share].ToList();
            return new Pack(share.Name, share.Labels, own, () => Hash(own));
        })]);
    }

    IEnumerable<ContentFile> Files()
    {
        if (!Directory.Exists(folder)) return [];
        return new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .GroupBy(file => AssetPath(Path.GetRelativePath(folder, file.FullName).Replace('\\', '/')))
            .Where(group => MediaReaders.CanRead(group.Key))
            .Select(group => new ContentFile(group.Key, group.Sum(file => file.Length)));
    }

    /// <summary>Files in a folder such as "emotes.atlas" make one asset together.</summary>
    static string AssetPath(string path)
    {
        var end = path.IndexOf(SpriteAtlasPacker.Ending + "/", StringComparison.OrdinalIgnoreCase);
        return end < 0 ? path : path[..(end + SpriteAtlasPacker.Ending.Length)];
    }

    string Hash(IEnumerable<ContentFile> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var path in files.SelectMany(f => Directory.Exists(Path.Combine(folder, f.Path)) ? List(f.Path).Select(n => $"{f.Path}/{n}") : [f.Path]))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(path));
            hash.AppendData(File.ReadAllBytes(Path.Combine(folder, path)));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
