using VelnorHttpService.Velnor.ChestService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace VelnorHttpService;

public enum RewardType { ChestReward, TrophyReward, KingsJourneyReward, ChestCycleReward, Tutorial, Trophy }

public sealed class GetTakenRewardByHistoryIdDto
{
    public string? HistoryId { get; set; }
}

/// <summary>What a match has brought a player.</summary>
public sealed class RewardLogDto
{
    public RewardType RewardType { get; set; }
    public long UserId { get; set; }

    /// <summary>It belongs to whoever asks.</summary>
    public bool? IsMine { get; set; }
    public ItemType ItemType { get; set; }
    public Guid? CardId { get; set; }
    public Guid? ChestId { get; set; }
    public ChestType? ChestType { get; set; }
    public Guid? HistoryId { get; set; }

    /// <summary>Trophies lost are negative.</summary>
    public long Amount { get; set; }
}

public sealed class HistoryEndSendMessageDto
{
    public string? Id { get; set; }
    public List<RewardLogDto> Items { get; set; } = [];
}
