using System.Text.Json.Serialization;
using VelnorHttpService;

namespace GameData;

/// <summary>How a player's search for an opponent stands. It travels as a word.</summary>
public enum TicketStatus { WaitingForPlayers, WaitingForServer, Matched, Canceled }

/// <summary>A player's wish for an opponent: POST <see cref="MatchmakingPaths.Tickets"/>.</summary>
public sealed record NewTicket(TicketAttributes Attributes, int GiveUpAfterSeconds);

/// <summary>By what players are paired. The backend fills in the trophies itself.</summary>
public sealed record TicketAttributes
{
    /// <summary>The most that the player has ever had.</summary>
    public int CurrentTrophies { get; init; }

    /// <summary>Only builds that name the same version meet.</summary>
    public string CompatibleServer { get; init; } = "";
    public List<string> Deck { get; init; } = [];
    public List<LatencyRegion> Latencies { get; init; } = [];

    /// <summary>The name of a <see cref="VelnorHttpService.GameMode"/>.</summary>
    public string GameMode { get; init; } = "";

    /// <summary>Two friends find each other by it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? FriendlyBattleMatchToken { get; init; }
    public string Arena { get; init; } = "";
}

/// <summary>How far a region is: milliseconds there and back, 0 when nobody has answered.</summary>
public sealed record LatencyRegion
{
    public string region = "";
    public int latency;
}

/// <summary>Answers latency probes for a region.</summary>
/// <param name="Address">"address:port", over UDP.</param>
/// <param name="BesideBackend">As with <see cref="ListedSession.BesideBackend"/>.</param>
public sealed record LatencyServer(string Region, string Address, bool BesideBackend = false);

/// <summary>The server that expects two players.</summary>
public sealed record FoundMatch(string MatchId, ListedSession Server);

/// <summary>Who the player is to matchmaking, and what proves it there.</summary>
public sealed record EntityLogin(string EntityToken, EntityKey EntityKey);

public sealed record EntityKey(string Id, string Type);

public static class MatchmakingPaths
{
    public const string MainQueue = "Main1vs1Queue", FriendlyQueue = "FriendlyBattleQueue";

    public const string Tickets = "queues/{queue}/tickets";

    /// <summary>GET tells how the ticket stands, as a <see cref="MatchmakingPayloadDto"/>.</summary>
    public const string Ticket = "queues/{queue}/tickets/{id}";
    public const string Cancel = "queues/{queue}/tickets/{id}/cancel", CancelAll = "queues/{queue}/tickets/cancel-all";

    /// <summary>GET tells its two players where to go: a <see cref="FoundMatch"/>.</summary>
    public const string Match = "queues/{queue}/matches/{id}";

    /// <summary>POST signs a player in to matchmaking: an <see cref="EntityLogin"/>.</summary>
    public const string Login = "matchmaking/login";

    /// <summary>The hub that tells a player when a ticket has come to its end. Whoever asks for it is sent on to the line itself.</summary>
    public const string StatusHub = "PubSub", StatusLine = "PubSub/Line";

    /// <summary>Where latency can be measured: regions that have match servers.</summary>
    public const string LatencyServers = "latency-servers";

    public static string In(this string path, string queue, string id = "") =>
        path.Replace("{queue}", queue).Replace("{id}", id);
}
