using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Economy;

/// <summary>Decides what is in a chest: coins first, then stacks of cards, the rarest last.</summary>
static class ChestRolls
{
    public static List<ObtainableItem> Roll(this GameTables tables, ChestRow chest, ArenaType arena, Random random)
    {
        var items = new List<ObtainableItem>();
        if (random.Next(chest.Coins[0], chest.Coins[1] + 1) is > 0 and var coins)
            items.Add(new() { Type = ItemType.Coin, Amount = coins });
        var stacks = chest.Fixed.Count > 0 ? Told(tables, chest, arena, random) : Drawn(tables, chest, arena, random);
        items.AddRange(stacks.OrderBy(stack => stack.Card.Rarity).Select(stack =>
            new ObtainableItem { Type = ItemType.Card, ItemId = Guid.Parse(stack.Card.Id), Amount = stack.Copies }));
        return items;
    }

    static IEnumerable<(CardRow Card, int Copies)> Told(
        GameTables tables, ChestRow chest, ArenaType arena, Random random)
    {
        var taken = new HashSet<CardRow>();
        foreach (var (rarity, copies) in chest.Fixed) yield return (Draw(tables, rarity, arena, taken, random), copies);
    }

    static IEnumerable<(CardRow Card, int Copies)> Drawn(
        GameTables tables, ChestRow chest, ArenaType arena, Random random)
    {
        if (chest.Stacks == 0) return [];
        var taken = new HashSet<CardRow>();
        var first = chest.First is null ? null : tables.Card(chest.First);
        if (first is not null) taken.Add(first);

        // The first stack is common: it takes the copies that rarer ones leave over.
        var rarities = Enumerable.Range(0, chest.Stacks)
            .Select(stack => stack == 0 ? CardRarityType.Common : DrawRarity(chest, random));
        var cards = rarities.Select((rarity, stack) => stack == 0 && first is not null ? first : Draw(tables, rarity, arena, taken, random)).ToArray();
        var shares = cards.Select(card => ShareOf(card) * (0.75 + random.NextDouble() / 2)).ToArray();
        var copies = shares.Select(share => Math.Max(1, (int)(chest.Cards * share / shares.Sum()))).ToArray();
        copies[0] += chest.Cards - copies.Sum();
        return cards.Zip(copies);

        double ShareOf(CardRow card) => tables.Upgrades.Rarities[card.Rarity].Copies;
    }

    static CardRarityType DrawRarity(ChestRow chest, Random random)
    {
        var left = random.Next(chest.Weights.Values.Sum());
        return chest.Weights.First(weight => (left -= weight.Value) < 0).Key;
    }

    static CardRow Draw(
        GameTables tables, CardRarityType rarity, ArenaType arena, HashSet<CardRow> taken, Random random)
    {
        var cards = tables.CardsOf(rarity, arena);
        var fresh = cards.Where(card => !taken.Contains(card)).ToArray();
        var card = fresh.Length > 0 ? fresh[random.Next(fresh.Length)] : cards[random.Next(cards.Count)];
        taken.Add(card);
        return card;
    }
}
