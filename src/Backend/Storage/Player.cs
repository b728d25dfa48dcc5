namespace Backend.Storage;

/// <summary>Someone who plays, and all that is read whenever the game asks for its state.</summary>
[Index(nameof(NameKey), IsUnique = true)]
[Index(nameof(MatchToken), IsUnique = true)]
[Index(nameof(FriendToken), IsUnique = true)]
[Index(nameof(AppleId), IsUnique = true)]
[Index(nameof(GoogleId), IsUnique = true)]
[Index(nameof(Trophies), nameof(Id))]
public sealed class Player
{
    public long Id { get; set; }
    public required string Name { get; set; }

    /// <summary>The name as it is compared: two players never look alike.</summary>
    public required string NameKey { get; set; }
    public bool IsNameChanged { get; set; }
    public DateTime CreatedAt { get; set; }
    public string? AppleId { get; set; }
    public string? GoogleId { get; set; }
    public string? Country { get; set; }

    public long Coins { get; set; }
    public long Gems { get; set; }
    public long Experience { get; set; }
    public int Level { get; set; } = 1;
    public long Trophies { get; set; }
    public long HighestTrophies { get; set; }
    public long Crowns { get; set; }

    /// <summary>The match of the tutorial that comes next; 3 when it is over.</summary>
    public int Tutorial { get; set; } = 1;
    public float BotSkill { get; set; }
    public int ChestsOpened { get; set; }
    public int MatchesStarted { get; set; }
    public int MatchesPlayed { get; set; }
    public int WinsAgainstPlayers { get; set; }
    public int WinsAgainstBots { get; set; }
    public int ThreeCrownWins { get; set; }

    public required string MatchToken { get; set; }

    /// <summary>Whoever has it can become this player's friend.</summary>
    public required string FriendToken { get; set; }
    public IReadOnlyList<Deck> Decks { get; set; } = [];
    public int ActiveDeck { get; set; } = 1;

    /// <summary>The days of the calendar that were taken, and when the last one was.</summary>
    public int DaysTaken { get; set; }
    public DateTime? LastDayTakenAt { get; set; }
    public bool? AllowsTracking { get; set; }
    public bool? AllowsNotifications { get; set; }
    public string? PushToken { get; set; }

    /// <summary>A text that clients may keep here.</summary>
    public string? State { get; set; }

    public Deck CurrentDeck => Decks[ActiveDeck - 1];
    public int Wins => WinsAgainstPlayers + WinsAgainstBots;
}

public sealed record Deck(string Name, IReadOnlyList<string> Cards);
