namespace GameData;

/// <summary>
/// What the backend tells a match server that it starts, in the environment of the process: arguments can be read by
/// everybody on the machine.
/// </summary>
public static class MatchServerEnvironment
{
    /// <summary>The server's own data folder.</summary>
    public const string Folder = "BRIGHTFALL_SERVER_FOLDER";

    /// <summary>The file with the backend's address and the key of match servers.</summary>
    public const string BackendFile = "BRIGHTFALL_SERVER_BACKEND";

    /// <summary>No two servers share a name.</summary>
    public const string Name = "BRIGHTFALL_SERVER_NAME";

    /// <summary>The UDP port for players.</summary>
    public const string Port = "BRIGHTFALL_SERVER_PORT";
    public const string Region = "BRIGHTFALL_SERVER_REGION";

    /// <summary>A number of the listing mode: who may see the server.</summary>
    public const string ListingMode = "BRIGHTFALL_SERVER_LISTING";
    public const string Channel = "BRIGHTFALL_SERVER_CHANNEL";
}
