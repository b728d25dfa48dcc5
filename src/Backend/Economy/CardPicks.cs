using VelnorHttpService.Velnor.CardService.Dto;

namespace Backend.Economy;

/// <summary>Finds cards for rewards that don't name one. The same place always has the same card.</summary>
static class CardPicks
{
    /// <summary>A card that players of an arena can get. A second one for the same place is another.</summary>
    public static CardRow Pick(
        this GameTables tables, string place, CardRarityType? rarity, ArenaType arena, int number = 0)
    {
        var cards = tables.CardsOf(rarity, arena);
        return cards[(int)((Scatter(place) + (ulong)number) % (ulong)cards.Count)];
    }

    /// <summary>Cards of a rarity that an arena has unlocked; of the next one below when there are none.</summary>
    public static IReadOnlyList<CardRow> CardsOf(this GameTables tables, CardRarityType? rarity, ArenaType arena)
    {
        for (var wanted = rarity; wanted >= CardRarityType.Common; wanted--)
            if (Unlocked(wanted) is { Length: > 0 } cards) return cards;
        return Unlocked(null);

        CardRow[] Unlocked(CardRarityType? of) =>
            [.. tables.Cards.Where(card => card.IsCollectible && card.Arena <= arena
                && (of is null || card.Rarity == of))];
    }

    // Text hashes of .NET differ from run to run; this one (FNV-1a) does not. It is stirred once more at the end: places
    // differ in their last letter, which has not spread by then.
    static ulong Scatter(string text)
    {
        var hash = text.Aggregate(14695981039346656037UL, (hash, letter) => (hash ^ letter) * 1099511628211UL);
        hash = (hash ^ hash >> 32) * 0x9E3779B97F4A7C15;
        return hash ^ hash >> 29;
    }
}
