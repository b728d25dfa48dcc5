namespace Engine;

/// <summary>
/// Whoever opens a link of the game starts the program. When the player has it open already, the link goes there, and the
/// second process ends: he has one game, not two.
/// </summary>
public sealed class PassedLinks : IDisposable
{
    const string FileName = "opened-link";
    const int Longest = 2048;

    readonly string file;
    readonly Action<string> arrive;
    readonly FileSystemWatcher watcher;

    /// <param name="arrive">Is called on any thread.</param>
    public PassedLinks(string profileFolder, Action<string> arrive)
    {
        (file, this.arrive) = (Path.Combine(profileFolder, FileName), arrive);
        File.Delete(file); // nobody waits for it any more
        watcher = new(profileFolder, FileName);
        watcher.Created += (_, _) => Take();
        watcher.Renamed += (_, _) => Take();
        watcher.EnableRaisingEvents = true;
    }

    /// <summary>Gives a link to the game that runs. False when none does.</summary>
    public static bool HandOver(string root, string profile, string link)
    {
        if (Profile.FindInUse(root, profile) is not { } folder) return false;
        var draft = Path.Combine(folder, $"{FileName}-{Environment.ProcessId}");
        File.WriteAllText(draft, link);
        File.Move(draft, Path.Combine(folder, FileName), overwrite: true); // never seen half written
        return true;
    }

    void Take()
    {
        try
        {
            var link = File.ReadAllText(file);
            File.Delete(file);
            if (link.Length is > 0 and <= Longest) arrive(link);
        }
        catch (IOException)
        {
            // Another call has it.
        }
    }

    public void Dispose() => watcher.Dispose();
}
