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
        for (var number = 1; number < 100; number++)
            if (Claim(root, number == 1 ? name : $"{name}-{number}") is { } free) return free;
        throw new IOException($"No profile can be opened in {root}.");
    }

    public void Dispose() => claim.Dispose();
}
