using VersionSystem;

namespace _Scripts.VersionSystem;

/// <summary>
/// Keeps what is known of a crash in a file, for whoever the player asks for help. Nothing leaves the machine.
/// </summary>
public sealed class CrashReporter(string folder)
{
    const int Kept = 20;

    public bool Enabled { get; set; }

    /// <summary>From now on, for the whole process.</summary>
    public void Start(VersionSettings settings)
    {
        settings.sentryOptions.Configure(this);
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Report($"{crash.ExceptionObject}", settings.androidVersion);
    }

    public void Report(string what, string version)
    {
        if (!Enabled) return;
        Directory.CreateDirectory(folder);
        foreach (var old in Directory.GetFiles(folder, "*.txt").Order().SkipLast(Kept - 1)) File.Delete(old);
        File.WriteAllText(Path.Combine(folder, $"{DateTime.UtcNow:yyyy-MM-dd HH.mm.ss.fff}.txt"),
            $"Brightfall {version} on {Environment.OSVersion}\n\n{what}\n");
    }
}
