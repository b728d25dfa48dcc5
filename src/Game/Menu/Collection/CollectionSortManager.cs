/*
 * Keeps the current order of the collection and sorts cards by it. A press of the button sets the
 * next order and its label first and refreshes the panel after that, so the refresh already finds
 * the new order.
 */
using Engine.Interface;

namespace GameCore.UI;

/// <summary>The order of the collection, which a button leads round.</summary>
public sealed class CollectionSortManager : Scenelet
{
    /// <summary>
    /// The button leads round in this order, and the names are the ends of text keys, such as
    /// Collection.Sort.Mana.
    /// </summary>
    public enum SortTypes { Rarity, Reverse_Rarity, Level, Mana, Arena }

    public required Text SortTypeText { get; init; }

    public SortTypes currentSortType { get; private set; } = SortTypes.Arena;

    protected override void OnCreated() => ChangeSortTypeText(currentSortType);

    public void SwitchNextSortType()
    {
        UICardMenu.Instance.Deactivate();
        ChangeSortTypeText(currentSortType = GetNextSortType());
        VevovuPanel.Instance.RefreshCollections(withAnimation: true);
    }

    /// <summary>
    /// After the last comes the first: Arena is 4, and (4 + 1) % 5 gives 0, which is Rarity.
    /// </summary>
    public SortTypes GetNextSortType() => (SortTypes)(((int)currentSortType + 1) % Enum.GetValues<SortTypes>().Length);

    public void ChangeSortTypeText(SortTypes sortType) => SortTypeText.Key = $"Collection.Sort.{sortType}";

    /// <summary>Cards that are alike keep the order in which they come.</summary>
    public IEnumerable<Card> Sort(IEnumerable<Card> cards)
    {
        var tables = GameTables.Current;
        // The order is chosen now, but the keys are read only when the result is walked through.
        return currentSortType switch
        {
            SortTypes.Rarity => cards.OrderByDescending(card => tables.Card(card.Name)!.Rarity),
            SortTypes.Reverse_Rarity => cards.OrderByDescending(card => tables.Card(card.Name)!.Rarity).Reverse(),
            SortTypes.Level => cards.OrderBy(card => UserCardManager.Instance?.LevelOfCard(card)),
            SortTypes.Mana => cards.OrderBy(static card => card.manaCost),
            _ => cards.OrderBy(card => tables.Card(card.Name)!.Arena),
        };
    }
}
