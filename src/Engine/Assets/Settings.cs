using System.Text.Json;

namespace Engine;

/// <summary>
/// The assets that are built into the program, by their path: "ScriptableObjects/Singletons/GeneralSettings". Each is
/// made when it is first loaded, and the same object is handed out from then on.
/// </summary>
public sealed class Settings(World world)
{
    readonly SortedDictionary<string, Entry> entries = new(StringComparer.Ordinal);

    sealed class Entry(Type type, Func<Asset> make)
    {
        public Type Type => type;
        public Func<Asset> Make => make;
        public Asset? Asset;
    }

    internal IReadOnlyCollection<string> Paths => entries.Keys;

    public void Define<T>(string path, Func<T> make) where T : Asset => entries[path] = new(typeof(T), make);

    /// <summary>An asset whose values are in a shipped file, if there is one. See <see cref="DataFormat"/>.</summary>
    public void Define<T>(string path, string file) where T : Asset, new() => Define(path, () =>
    {
        try
        {
            return Text(file) is { } text ? JsonSerializer.Deserialize<T>(text, DataFormat.Options)! : new();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file}: {error.Message}", error);
        }
    });

    public T? Load<T>(string path) where T : Asset =>
        entries.TryGetValue(path, out var entry) && typeof(T).IsAssignableFrom(entry.Type)
            ? (T)Load(path, entry) : null;

    /// <summary>All assets of a type directly in a folder, in the order of their names.</summary>
    public List<T> LoadAll<T>(string folder) where T : Asset
    {
        var found = new List<T>();
        foreach (var (path, entry) in entries)
            if (typeof(T).IsAssignableFrom(entry.Type) && IsIn(path, folder)) found.Add((T)Load(path, entry));
        return found;
    }

    static Asset Load(string path, Entry entry)
    {
        if (entry.Asset == null)
        {
            entry.Asset = entry.Make();
            if (entry.Asset.Name.Length == 0) entry.Asset.Name = path[(path.LastIndexOf('/') + 1)..];
        }
        return entry.Asset;
    }

    static bool IsIn(string path, string folder) =>
        path.LastIndexOf('/') == folder.Length && path.StartsWith(folder, StringComparison.Ordinal);

    /// <summary>The text of a shipped file, such as "texts/en-US.json"; null when there is none.</summary>
    public string? Text(string path)
    {
        var file = File(path);
        return System.IO.File.Exists(file) ? System.IO.File.ReadAllText(file) : null;
    }

    /// <summary>Where a shipped file lies on the disk.</summary>
    public string File(string path) => System.IO.Path.Combine(world.Options.AssetFolder, path);
}
