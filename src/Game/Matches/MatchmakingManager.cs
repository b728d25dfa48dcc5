namespace GameCore.Multiplayer;

public enum ServerListingMode { Live, Development, LocalDevelopment }

/// <summary>Finds matches.</summary>
public static class MatchmakingManager
{
    sealed class State
    {
        public bool IsFriendlyBattle;
    }

    /// <summary>The match is between friends and changes no trophies.</summary>
    public static bool IsFriendlyBattle
    {
        get => World.Current.Slot<State>().IsFriendlyBattle;
        set => World.Current.Slot<State>().IsFriendlyBattle = value;
    }

    /// <summary>The player wants to fight, whoever it is against.</summary>
    public static void StartBattle(string? name, int trophies) =>
        PracticeMatch.Start(name ?? Texts.Current["Menu.Guest"], trophies);

    /// <summary>Which servers this process sees.</summary>
    public static ServerListingMode CurrentServerListingMode =>
        (ServerListingMode)Preferences.Current.GetInt("currentServerListingMode");
}
