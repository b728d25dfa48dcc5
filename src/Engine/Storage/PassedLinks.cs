namespace Engine;

/// <summary>
/// Whoever opens a link of the game starts the program. When the player has it open already, the link goes there, and the
/// second process ends: he has one game, not two.
/// </summary>
public sealed class PassedLinks : IDisposable
{
    const string FileName = "opened-link";
    const int Longest = 2048;

    // Watching the folder would be no quicker, and machines allow only so many watchers.
    static readonly TimeSpan round = TimeSpan.FromSeconds(0.3);

    readonly string file, taken;
    readonly Action<string> arrive;
    readonly Timer timer;

    /// <summary>Also takes what has come since the profile was claimed: a game needs a while to start.</summary>
    /// <param name="arrive">Is called on any thread.</param>
    public PassedLinks(string profileFolder, Action<string> arrive)
    {
        this.arrive = arrive;
        file = Path.Combine(profileFolder, FileName);
        taken = $"{file}-taken";
        timer = new(_ => Take(), null, TimeSpan.Zero, round);
    }

    /// <summary>Forgets a link that an earlier game has not read any more. Called as soon as the profile is claimed.</summary>
    public static void Forget(string profileFolder) => File.Delete(Path.Combine(profileFolder, FileName));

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
        if (!File.Exists(file)) return;
        try
        {
            File.Move(file, taken, overwrite: true); // only one call can
            var link = File.ReadAllText(taken);
            File.Delete(taken);
            if (link.Length is > 0 and <= Longest) arrive(link);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Another call has it.
        }
    }

    public void Dispose() => timer.Dispose();
}
