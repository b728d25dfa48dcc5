namespace VelnorHttpService;

public enum VevovuPassType { CrownPass, BattlePass }

/// <summary>The season's pass with what a player has reached in it.</summary>
public sealed class VevovuPassDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Description { get; set; }
    public VevovuPassType Type { get; set; }

    // Two rows, step by step beside each other.
    public List<CheckPoint> FreePoints { get; set; } = [];
    public List<CheckPoint> PremiumPoints { get; set; } = [];
    public bool IsActive { get; set; }
    public UserPassDto? UserRecord { get; set; }

    /// <summary>What a claim has granted.</summary>
    public List<RewardItem> RewardItems { get; set; } = [];
}

public sealed class CheckPoint
{
    public string? Id { get; set; }
    public bool? IsObtain { get; set; }
    public bool? CanBeObtain { get; set; }
    public bool IsFree { get; set; }

    /// <summary>Crowns from the step before to this one.</summary>
    public long ReachCrownCount { get; set; }
    public List<RewardItem> Rewards { get; set; } = [];
}

public sealed class UserPassDto
{
    public long UserId { get; set; }
    public string? VevovuPassId { get; set; }
    public int CrownCount { get; set; }
    public bool? IsPremium { get; set; }
}

public sealed class ObtainRewardInput
{
    public string? Id { get; set; }
    public string? CheckPointId { get; set; }
}
