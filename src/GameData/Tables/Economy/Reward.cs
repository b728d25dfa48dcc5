using VelnorHttpService.Velnor.CardService.Dto;

namespace GameData;

/// <summary>
/// One thing that a table promises: <c>{ "Coins": 100 }</c>, <c>{ "Gems": 10 }</c>, <c>{ "Chest": "Super" }</c>,
/// copies of a card, <c>{ "Cards": 10, "Card": "Knight" }</c>,
/// or of one that is picked, <c>{ "Cards": 5, "Rarity": "Rare" }</c>.
/// </summary>
public sealed record Reward
{
    public int Coins { get; init; }
    public int Gems { get; init; }
    public string? Chest { get; init; }

    /// <summary>Copies of one card.</summary>
    public int Cards { get; init; }
    public string? Card { get; init; }
    public CardRarityType? Rarity { get; init; }
}
