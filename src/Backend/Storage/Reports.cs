namespace Backend.Storage;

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
