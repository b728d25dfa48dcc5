using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameData;

/// <summary>What a match server tells the backend about itself.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "type")]
[JsonDerivedType(typeof(ServerRegister), "register")]
[JsonDerivedType(typeof(ServerSession), "session")]
[JsonDerivedType(typeof(ServerHeartbeat), "heartbeat")]
[JsonDerivedType(typeof(ServerAnswer), "answer")]
public abstract record ServerMessage;

/// <summary>The first message. After a lost connection the same id says that it is the same server.</summary>
/// <param name="Name">The name that the server was started under: <see cref="MatchServerEnvironment.Name"/>.</param>
/// <param name="Port">Players reach it there, at the address from which it speaks to the backend.</param>
/// <param name="IdleSeconds">So long it waits for players before it ends.</param>
public sealed record ServerRegister(
    string SessionId, string Name, int Port, string Region, int IdleSeconds, string PublicKey) : ServerMessage;

/// <summary>Sent on every change. Flags replace what was known, properties are merged into it.</summary>
public sealed record ServerSession(string HostName,
    bool Open, bool Visible, int Connections, int MaxConnections, Dictionary<string, JsonElement> Properties) : ServerMessage
{
    /// <summary>Who is connected.</summary>
    public List<long>? Players { get; init; }

    /// <summary>Those of them without whom the match had to begin.</summary>
    public List<long>? Overdue { get; init; }
}

/// <summary>Sent each second; who is silent for five is gone.</summary>
public sealed record ServerHeartbeat : ServerMessage;

/// <summary>The answer to <see cref="AllocateServer"/>: a player without a ticket may have been faster.</summary>
public sealed record ServerAnswer(string MatchId, bool Busy) : ServerMessage;

/// <summary>What the backend asks of a match server, on the same connection.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "type")]
[JsonDerivedType(typeof(AllocateServer), "allocate")]
[JsonDerivedType(typeof(ReleaseServer), "release")]
[JsonDerivedType(typeof(StopServer), "stop")]
public abstract record ServerOrder;

/// <summary>From now on only these users are let in.</summary>
public sealed record AllocateServer(string MatchId, List<long> UserIds, bool IsFriendly, int GameMode) : ServerOrder;

/// <summary>Nobody came: be open to anybody again.</summary>
public sealed record ReleaseServer(string MatchId) : ServerOrder;

/// <summary>End in good order.</summary>
public sealed record StopServer : ServerOrder;
