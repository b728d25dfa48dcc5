namespace Engine;

/// <summary>A folder that one process at a time calls its own, so that two of them never are the same player.</summary>
public sealed class Profile : IDisposable
{
    readonly FileStream claim;

    Profile(string folder, FileStream claim) => (Folder, this.claim) = (folder, claim);

    public string Folder { get; }

    /// <summary>Takes the profile for this process; null while another one has it.</summary>
    public static Profile? Claim(string root, string name)
    {
        if (name.Length == 0 || !name.All(c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_'))
            throw new ArgumentException($"A profile's name has letters, digits, '-' and '_' only, unlike \"{name}\".");
        var folder = Path.Combine(root, name.ToLowerInvariant());
        ProfileFiles.MakeFolder(folder);
        try
        {
            var claim = Path.Combine(folder, "in-use");
            return new(folder, new FileStream(claim, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Takes the first profile of a row that is free: "player", "player-2", "player-3" and so on.</summary>
    public static Profile ClaimFree(string root, string name)
    {
        foreach (var place in RowOf(name))
            if (Claim(root, place) is { } free) return free;
        throw new IOException($"No profile can be opened in {root}.");
    }

    static IEnumerable<string> RowOf(string name) => Enumerable.Range(1, 99).Select(number => number == 1 ? name : $"{name}-{number}");

    /// <summary>The folder of the first profile of the row that a running process has.</summary>
    public static string? FindInUse(string root, string name)
    {
        foreach (var place in RowOf(name))
        {
            var folder = Path.Combine(root, place.ToLowerInvariant());
            if (!Directory.Exists(folder)) return null;
            using var free = Claim(root, place);
            if (free is null) return folder;
        }
        return null;
    }

    public void Dispose() => claim.Dispose();
}
