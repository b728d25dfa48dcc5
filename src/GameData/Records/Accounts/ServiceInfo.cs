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
}

public sealed class PingServerTimeDto
{
    public DateTime ServerTime { get; set; }
}
