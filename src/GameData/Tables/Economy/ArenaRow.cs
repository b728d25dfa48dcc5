using VelnorHttpService;

namespace GameData;

/// <summary>An arena, and the part of the trophy road that leads through it.</summary>
public sealed record ArenaRow
{
    public required string Name { get; init; }
    public required ArenaType Type { get; init; }

    /// <summary>Trophies that open it.</summary>
    public int Trophies { get; init; }
    public IReadOnlyList<RoadStep> Road { get; init; } = [];

    public Guid Id => field == Guid.Empty ? field = Ids.Of($"arena/{Name}") : field;
}

public sealed record RoadStep
{
    /// <summary>Trophies that unlock it.</summary>
    public required int At { get; init; }
    public required Reward Reward { get; init; }

    /// <summary>What the player may take instead: only a card for a card.</summary>
    public Reward? Or { get; init; }

    public Guid Id => field == Guid.Empty ? field = Ids.Of($"road/{At}") : field;
}
