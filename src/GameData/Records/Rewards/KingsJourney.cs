namespace VelnorHttpService;

/// <summary>A step of the King's Journey, as a player sees it.</summary>
public sealed class KingsJourneyDto
{
    public ExperienceLevelPointDto? ExperienceLevelPoint { get; set; }
    public bool IsTaken { get; set; }
}

/// <summary>A level and what it brings.</summary>
public sealed class ExperienceLevelPointDto
{
    public Guid Id { get; set; }
    public long ExperienceLevel { get; set; }
    public long ExperienceThisLevel { get; set; }
    public long ExperienceNextLevel { get; set; }
    public string? UnLock1 { get; set; }
    public string? UnLock2 { get; set; }
    public string? UnLock3 { get; set; }
    public List<RewardItem> RewardItems { get; set; } = [];
}

public sealed class ClaimRewardsDto
{
    public Guid ExpId { get; set; }
}
