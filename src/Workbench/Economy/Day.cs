namespace Workbench.Economy;

/// <summary>What came in and went out in a day, and what is left.</summary>
readonly record struct Flow(long In, long Out, long Left);

/// <summary>How a day has ended for a player, and what it has brought.</summary>
sealed record Day
{
    public required int Trophies { get; init; }
    public required int Arena { get; init; }
    public required int Level { get; init; }

    /// <summary>Its battles: won or not.</summary>
    public required List<bool> Results { get; init; }
    public int Fought => Results.Count;
    public int Won => Results.Count(static won => won);
    public required int Chests { get; init; }
    public required Flow Coins { get; init; }
    public required Flow Gems { get; init; }
    public required int Upgrades { get; init; }

    /// <summary>Rewards of trophy road, journey, pass and calendar.</summary>
    public required int Rewards { get; init; }

    /// <summary>Cards of the deck that could rise but for the coins, and those that lack copies.</summary>
    public required int WaitForCoins { get; init; }
    public required int WaitForCopies { get; init; }
    public required List<(string Card, int Level)> Deck { get; init; }

    /// <summary>The level of each card that the player has.</summary>
    public required Dictionary<string, int> Cards { get; init; }

    /// <summary>Chests of each kind that have been won so far.</summary>
    public required Dictionary<string, int> Kinds { get; init; }

    /// <summary>Coins and gems by where they came from.</summary>
    public required Dictionary<(string Item, string From), long> Sources { get; init; }
    public required List<string> News { get; init; }

    public double DeckLevel => Deck.Average(card => card.Level);
}
