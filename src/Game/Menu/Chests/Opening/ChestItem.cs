using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>Something that comes out of a chest: copies of a card, coins or gems.</summary>
public readonly record struct ChestItem(ItemType Type, Card? Card, long Amount)
{
    public int Rarity => Card is null ? -1 : (int)(GameTables.Current.Card(Card.Name)?.Rarity ?? 0);

    public static ChestItem Of(ObtainableItem item) => new(item.Type, CardOf($"{item.ItemId}"), item.Amount);
    public static ChestItem Of(RewardItem item) => new(item.ItemType, CardOf(item.ItemId), item.Amount);

    static Card? CardOf(string id) => CardsList.Instance.AllCardsList.GetCardByBackendID(id);

    /// <summary>
    /// In the order in which they are shown: cards, the rarest last, then coins and gems. What is there twice is added up,
    /// and what nobody could show is left out.
    /// </summary>
    public static List<ChestItem> InOrder(IEnumerable<ChestItem> items) =>
    [
        .. items.Where(static item => item.Amount > 0 && (item.Type is ItemType.Coin or ItemType.Gem || item is { Type: ItemType.Card, Card: not null }))
            .GroupBy(static item => (item.Type, item.Card))
            .Select(static same => new ChestItem(same.Key.Type, same.Key.Card, same.Sum(static item => item.Amount)))
            .OrderBy(static item => item.Type switch { ItemType.Card => 0, ItemType.Coin => 1, _ => 2 }).ThenBy(static item => item.Rarity),
    ];
}

/// <summary>How many copies of a card the player has to spare, and how many its next level takes; 0 at the top level.</summary>
public readonly record struct CardStanding(int Level, int Copies, int Needed)
{
    public static CardStanding Of(Card card) => InventoryManager.Instance is not { } inventory ? default : new(
        inventory.GetCardLevel(card.Name), Math.Max(0, inventory.GetCardCount(card.Name)),
        CardsList.Instance.AllCardsList.GetUpgradeRequirements(card.Name)?.CardCount ?? 0);
}
