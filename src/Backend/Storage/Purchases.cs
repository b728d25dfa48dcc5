namespace Backend.Storage;

/// <summary>Proof that a product was paid with real money; good for one order.</summary>
public sealed class Receipt
{
    public Guid Id { get; set; }
    public long PlayerId { get; set; }
    public required string Product { get; set; }
    public DateTime PaidAt { get; set; }
    public DateTime? UsedAt { get; set; }
}

/// <summary>A special offer that a player has for some hours.</summary>
[PrimaryKey(nameof(PlayerId), nameof(Name))]
public sealed class SpecialOffer
{
    public long PlayerId { get; set; }
    public required string Name { get; set; }
    public DateTime BeganAt { get; set; }
    public DateTime EndsAt { get; set; }
}
