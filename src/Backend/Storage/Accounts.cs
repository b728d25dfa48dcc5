namespace Backend.Storage;

/// <summary>Renews a player's access. The token itself is only with the player.</summary>
[PrimaryKey(nameof(Hash))]
public sealed class RefreshToken
{
    public required string Hash { get; set; }
    public long PlayerId { get; set; }
    public DateTime CreatedAt { get; set; }
}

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

/// <summary>Something that game or match server reports for later analysis.</summary>
[Index(nameof(Kind), nameof(At))]
public sealed class Report
{
    public long Id { get; set; }
    public required string Kind { get; set; }

    /// <summary>None when a match server reports.</summary>
    public long? PlayerId { get; set; }
    public DateTime At { get; set; }
    public required string Content { get; set; }
}

/// <summary>What an analytics service was told.</summary>
[Index(nameof(PlayerId), nameof(EventId), IsUnique = true)]
[Index(nameof(Service), nameof(Name))]
public sealed class PlayerEvent
{
    public long Id { get; set; }

    /// <summary>0 when a match server tells.</summary>
    public long PlayerId { get; set; }

    /// <summary>The sender's own, so that what arrives twice is known.</summary>
    public required string EventId { get; set; }
    public required string Role { get; set; }
    public required string Build { get; set; }
    public required string Device { get; set; }
    public required string Service { get; set; }
    public required string Project { get; set; }
    public required string Name { get; set; }
    public required string Details { get; set; }
    public DateTime At { get; set; }
    public DateTime ReceivedAt { get; set; }
}
