using VelnorHttpService.Velnor.CardService.Dto;

namespace GameData;

/// <summary>What it takes to raise a card from each level to the next, and what that teaches the player.</summary>
public sealed record UpgradeTable
{
    public required IReadOnlyList<int> Copies { get; init; }
    public required IReadOnlyList<int> Coins { get; init; }
    public required IReadOnlyList<int> Experience { get; init; }

    /// <summary>Rare cards take fewer copies and more coins.</summary>
    public required IReadOnlyDictionary<CardRarityType, Factors> Rarities { get; init; }

    public sealed record Factors(double Copies, double Coins);

    public List<UpgradeRequirement> Of(CardRarityType rarity)
    {
        var factors = Rarities[rarity];
        return [.. Copies.Zip(Coins, (copies, coins) => new UpgradeRequirement
        {
            CardCount = (int)Math.Ceiling(copies * factors.Copies),
            CoinCount = (long)Math.Ceiling(coins * factors.Coins / 10) * 10,
        })];
    }
}
