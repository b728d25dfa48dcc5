using _Scripts.VersionSystem;

namespace VersionSystem;

public enum ReleaseCycleType { Internal, Alpha, ClosedBeta, OpenBeta, Live }

/// <summary>Which build this is, and where its servers are.</summary>
public sealed class VersionSettings : ScriptableSingleton<VersionSettings>
{
    public ReleaseCycleType CurrentBuildType;

    /// <summary>The highest version of the backend that this build gets along with: a whole number in text.</summary>
    public string CompatibleServerVersion = "";

    public string iOSVersion = "";
    public string androidVersion = "";
    public string AndroidPlayStore = "";
    public string IOSAppStore = "";
    public List<ReleaseCycle> ReleaseCycles = [];

    /// <summary>The settings that the matchmaking and the network bring along; ours have theirs in the tables.</summary>
    public Asset? playfabScriptable, zarnRuntimeSettings;

    public SentryOptionsConfiguration sentryOptions = new();

    /// <summary>The version of this build, as players read it.</summary>
    public string Own => OperatingSystem.IsIOS() ? iOSVersion : androidVersion;

    public ReleaseCycle? CurrentReleaseCycle => ReleaseCycles.Find(cycle => cycle.Type == CurrentBuildType);

    public sealed class ReleaseCycle
    {
        public string Name = "";
        public ReleaseCycleType Type;
        public string PlayfabID = "";
        public string PlexoID = "";
        public string VlnVevovuBaseURL = "";
        public string VlnIdURL = "";
        public string VlnQvURL = "";
        public string FriendApiUrl = "";
        public string TransactionServiceUrl = "";

        /// <summary>How long a request waits in silence, in whole seconds.</summary>
        public int Timeout;
    }
}
