using System.Collections.Concurrent;

namespace GameData;

/// <summary>What lies in the assets' folder never changes while a process runs: all its worlds share what was read first.</summary>
public static class ReadOnce<T>
{
    static readonly ConcurrentDictionary<string, Lazy<T>> known = new();

    public static T Of(string assetFolder, Func<string, T> read) =>
        known.GetOrAdd(assetFolder, static (folder, read) => new(() => read(folder)), read).Value;
}
