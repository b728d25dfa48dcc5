namespace GameCore.Multiplayer;

public enum ServerListingMode { Live, Development, LocalDevelopment }

/// <summary>Finds matches.</summary>
public static class MatchmakingManager
{
    /// <summary>Which servers this process sees.</summary>
    public static ServerListingMode CurrentServerListingMode =>
        (ServerListingMode)Preferences.Current.GetInt("currentServerListingMode");
}
