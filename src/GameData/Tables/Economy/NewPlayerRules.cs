namespace GameData;

/// <summary>What a new player begins with, and gets for the first matches.</summary>
public sealed record NewPlayerRules
{
    public required int Coins { get; init; }
    public required int Gems { get; init; }

    /// <summary>Eight cards, by name. All three decks begin with them.</summary>
    public required IReadOnlyList<string> Deck { get; init; }

    /// <summary>What each finished match of the tutorial brings.</summary>
    public required IReadOnlyList<IReadOnlyList<Reward>> Tutorial { get; init; }
    public required Letter Welcome { get; init; }

    /// <summary>For linking an account of another service, once.</summary>
    public required Reward LinkedAccount { get; init; }

    public sealed record Letter(string Title, string Text, Reward? Reward);
}
