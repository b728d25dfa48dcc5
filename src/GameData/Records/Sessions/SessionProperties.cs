namespace GameData;

/// <summary>What a listed match server says about itself, by the names that servers and players share.</summary>
public static class SessionProperties
{
    /// <summary>A truth: the match on this server is over.</summary>
    public const string Ended = "ended";
    public const string MapIndex = "mapIndex";

    /// <summary>A number: which players it is for.</summary>
    public const string ListingMode = "listingMode";

    /// <summary>Tells developers' servers apart. It counts in the development modes only.</summary>
    public const string DevChannel = "devChannel";

    /// <summary>The name of the player whose place in a running match is kept; empty for none.</summary>
    public const string SlotReservedToPlayer = "slotReservedToPlayer";
    public const string ServerVersion = "serverVersion";
    public const string ServerRegion = "serverRegion";
}
