using VelnorHttpService.Velnor.InventoryService.Dto;

namespace VelnorHttpService
{
    /// <summary>What the shop offers a player today.</summary>
    public sealed class DailyOfferDto
    {
        public string? Id { get; set; }
        public string? Name { get; set; }
        public List<DailyOfferItem> Items { get; set; } = [];
        public DateTime PublishDate { get; set; }
        public DateTime EndDate { get; set; }
    }

    public sealed class DailyOfferItem : RewardItem
    {
        public string? Id { get; set; }
        public bool? IsClaim { get; set; }
        public bool? IsLock { get; set; }

        /// <summary>The player's level that unlocks it.</summary>
        public int Level { get; set; }
        public ItemType CurrencyType { get; set; }

        /// <summary>0 is a gift.</summary>
        public int Price { get; set; }
    }

    public sealed class ClaimDailyOfferInput
    {
        public string? Id { get; set; }
        public string? ItemId { get; set; }
    }
}

public enum OfferTemplateType { Single, Multiple }

/// <summary>A special offer that a player has for some hours.</summary>
public sealed class OfferTemplateDto
{
    public string? Name { get; set; }
    public List<VelnorHttpService.ProductDto> Products { get; set; } = [];
    public OfferTemplateType OfferTemplateType { get; set; }
    public Guid? NextOfferId { get; set; }
    public bool IsFirst { get; set; }
    public DateTime? ActivePeriod { get; set; }

    /// <summary>When the player got it.</summary>
    public DateTime CreationTime { get; set; }
}

public sealed class ActiveOfferForUserDto
{
    public Guid Id { get; set; }
    public long UserId { get; set; }
    public Guid OfferTemplateId { get; set; }
}
