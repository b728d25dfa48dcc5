namespace GameData;

/// <summary>What a match brings.</summary>
public sealed record MatchRules
{
    public required int TrophiesWon { get; init; }
    public required int TrophiesLost { get; init; }

    /// <summary>The winner's coins in the first arena, and how many more there are in each further one.</summary>
    public required int Coins { get; init; }
    public required int CoinsPerArena { get; init; }

    /// <summary>The chests of one win after the other, round and round.</summary>
    public required IReadOnlyList<string> Chests { get; init; }

    /// <summary>How well bots play at first, from 0 to 1, and what a win or a loss against one changes.</summary>
    public required float BotSkill { get; init; }
    public required float BotSkillStep { get; init; }

    /// <summary>A match of which nothing is heard for this long is closed.</summary>
    public required TimeSpan Longest { get; init; }
}
