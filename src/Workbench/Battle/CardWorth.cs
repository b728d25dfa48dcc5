namespace Workbench.Battle;

/// <summary>
/// How often a card would win in an average deck against another one. What its companions and opponents were worth is
/// taken out, so that far fewer matches tell than by counting wins.
/// </summary>
sealed class CardWorth
{
    const int Rounds = 300;
    const double Doubt = 4; // so many matches' worth of belief that a card is an average one

    readonly Dictionary<string, double> worth;

    public CardWorth(IReadOnlyList<(List<string> Winner, List<string> Loser)> matches)
    {
        worth = matches.SelectMany(match => match.Winner.Concat(match.Loser)).Distinct().ToDictionary(card => card, _ => 0.0);
        var lean = new Dictionary<string, double>();
        var step = 1 / (Doubt + 4 * matches.Count * 16.0 / worth.Count); // so small that it never overshoots
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var (card, value) in worth) lean[card] = -Doubt * value;
            foreach (var (winner, loser) in matches)
            {
                var surprise = 1 - Chance(winner.Sum(card => worth[card]) - loser.Sum(card => worth[card]));
                foreach (var card in winner) lean[card] += surprise;
                foreach (var card in loser) lean[card] -= surprise;
            }
            foreach (var (card, value) in lean) worth[card] += step * value;
        }
    }

    public int Count => worth.Count;

    public double this[string card] => Chance(worth[card]);

    static double Chance(double lead) => 1 / (1 + Math.Exp(-lead));
}
