/*
 * Carries inbox letters, the request that picks one by its id, and the answer to a claim; it is
 * plain data without logic, and ItemType is shared with the inventory.
 */
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace VelnorHttpService;

public sealed class InboxDto
{
    public string? id { get; set; }
    public long userId { get; set; }
    public string? title { get; set; }
    public string? description { get; set; }
    public int? amount { get; set; }

    /// <summary>The chest or the card that comes with it.</summary>
    public string? itemId { get; set; }

    /// <summary>None: it comes without a reward.</summary>
    public ItemType? itemType { get; set; }
    public DateTime createdDate { get; set; }
    public bool? isRead { get; set; }
    /// <summary>
    /// Null differs from false here, so compare with true instead of reading it as a plain bool.
    /// </summary>
    public bool? isClaim { get; set; }
}

public sealed class InboxMessageInput
{
    public string? messageId { get; set; }
}

public sealed class ClaimRewardOutputDto
{
    public int amount { get; set; }
    public ItemType itemType { get; set; }
    public List<RewardItem> rewardItems { get; set; } = [];
}
