using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Storage;

/// <summary>A card that a player owns.</summary>
[PrimaryKey(nameof(PlayerId), nameof(CardId))]
public sealed class OwnedCard
{
    public long PlayerId { get; set; }
    public required string CardId { get; set; }

    /// <summary>Copies that upgrades can use. The one that unlocked the card does not count.</summary>
    public long Spare { get; set; }
    public int Level { get; set; } = 1;
}

/// <summary>A chest that a player has won.</summary>
[Index(nameof(PlayerId), nameof(Slot), IsUnique = true)]
public sealed class Chest
{
    public Guid Id { get; set; }
    public long PlayerId { get; set; }
    public required string Kind { get; set; }

    /// <summary>From 1 to 4; none once it has been opened.</summary>
    public int? Slot { get; set; }
    public int Seed { get; set; }
    public DateTime? StartedAt { get; set; }
    public DateTime? OpensAt { get; set; }

    /// <summary>What was in it.</summary>
    public List<ObtainableItem>? Contents { get; set; }
}

/// <summary>
/// A change of something that a player has. Lines are only ever added: those of one item add up to what the player
/// has of it. A deed has one line for each item, and so can't happen twice.
/// </summary>
[PrimaryKey(nameof(PlayerId), nameof(Deed), nameof(Item))]
[Index(nameof(PlayerId), nameof(Item))]
public sealed class LedgerLine
{
    public long PlayerId { get; set; }

    /// <summary>What happened: "road/150", "chest/…".</summary>
    public required string Deed { get; set; }

    /// <summary>"coin", "gem", "experience", "trophy", "pass/2026-01", or a card's id.</summary>
    public required string Item { get; set; }
    public long Change { get; set; }
    public long Balance { get; set; }
    public DateTime At { get; set; }
}
