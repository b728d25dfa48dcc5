using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Economy;

/// <summary>Rewards of the tables, as they travel.</summary>
static class Rewards
{
    public static ChestRow Chest(this GameTables tables, string name) =>
        tables.Chests.First(chest => chest.Name == name);

    /// <summary>What a reward is for players of an arena. One that names no card gets that of its place.</summary>
    public static ObtainableItem Item(
        this GameTables tables, Reward reward, string place, ArenaType arena, int number = 0) => reward switch
        {
            { Coins: > 0 } => new() { Type = ItemType.Coin, Amount = reward.Coins },
            { Gems: > 0 } => new() { Type = ItemType.Gem, Amount = reward.Gems },
            { Chest: { } chest } => new() { Type = ItemType.Chest, ItemId = tables.Chest(chest).Id, Amount = 1 },
            { Card: { } card } => new()
            {
                Type = ItemType.Card,
                ItemId = Guid.Parse(tables.Card(card)!.Id),
                Amount = reward.Cards,
            },
            _ => new()
            {
                Type = ItemType.Card,
                ItemId = Guid.Parse(tables.Pick(place, reward.Rarity, arena, number).Id),
                Amount = reward.Cards,
            },
        };

    /// <summary>As they are shown: the best last.</summary>
    public static List<ObtainableItem> InOrder(this GameTables tables, IEnumerable<ObtainableItem> items) =>
        [.. items.OrderBy(item => item.Type switch { ItemType.Gem => 0, ItemType.Coin => 1, _ => 2 })
            .ThenBy(item => item.ItemId is { } card ? tables.CardById(card.ToString())!.Rarity : 0)
            .ThenByDescending(item => item.Amount).ThenBy(item => item.ItemId)];

    public static List<RewardItem> Items(
        this GameTables tables, IEnumerable<Reward> rewards, string place, ArenaType arena) =>
        [.. rewards.Select((reward, number) => tables.Travelling(tables.Item(reward, place, arena, number)))];

    public static RewardItem Travelling(this GameTables tables, ObtainableItem item) => new()
    {
        ItemType = item.Type,
        ItemId = item.ItemId?.ToString() ?? "",
        Amount = item.Amount,
        ChestType = item.Type == ItemType.Chest ? tables.Chests.First(chest => chest.Id == item.ItemId).Type : null,
    };
}
