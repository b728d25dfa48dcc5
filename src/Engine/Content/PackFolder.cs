/*
 * Serves the assets of a local folder as packs that need no fetching. At gives one shared object
 * for each full path; the first look at its Catalogue sorts the readable files into shares and
 * keeps the outcome, so files added later do not show up. Fetching, clearing and updating do
 * nothing, since the files are there from the start.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The packs that lie beside the program. A file "packs.json" says which files belong together, by how their paths
/// begin:
/// <code>[{ "name": "arenas", "labels": ["Map"], "files": ["models/arena_", "pictures/arenas/"] }]</code>
/// Everything else is in the pack "base".
/// </summary>
public sealed class PackFolder : IPackStore
{
    // What ships does not change while the program runs, so all worlds read it through one object.
    static readonly ConcurrentDictionary<string, PackFolder> opened = new();

    readonly string folder;
    readonly Lazy<Catalogue> catalogue;

    sealed record Share(string Name, string[] Labels, string[] Files)
    {
        public bool Holds(string path) => Files.Any(start => path.StartsWith(start, StringComparison.Ordinal));
    }

    PackFolder(string folder)
    {
        this.folder = folder;
        // One thread reads while others wait. An exception is kept as well, so a broken packs.json
        // fails again at each later look.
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

    Catalogue ReadCatalogue()
    {
        var list = Path.Combine(folder, "packs.json");
        var shares = File.Exists(list)
            ? JsonSerializer.Deserialize<List<Share>>(File.ReadAllText(list), JsonSerializerOptions.Web)!
            : [];
        // A file goes to the first share that holds it, so "base" comes last and gets what is
        // left. Likewise "models/arena_" has to be listed before "models/" to get anything.
        shares.Add(new("base", [], [""]));
        // Sorted because the disk promises no order and the hash of a pack depends on it.
        var files = FindFiles().OrderBy(file => file.Path, StringComparer.Ordinal)
            .ToLookup(file => shares.First(share => share.Holds(file.Path)));
        return new("shipped", [.. shares.Select(share =>
        {
            var own = files[share].ToList();
            return new Pack(share.Name, share.Labels, own, () => Hash(own));
        })]);
    }

    IEnumerable<ContentFile> FindFiles()
    {
        if (!Directory.Exists(folder)) yield break;
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            if (!MediaReaders.CanRead(file.Name)) continue;
            // A table is counted with its file: a.png of 1000 bytes beside a.json of 200 gives one
            // entry of 1200.
            var table = new FileInfo(Path.ChangeExtension(file.FullName, ".json"));
            yield return table.Exists
                ? new(PathOf(file), file.Length + table.Length, PathOf(table))
                : new(PathOf(file), file.Length);
        }
    }

    string PathOf(FileInfo file) => Path.GetRelativePath(folder, file.FullName).Replace('\\', '/');

    /// <summary>
    /// Covers paths as well as contents, so renaming a file changes it. Delivery hashes contents
    /// alone and gets another value for the same files.
    /// </summary>
    string Hash(IEnumerable<ContentFile> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var path in files.SelectMany(file => new[] { file.Path, file.Table }).OfType<string>())
        {
            hash.AppendData(Encoding.UTF8.GetBytes(path));
            hash.AppendData(File.ReadAllBytes(Path.Combine(folder, path)));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
