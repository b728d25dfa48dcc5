namespace VelnorHttpService;

public enum CompletedStatus { NotCompleted, Completed }

public enum UserStatInGame { Win, Lose }

/// <summary>What a player did in a match.</summary>
public sealed class CreateHistoryAnalysisDto
{
    public string? HistoryId { get; set; }
    public long? UserId { get; set; }
    public OtherStats? OtherStats { get; set; }
    public ArenaType? ArenaType { get; set; }
    public DeckCards? DeckCards { get; set; }
    public CompletedStatus? IsCompleted { get; set; }
    public UserStatInGame? UserStatInGame { get; set; }
    public float? TotalManaUsed { get; set; }

    /// <summary>Seconds.</summary>
    public float? TotalMatchDuration { get; set; }
    public float? TotalBuildingDamage { get; set; }
    public float? BuildingDamage { get; set; }
    public bool? IsPlayerLeftManaFor30SecOrMore { get; set; }
}

public sealed class OtherStats
{
    public List<PlayedCard> PlayedCards { get; set; } = [];
}

public sealed class PlayedCard
{
    public string? CardId { get; set; }
    public long CardLevel { get; set; }
    public float X { get; set; }
    public float Y { get; set; }
    public float WhenPlayed { get; set; }
}

public sealed class DeckCards
{
    public string? DeckCard1 { get; set; }
    public string? DeckCard2 { get; set; }
    public string? DeckCard3 { get; set; }
    public string? DeckCard4 { get; set; }
    public string? DeckCard5 { get; set; }
    public string? DeckCard6 { get; set; }
    public string? DeckCard7 { get; set; }
    public string? DeckCard8 { get; set; }
}

/// <summary>A player has lost the connection during a match.</summary>
public sealed class CreateDisconnectLogDto
{
    public long? UserId { get; set; }

    /// <summary>The match's <see cref="HistoryDto.Id"/>.</summary>
    public string? MatchId { get; set; }

    /// <summary>Seconds since the match began.</summary>
    public float? DisconnectTime { get; set; }
}
