using GameData;
using Workbench.Battle;

namespace Workbench.Economy;

/// <summary>What the economy has to hold to, whatever else changes in its tables.</summary>
sealed class EconomyGoals
{
    /// <summary>Somebody who plays every day sees each card within so many days.</summary>
    const double LongestWait = 60;

    /// <summary>How often a clearly better player must beat one who has paid for his cards.</summary>
    const double SkillWins = 0.6;
    const float Good = 0.8f, Poor = 0.4f;

    /// <summary>Once the first days are over, players win about every second battle, whatever they pay.</summary>
    static readonly (double Least, double Most) fair = (0.4, 0.65);
    const int FirstDays = 7;

    /// <summary>Of the cards in a deck that can't rise, so many lack coins rather than copies: both run short, and neither is worth nothing.</summary>
    static readonly (double Least, double Most) lackCoins = (0.33, 0.67);

    readonly List<string> missed = [];

    /// <summary>Sentences that say what is wrong; none when all is well.</summary>
    public static List<string> Check(GameTables tables, Dictionary<Spending, List<Day>> months, Arguments arguments)
    {
        var goals = new EconomyGoals();
        foreach (var (who, days) in months) goals.CheckProgress(who, days);
        if (months.TryGetValue(Spending.Free, out var free))
        {
            goals.CheckReach(tables, free);
            goals.CheckShortage(free);
            foreach (var (who, days) in months.Where(month => month.Key != Spending.Free))
                goals.CheckSkill(who, free, days, (int)arguments.Number("duels", 60));
        }
        if (!arguments.Has("quick"))
            foreach (var (who, days) in months) goals.CheckOpponents(who, days);
        return goals.missed;
    }

    void CheckProgress(Spending who, List<Day> days)
    {
        for (var day = 0; day < days.Count; day++)
            if (days[day] is { Upgrades: 0, Rewards: 0, News: [] }) missed.Add($"day {day + 1} brings nothing to a player of kind {who}.");
    }

    void CheckReach(GameTables tables, List<Day> days)
    {
        var cards = CardReach.DaysBetween(tables, days[^1], days.Count);
        CardReach.Print(cards);
        foreach (var (card, wait) in cards)
            if (wait > LongestWait) missed.Add($"{card.Name} comes every {wait:0} days.");
    }

    void CheckShortage(List<Day> days)
    {
        var later = days.Skip(FirstDays).ToList();
        if (later.Count == 0) return;
        var (coins, copies) = (later.Sum(static day => day.WaitForCoins), later.Sum(static day => day.WaitForCopies));
        var share = (double)coins / Math.Max(1, coins + copies);
        Console.WriteLine($"of the cards that wait, {share:0%} wait for coins, the others for copies");
        if (share < lackCoins.Least || share > lackCoins.Most) missed.Add($"coins and copies don't run short alike: {share:0%} of the cards wait for coins.");
    }

    void CheckSkill(Spending who, List<Day> free, List<Day> paying, int duels)
    {
        foreach (var day in new[] { 7, 14, 30, 60 }.Where(day => day <= free.Count))
        {
            var (poor, rich) = (free[day - 1], paying[day - 1]);
            var share = Compare(Good, Poor);
            var even = Compare(0.5f, 0.5f);
            Console.WriteLine($"day {day,2}: who never pays beats {who} {share:0%} of the time when he is clearly better, {even:0%} when he isn't");
            if (share < SkillWins) missed.Add($"on day {day} money beats skill: {who} loses only {share:0%}.");

            // Both play the same cards, each at his own levels: taste is no matter of money.
            double Compare(float one, float other) =>
                (Fighter.Compare(duels / 2, Person(poor, poor, one), Person(poor, rich, other))
                    + Fighter.Compare(duels / 2, Person(rich, poor, one), Person(rich, rich, other))) / 2;
        }

        static Fighter Person(Day cards, Day levels, float skill) => Fighter.Person(
            [.. cards.Deck.OrderByDescending(card => card.Level).Zip(levels.Deck.Select(card => card.Level).OrderDescending(),
                (card, level) => (card.Card, level))], levels.Level, skill);
    }

    void CheckOpponents(Spending who, List<Day> days)
    {
        var later = days.Skip(FirstDays).ToList();
        if (later.Count == 0) return;
        var share = Share(later);
        Console.WriteLine($"{who} wins {Share(days.Take(FirstDays)):0%} in the first week, {share:0%} later");
        if (share < fair.Least || share > fair.Most) missed.Add($"{who} wins {share:0%} of the battles: the opponents don't fit.");

        static double Share(IEnumerable<Day> days) => days.SelectMany(day => day.Results).Average(won => won ? 1.0 : 0);
    }
}
