using GameCore.Bots;

namespace Workbench.Battle;

/// <summary>Somebody with cards and towers of his own levels.</summary>
/// <param name="Brings">Makes the deck, in the world of the match.</param>
/// <param name="Skill">From 0 to 1 as bots have it; a negative one is that of a simulated player.</param>
/// <param name="IsPerson">Plays equally well to the end. A bot follows the match, as it does against people.</param>
public sealed record Fighter(Func<BotProfile> Brings, float Skill, bool IsPerson = true)
{
    public static Fighter Person(IEnumerable<(string Card, int Level)> deck, int towers, float skill) => new(() => new()
    {
        BotDeck = [.. deck.Select(static card => new BotProfile.BotCard(card.Card, card.Level))], BotTowerAndBaseLevel = towers,
    }, skill);

    /// <summary>The bot that players of some trophies meet.</summary>
    public static Fighter Bot(int trophies, float skill) =>
        new(() => BotSettings.Instance.GetSuitableBotProfileByTrophy(trophies)!, skill, IsPerson: false);

    /// <summary>Eight cards by chance, all at one level.</summary>
    public static Fighter Anybody(int level, float? skill = null) => new(() =>
    {
        var cards = AllCardsList.Instance!.AllCards.ToList();
        World.Current.Random.Shuffle(cards);
        return new()
        {
            BotDeck = [.. cards.Take(BotProfile.DeckSize).Select(card => new BotProfile.BotCard(card, level))],
            BotTowerAndBaseLevel = level,
        };
    }, skill ?? -1);

    /// <summary>How often one beats the other, from both sides of the field.</summary>
    public static double Compare(int matches, Fighter one, Fighter other)
    {
        var (won, gate) = (0.0, new Lock());
        Parallel.For(0, matches, i =>
        {
            var isBlue = i % 2 == 0;
            using var duel = isBlue ? new Duel((ulong)i + 1, one, other) : new Duel((ulong)i + 1, other, one);
            duel.Play();
            lock (gate) won += duel.Winner == (isBlue ? Duel.Blue : Duel.Red) ? 1 : duel.Winner == -1 ? 0.5 : 0;
        });
        return won / matches;
    }
}
