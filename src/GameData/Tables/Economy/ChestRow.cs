using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.ChestService.Dto;

namespace GameData;

/// <summary>A kind of chest: how long it takes to open, and what may be in it.</summary>
public sealed record ChestRow
{
    public required string Name { get; init; }
    public ChestType Type { get; init; }

    /// <summary>0 common, 1 rare, 2 epic: how precious it looks.</summary>
    public int Grade { get; init; }
    public TimeSpan Lock { get; init; }

    /// <summary>Gems that open it at once, while its whole time is left.</summary>
    public int Gems { get; init; }

    /// <summary>The least and the most coins in it.</summary>
    public int[] Coins { get; init; } = [0, 0];

    /// <summary>Copies in it, shared out among so many stacks.</summary>
    public int Cards { get; init; }
    public int Stacks { get; init; }

    /// <summary>The card of the first stack, for a chest that is to teach something; else chance decides.</summary>
    public string? First { get; init; }

    /// <summary>How often a stack is of each rarity.</summary>
    public IReadOnlyDictionary<CardRarityType, int> Weights { get; init; } = new Dictionary<CardRarityType, int>();

    /// <summary>Copies of each rarity, for chests that tell what is in them.</summary>
    public IReadOnlyDictionary<CardRarityType, int> Fixed { get; init; } = new Dictionary<CardRarityType, int>();

    public Guid Id => field == Guid.Empty ? field = Ids.Of($"chest/{Name}") : field;

    /// <summary>What it costs in gems to open it with some of its time left.</summary>
    public int GemsFor(TimeSpan left) =>
        Lock <= TimeSpan.Zero ? 0 : (int)Math.Ceiling(Gems * Math.Clamp(left / Lock, 0, 1) - 1e-9);
}
