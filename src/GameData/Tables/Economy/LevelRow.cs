namespace GameData;

/// <summary>A level of the player, and what the King's Journey gives for it.</summary>
public sealed record LevelRow
{
    /// <summary>Experience from this level to the next.</summary>
    public required int Experience { get; init; }
    public IReadOnlyList<Reward> Rewards { get; init; } = [];

    /// <summary>What the level brings for good: the keys of its texts.</summary>
    public IReadOnlyList<string> Perks { get; init; } = [];
}

/// <summary>The levels of the player, from the first on.</summary>
public sealed class LevelTable(IReadOnlyList<LevelRow> rows)
{
    readonly int[] begins = [.. rows.Select((_, level) => rows.Take(level).Sum(row => row.Experience))];

    public IReadOnlyList<LevelRow> Rows => rows;

    /// <summary>All the experience that a level takes.</summary>
    public int BeginOf(int level) => begins[level - 1];

    /// <summary>The level that some experience reaches.</summary>
    public int At(long experience) => Math.Max(1, begins.Count(begin => begin <= experience));

    public static Guid IdOf(int level) => Ids.Of($"level/{level}");
    public static Guid PerkId(string perk) => Ids.Of($"perk/{perk}");
}
