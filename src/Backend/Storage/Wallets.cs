namespace Backend.Storage;

[PrimaryKey(nameof(PlayerId), nameof(Address))]
public sealed class Wallet
{
    public long PlayerId { get; set; }
    public required string Address { get; set; }
    public bool IsActive { get; set; }
}

/// <summary>Coins that a player has sent over a chain; the chain tells from whom, to whom and how many.</summary>
[Index(nameof(PlayerId), nameof(Hash), IsUnique = true)]
public sealed class Transfer
{
    public const string Pending = "Pending", Success = "Success", Failed = "Failed";

    public Guid Id { get; set; }
    public long PlayerId { get; set; }
    public required string Hash { get; set; }
    public string From { get; set; } = "";
    public string To { get; set; } = "";
    public string Amount { get; set; } = "";
    public string Status { get; set; } = Pending;
    public DateTime CreatedAt { get; set; }
}

/// <summary>What a chain has taken, in its order: all that it is follows from these.</summary>
[Index(nameof(Chain), nameof(Id))]
public sealed class ChainEntry
{
    public long Id { get; set; }
    public required string Chain { get; set; }
    public DateTime At { get; set; }
    public required string Text { get; set; }
}
