namespace VelnorHttpService.Velnor.InventoryService.Dto
{
    public enum ItemType { Chest, Card, Gem, Coin, Dollar, Iap, Trophy, BattlePass }
}

namespace VelnorHttpService.Velnor.ChestService.Dto
{
    using InventoryService.Dto;

    public enum ChestType { SUPER, MEGA, RELIC, HYPER }

    /// <summary>A kind of chest.</summary>
    public sealed class ChestDto
    {
        public string Name { get; set; } = "";
        public string Description { get; set; } = "";
        public ChestType Type { get; set; }
        public List<ChestItemsDto> Items { get; set; } = [];
    }

    /// <summary>One of the things that a chest may hold.</summary>
    public sealed class ChestItemsDto
    {
        public string Id { get; set; } = "";
        public string ItemId { get; set; } = "";
        public ItemType Type { get; set; }
        public string? CardId { get; set; }
        public int? CoinCount { get; set; }
        public int? GemCount { get; set; }
    }
}

namespace VelnorHttpService.Velnor.InventoryService
{
    using Dto;

    /// <summary>Something that a chest or another reward has granted.</summary>
    public sealed class ObtainableItem
    {
        public ItemType Type { get; set; }
        public Guid? ItemId { get; set; }
        public long Amount { get; set; }
    }
}

namespace VelnorHttpService
{
    using Velnor.ChestService.Dto;
    using Velnor.InventoryService.Dto;

    /// <summary>A reward that is offered or granted.</summary>
    public class RewardItem
    {
        public ItemType ItemType { get; set; }

        /// <summary>The card's or the chest's id.</summary>
        public string ItemId { get; set; } = "";
        public long Amount { get; set; }
        public ChestType? ChestType { get; set; }
    }
}
