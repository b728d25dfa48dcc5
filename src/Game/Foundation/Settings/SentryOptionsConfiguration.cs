namespace _Scripts.VersionSystem;

/// <summary>Whether the crash reporter may report.</summary>
public sealed class SentryOptionsConfiguration
{
    public bool Enabled = true;

    public void Configure(CrashReporter options) => options.Enabled = Enabled;
}
