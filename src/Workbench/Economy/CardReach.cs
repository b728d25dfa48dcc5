using Backend.Economy;
using GameData;
using VelnorHttpService;

namespace Workbench.Economy;

/// <summary>How long cards are in coming to somebody who has reached the last arena, from the chests that he wins alone.</summary>
static class CardReach
{
    const int Rolls = 4000;

    /// <summary>The days from one find of a card to the next, on average.</summary>
    public static Dictionary<CardRow, double> DaysBetween(GameTables tables, Day last, int days)
    {
        var finds = tables.Cards.Where(card => card.IsCollectible).ToDictionary(card => card.Id, _ => 0.0);
        var random = new Random(1);
        foreach (var (kind, count) in last.Kinds)
            for (var roll = 0; roll < Rolls; roll++)
                foreach (var item in tables.Roll(tables.Chest(kind), ArenaType.Arena4, random))
                    if (item.ItemId is { } card) finds[card.ToString()] += (double)count / days / Rolls;
        return finds.ToDictionary(find => tables.CardById(find.Key)!, find => 1 / find.Value);
    }

    public static void Print(Dictionary<CardRow, double> cards)
    {
        foreach (var rarity in cards.GroupBy(card => card.Key.Rarity).OrderBy(rarity => rarity.Key))
            Console.WriteLine($"{rarity.Key,-9} {rarity.Count(),3} cards, each found every {rarity.Average(card => card.Value),3:0} days; "
                + $"{rarity.MaxBy(card => card.Value).Key.Name} every {rarity.Max(card => card.Value):0}");
    }
}
