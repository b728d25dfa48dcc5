namespace Engine;

/// <summary>What is decided about a world before it begins.</summary>
public sealed record WorldOptions
{
    public ulong Seed { get; init; } = 1;
    public DateTime StartUtc { get; init; } = DateTime.UtcNow;

    /// <summary>The folder of this process's own records and preferences; null keeps them in memory.</summary>
    public string? ProfileFolder { get; init; }

    /// <summary>No window, no graphics and no sound device: a dedicated server or a test.</summary>
    public bool IsHeadless { get; init; } = true;

    /// <summary>The program's command line.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>The folder with the shipped assets: beside the program, or further up while one works on them.</summary>
    public string AssetFolder { get; init; } = FindAssets();

    static string FindAssets()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder is not null && !Directory.Exists(Path.Combine(folder.FullName, "assets"))) folder = folder.Parent;
        return Path.Combine(folder?.FullName ?? AppContext.BaseDirectory, "assets");
    }

    /// <summary>Where content comes from, when it is not that folder.</summary>
    public IPackStore? Packs { get; init; }
}
