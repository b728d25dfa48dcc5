namespace VelnorHttpService.Velnor.LeaderBoarService;

public sealed class ServiceInfoDto
{
    /// <summary>The backend's own version.</summary>
    public string? VlnVersion { get; set; }

    /// <summary>A whole number: a build goes on when its own compatible version is at least this one.</summary>
    public string? ServerVersion { get; set; }
    public string? AndroidVersion { get; set; }
    public string? IosVersion { get; set; }
    public DateTime ServerTime { get; set; }

    /// <summary>Nobody can play until the makers are done.</summary>
    public bool IsUnderMaintenance { get; set; }

    /// <summary>Players can link accounts that they have elsewhere, and get wallets for them. Older backends, who don't say, let them.</summary>
    public bool KnowsOtherAccounts { get; set; } = true;
}

public sealed class PingServerTimeDto
{
    public DateTime ServerTime { get; set; }
}
