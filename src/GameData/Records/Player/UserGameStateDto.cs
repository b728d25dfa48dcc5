namespace VelnorHttpService;

public enum TutorialTypes { Tutorial1 = 1, Tutorial2, Tutorial3, Tutorial4 }

/// <summary>Where a player stands.</summary>
public sealed class UserGameStateDto
{
    public long UserId { get; set; }
    public string? Name { get; set; }
    public bool IsInitial { get; set; }

    /// <summary>What the player proves itself with to a match server.</summary>
    public string? MatchToken { get; set; }
    public List<UserDeck> Decks { get; set; } = [];
    public List<Perk> Perks { get; set; } = [];
    public long CrownCount { get; set; }

    /// <summary>The player's level.</summary>
    public long LevelPoint { get; set; }
    public long TrophyScore { get; set; }
    public long HighestScore { get; set; }
    public long Experience { get; set; }
    public ArenaType ArenaType { get; set; }

    // An empty slot is null.
    public ChestSlot? ChestSlot1 { get; set; }
    public ChestSlot? ChestSlot2 { get; set; }
    public ChestSlot? ChestSlot3 { get; set; }
    public ChestSlot? ChestSlot4 { get; set; }
    public TutorialTypes? CurrentTutorial { get; set; }

    /// <summary>How well bots play against this player, from 0 to 1.</summary>
    public float? SkillModifierRange { get; set; }
    public long? HowManyTimeChestOpened { get; set; } = 0;
    public long? TotalMatch { get; set; }
    public long? TotalMatchStart { get; set; }
    public long? TotalPlayerWin { get; set; } = 0;
    public long? TotalBotWin { get; set; } = 0;
    public int? ThreeStarWinCount { get; set; }
    public string? FavoriteCardId { get; set; }
}

public sealed class UserDeck
{
    /// <summary>Counted from 1.</summary>
    public int DeckId { get; set; }
    public string? Name { get; set; }

    /// <summary>The deck that the player plays with.</summary>
    public bool IsActive { get; set; }
    public List<string> CardIds { get; set; } = [];
}

public sealed class Perk
{
    public Guid Id { get; set; }
}

/// <summary>A chest that waits to be opened.</summary>
public sealed class ChestSlot
{
    /// <summary>This very chest.</summary>
    public string? InventoryId { get; set; }

    /// <summary>Its kind.</summary>
    public string? ChestId { get; set; }
    public DateTime? OpenRequestTime { get; set; }
    public DateTime? EndTime { get; set; }
    public bool IsOpening { get; set; }

    /// <summary>Seconds that were left when the state was read.</summary>
    public double? Second { get; set; }
}

/// <summary>What anyone may know of a player.</summary>
public sealed class UserGameStateClientDto
{
    public long UserId { get; set; }
    public string? Name { get; set; }
    public long CrownCount { get; set; }
    public long LevelPoint { get; set; }
    public long TrophyScore { get; set; }
    public long HighestScore { get; set; }
    public long Experience { get; set; }
}
