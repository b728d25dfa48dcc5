using VelnorHttpService.Velnor.ChestService.Dto;
using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;

/// <summary>A day of the calendar of rewards.</summary>
public sealed class DailyRewardDto
{
    public string? Name { get; set; }
    public List<Item> Items { get; set; } = [];
}

/// <summary>One of the things that a day brings.</summary>
public sealed class Item
{
    public ItemType ItemType { get; set; }
    public Guid? ItemId { get; set; }
    public long Amount { get; set; }
    public ChestType? ChestType { get; set; }
}

public sealed class DailyRewardUserDto
{
    public long UserId { get; set; }

    /// <summary>The day that comes next, counted from 1.</summary>
    public long DailyRewardId { get; set; }
    public DateTime LastClaimDate { get; set; }
    public DateTime AvailableAt { get; set; }
    public bool IsClaimed { get; set; }
}

public sealed class ClaimRewardDto
{
    public List<Item> Items { get; set; } = [];
    public List<ObtainableItem> ObtainableItems { get; set; } = [];
    public string? DailyRewardName { get; set; }
    public long DailyRewardId { get; set; }
}
