using System.Text.Json;

namespace GameData;

/// <summary>A match server that is open to players, as the backend lists it to games: GET <see cref="SessionPaths.List"/>.</summary>
public sealed record ListedSession
{
    public string SessionId { get; init; } = "";

    /// <summary>The name of the server's process; no two are alike.</summary>
    public string HostName { get; init; } = "";

    /// <summary>Who lists it: "relay" for servers of the backend.</summary>
    public string Source { get; init; } = "";

    /// <summary>"address:port" for the match itself, over UDP.</summary>
    public string Endpoint { get; init; } = "";

    /// <summary>It is on the backend's own machine, which players may know by another address than that one does itself.</summary>
    public bool BesideBackend { get; init; }
    public bool Open { get; init; }
    public bool Visible { get; init; }

    /// <summary>The server itself counts as one.</summary>
    public int Connections { get; init; }
    public int MaxConnections { get; init; }

    /// <summary>Truths, whole numbers and texts by name. They keep their kind on the way.</summary>
    public Dictionary<string, JsonElement> Properties { get; init; } = [];

    /// <summary>Requests to join are sealed to this key.</summary>
    public string PublicKey { get; init; } = "";
}

public static class SessionPaths
{
    /// <summary>All listed sessions.</summary>
    public const string List = "sessions";

    /// <summary>GET ?host=NAME says whether a server is up, listed or not: a bare truth.</summary>
    public const string Running = "sessions/running";

    /// <summary>A web socket on which the whole list arrives whenever it changes.</summary>
    public const string Watch = "sessions/watch";

    /// <summary>The web socket between the backend and a match server.</summary>
    public const string Servers = "servers";
}
