namespace GameData;

/// <summary>
/// How a backend is reached and trusted: the file "client.json" in its folder, written whenever it has started.
/// </summary>
public record BackendAddress
{
    public const string File = "client.json";

    /// <summary>Ends in "/". All areas of the backend are there.</summary>
    public required string Url { get; init; }

    /// <summary>Host and port of the realtime channel.</summary>
    public required string Channel { get; init; }

    /// <summary>What every request calls the game.</summary>
    public required string GameId { get; init; }

    /// <summary>The one certificate to trust, as PEM text.</summary>
    public required string Certificate { get; init; }
}

/// <summary>What match servers know besides: the file "match-server.json", which only its owner can read.</summary>
public sealed record BackendKeys : BackendAddress
{
    public new const string File = "match-server.json";

    /// <summary>Who makes access tokens. They are good only for the backend's own game.</summary>
    public const string TokenIssuer = "Brightfall";

    /// <summary>Proves a match server.</summary>
    public required string SecretKey { get; init; }

    /// <summary>Tells real access tokens, as PEM text.</summary>
    public required string TokenKey { get; init; }
}
