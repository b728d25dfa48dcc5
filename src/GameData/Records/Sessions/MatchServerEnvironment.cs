namespace GameData;

/// <summary>
/// What the backend tells a match server that it starts, in the environment of the process. A server that somebody
/// starts by hand does without.
/// </summary>
public static class MatchServerEnvironment
{
    /// <summary>Where the server leaves its log.</summary>
    public const string Folder = "BRIGHTFALL_SERVER_FOLDER";

    /// <summary>In that folder: how a match ended, as long as the backend has not heard of it.</summary>
    public const string EndFile = "match-end.json";

    /// <summary>No two servers share a name.</summary>
    public const string Name = "BRIGHTFALL_SERVER_NAME";

    /// <summary>The UDP port for players.</summary>
    public const string Port = "BRIGHTFALL_SERVER_PORT";
    public const string Region = "BRIGHTFALL_SERVER_REGION";

    /// <summary>A number of the listing mode: who may see the server.</summary>
    public const string ListingMode = "BRIGHTFALL_SERVER_LISTING";
    public const string Channel = "BRIGHTFALL_SERVER_CHANNEL";
}
