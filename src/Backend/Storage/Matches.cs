namespace Backend.Storage;

/// <summary>A match between two players, or a player and a bot, whose id is 0.</summary>
[Index(nameof(Token), IsUnique = true)]
[Index(nameof(EndedAt), nameof(StartedAt))]
public sealed class Match
{
    public Guid Id { get; set; }

    /// <summary>Closes the match. Only its server knows it.</summary>
    public required string Token { get; set; }
    public long Blue { get; set; }
    public long Red { get; set; }
    public string? BotName { get; set; }
    public GameMode Mode { get; set; }
    public bool IsFriendly { get; set; }
    public DateTime StartedAt { get; set; }
    public DateTime? EndedAt { get; set; }

    /// <summary>Nobody has told how it ended.</summary>
    public bool IsAbandoned { get; set; }

    /// <summary>What the match server was last told.</summary>
    public required HistoryDto Record { get; set; }
}
