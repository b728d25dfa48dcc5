namespace GameCore.Multiplayer;

/// <summary>The road that a search takes.</summary>
public enum MatchmakingMode { PlayfabMatchmaking, BypassMatchmaking, Reconnection, BotOnly, ManualConnection }

/// <summary>The queue that the player stands in.</summary>
public enum MatchmakerState { Initializing, MainQueue, BotQueue, FriendlyBattleQueue }

/// <summary>Which servers see each other's players.</summary>
public enum ServerListingMode { Live, Development, LocalDevelopment }

/// <summary>What outlives a search, and what the device remembers.</summary>
public sealed partial class MatchmakingManager
{
    sealed class State
    {
        public MatchmakingMode Mode;
        public bool IsStarted;
        public Wish LastWish = new(GameMode.Clash);
        public string MatchToken = "", Region = "", Promised = "";
    }

    const string Matches = "MatchCount", Interrupted = "InterruptedGameWaiting";

    /// <summary>The preferences that are about the player, and not about his device.</summary>
    internal static readonly string[] Remembered =
        [Matches, Interrupted, LastGameStartTime, FriendlyBattleMatchToken, ClientMatchManager.LastMatchIsWin, MissedBattle.Key];

    static State Now => World.Current.Slot<State>();

    /// <summary>With <see cref="MatchmakingMode.Reconnection"/> the player comes back to a running match.</summary>
    public static MatchmakingMode CurrentMatchmakingMode
    {
        get => Now.Mode;
        set => Now.Mode = value;
    }

    /// <summary>From the tap until a server is being joined.</summary>
    public static bool IsMatchmakingStarted
    {
        get => Now.IsStarted;
        private set => Now.IsStarted = value;
    }

    /// <summary>The search is for a friend. Such a match changes no trophies.</summary>
    public static bool IsFriendlyBattle => Instance is { wish.IsFriendly: true };

    /// <summary>Stands for the battle that the player and a friend want; empty when there is none.</summary>
    public static string FriendToken
    {
        get => Preferences.Current.GetString(FriendlyBattleMatchToken);
        set => Preferences.Current.Set(FriendlyBattleMatchToken, value);
    }

    /// <summary>Proves the player to the next server; the backend gives a new one for each search.</summary>
    public static string CurrentMatchToken
    {
        get => Now.MatchToken;
        private set => Now.MatchToken = value;
    }

    /// <summary>The backend's name for the battle that the last ticket has led to; empty against a bot.</summary>
    public static string PromisedBattle
    {
        get => Now.Promised;
        set => Now.Promised = value;
    }

    /// <summary>The nearest region; empty while none has been measured, and then servers of all regions will do.</summary>
    public static string CurrentPlayfabRegion
    {
        get => Now.Region;
        set => Now.Region = value;
    }

    /// <summary>Which servers this device sees.</summary>
    public static ServerListingMode CurrentServerListingMode
    {
        get => (ServerListingMode)Preferences.Current.GetInt("currentServerListingMode");
        set => Preferences.Current.Set("currentServerListingMode", (int)value);
    }

    /// <summary>Makers share servers only within a channel.</summary>
    public static int MyDevChannel
    {
        get => Preferences.Current.GetInt("myDevNumber");
        set => Preferences.Current.Set("myDevNumber", value);
    }

    /// <summary>Matches that were played to their end.</summary>
    public static int MatchCount
    {
        get => Preferences.Current.GetInt(Matches);
        set => Preferences.Current.Set(Matches, value);
    }

    /// <summary>A match against somebody else has begun and not ended.</summary>
    public static bool InterruptedGameExist
    {
        get => Preferences.Current.GetInt(Interrupted) > 0;
        set => Preferences.Current.Set(Interrupted, value ? 1 : 0);
    }
}
