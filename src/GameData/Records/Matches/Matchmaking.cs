namespace VelnorHttpService;

/// <summary>How the search for a match ended.</summary>
public enum GameType { Player, Bot, Cancel, Close }

public sealed class MatchMakingAnalyse
{
    public long UserId { get; set; }
    public long NonRealUserId { get; set; }

    /// <summary>Seconds.</summary>
    public float MatchMakingGameTime { get; set; }
    public GameType GameType { get; set; }
    public bool InGame { get; set; }
}

/// <summary>How a ticket of the matchmaking service stands.</summary>
public sealed class MatchmakingPayloadDto
{
    public string? queueName { get; set; }
    public string? ticketId { get; set; }
    public string? status { get; set; }
    public int? changeNumber { get; set; }
    public string? cancellationReason { get; set; }
    public string? matchId { get; set; }
}

/// <summary>What the status hub says.</summary>
public sealed class ReceiveMessageResult
{
    public string? topic { get; set; }

    /// <summary>A <see cref="MatchmakingPayloadDto"/> as Base64 text.</summary>
    public string? payload { get; set; }
    public string? traceId { get; set; }
}

/// <summary>By what the status hub knows a line.</summary>
public sealed class ConnectionHandleResult
{
    public string? newConnectionHandle { get; set; }
}

/// <summary>Where the status hub really is, and the proof for it.</summary>
public sealed class PubSubResult
{
    public string? accessToken { get; set; }
    public string? url { get; set; }
}

/// <summary>How many others could be matched.</summary>
public sealed class PotentialMatchablePlayers
{
    public int? count;
    public DateTime? server_time;
}
