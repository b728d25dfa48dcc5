namespace GameData.Analytics;

/// <summary>What one service is told of one thing that happened. Only what it carries is set.</summary>
public sealed class AnalyticsEvent
{
    /// <summary>Unique, so that an event that is sent twice is kept once.</summary>
    public string Id { get; set; } = "";

    /// <summary>Who has to be signed in when it is sent. Anybody while nothing is said.</summary>
    public string? Player { get; set; }

    public DateTime At { get; set; }
    public string Service { get; set; } = "";

    /// <summary>What the service counts it for: makers' builds have projects of their own.</summary>
    public string? Project { get; set; }

    /// <summary>The event's name; to the attribution service its token.</summary>
    public string Name { get; set; } = "";

    public Dictionary<string, object>? Properties { get; set; }

    /// <summary>What the attribution service passes on to its partners.</summary>
    public Dictionary<string, object>? PartnerProperties { get; set; }

    public double? Value { get; set; }
    public double? Revenue { get; set; }
    public string? Currency { get; set; }
    public string? TransactionId { get; set; }
}

/// <summary>Events of one process, the oldest first.</summary>
public sealed class AnalyticsBatch
{
    /// <summary>Where players send them; match servers add "/Server".</summary>
    public const string Path = "api/services/app/Analytics/Events";

    public string Build { get; set; } = "";
    public string Device { get; set; } = "";
    public List<AnalyticsEvent> Events { get; set; } = [];
}
