/*
 * Rates the bot's deck against the table's columns once, in the constructor, so later lookups only
 * read stored values and don't follow level changes.
 */
namespace GameCore.Bots;

/// <summary>How a bot's cards do in one match, at the levels that both sides have them at.</summary>
public sealed class RoundCardMatrix
{
    const float WorthOfLevel = 1 / 14f;

    readonly Dictionary<(string Card, string Against), float> values = [];

    public RoundCardMatrix(BotProfile profile, BotBrain bot)
    {
        var table = CardCounterMatrix.Instance;
        var cards = AllCardsList.Instance!;
        var player = ServerPlayerManager.Instance?.serverUserInfos.Find(user => user.ConnectionId != bot.Team);
        foreach (var own in profile.BotDeck)
            foreach (var against in table.Columns)
            {
                // Falls back to level 1 when no opponent is listed yet or the column has no
                // backend id.
                var level = player is null || cards.GetBackendIDOfCardByName(against) is not { } id ? 1
                    : Math.Max(1, player.Inventory.GetUserCardLevelByCardID(id));
                var value = table[own.Card, against] ?? CardCounterMatrix.Unknown;
                // Each level of difference shifts the value by 1/14: level 9 against 2 turns 0.3
                // into 0.8, and 0.7 into 1 after the clamp.
                values[(own.Card, against)] = Math.Clamp((own.CardLevel - level) * WorthOfLevel + value, 0, 1);
            }
    }

    public float this[string card, string against] =>
        values.TryGetValue((card, against), out var value) ? value : CardCounterMatrix.Unknown;

    /// <summary>
    /// A name without "TowerBlue", in exactly that case, counts as the main base.
    /// </summary>
    public static string TowerName(BasicUnitBehaviour tower) =>
        tower.Name.Contains("TowerBlue", StringComparison.Ordinal) ? CardCounterMatrix.SideTower : CardCounterMatrix.BaseTower;
}
