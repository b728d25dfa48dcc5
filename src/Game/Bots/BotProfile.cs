using System.Text.Json.Serialization;

/// <summary>Whom players of some trophies meet when they meet a bot: what it plays with, and how good it seems.</summary>
public sealed class BotProfile : Asset
{
    public const int DeckSize = 8;

    /// <summary>A card with the level that the bot has it at.</summary>
    [method: JsonConstructor]
    public sealed record BotCard(string Card, int CardLevel = 1)
    {
        Card? found;

        public BotCard(Card card, int level = 1) : this(card.Name, level) => found = card;

        /// <summary>The card itself, once there is a catalogue of cards.</summary>
        public Card DeckCard => found ??= AllCardsList.Instance?.GetCardByName(Card)
            ?? throw new InvalidOperationException($"There is no card {Card}.");

        public static implicit operator Card(BotCard card) => card.DeckCard;
    }

    /// <summary>The trophies of the players that it is for, both ends included.</summary>
    public int MatchmakingMinimumTrophy, MatchmakingMaximumTrophy;

    /// <summary>The trophies that it seems to have.</summary>
    public int ShownMinimumTrophy, ShownMaximumTrophy;

    /// <summary>What it may bring. Of more than a deck holds, the first half of a deck is always there.</summary>
    public List<BotCard> BotDeck = [];
    public int BotTowerAndBaseLevel = 1;

    int shownTrophy = -1;

    /// <summary>A trophy count that stays the same for as long as the process lives.</summary>
    /// <param name="opponent">Whoever has risen above all profiles meets somebody who has, too.</param>
    public int GetRandomTrophy(int opponent = 0)
    {
        if (opponent > ShownMaximumTrophy) return opponent / 5 * 5 + 5 * World.Current.Random.Range(-12, 9);
        var steps = (ShownMaximumTrophy - ShownMinimumTrophy) / 5;
        return shownTrophy >= 0 ? shownTrophy
            : shownTrophy = ShownMinimumTrophy + 5 * World.Current.Random.Range(0, steps + 1);
    }

    /// <summary>The cards of one match.</summary>
    public List<Card> Draw()
    {
        var cards = BotDeck.ConvertAll(static card => card.DeckCard);
        if (cards.Count <= DeckSize) return cards;
        var others = cards[(DeckSize / 2)..];
        World.Current.Random.Shuffle(others);
        return [.. cards[..(DeckSize / 2)], .. others[..(DeckSize / 2)]];
    }
}
