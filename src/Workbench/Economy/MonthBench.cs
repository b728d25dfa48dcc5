/*
 * Plays the same span of days once for each kind of spending, prints the figures and then holds
 * them against the goals. Run has PlayerLife.Live make the days, passes them to Print when there
 * is one kind or to Compare when there are more, and leaves the verdict to EconomyGoals.Check. The
 * lives share no state here; they meet only in the dictionary of months. With the argument
 * "newcomers" Begin runs instead, which looks only at the first battles.
 */
using GameData;

namespace Workbench.Economy;

/// <summary>
/// Lives through two months as players do who never pay, who buy the pass, and who buy everything, and tells what it was
/// like. Fails where the economy misses its goals.
/// </summary>
static class MonthBench
{
    public static void Run(Arguments arguments)
    {
        // Returns before the goals are looked at, so this way reports numbers but doesn't fail on
        // a missed goal.
        if (arguments["newcomers"] is not null)
        {
            Begin(arguments);
            return;
        }
        // The name is read whatever its case, and one that Spending doesn't know makes Enum.Parse
        // throw. If the only kind isn't Free, Check leaves out reach, shortage and skill, which
        // need the days of a free player.
        var kinds = arguments["kind"] is { } kind ? [Enum.Parse<Spending>(kind, ignoreCase: true)] : Enum.GetValues<Spending>();
        // PLINQ takes no asynchronous steps, so each life blocks a worker until it is over; the
        // degree of parallelism lets all kinds run at once. AsOrdered keeps the order of kinds,
        // whichever life ends first.
        var months = kinds.AsParallel().AsOrdered().WithDegreeOfParallelism(kinds.Length)
            .Select(kind => (Kind: kind, Days: PlayerLife.Live(kind, (int)arguments.Number("days", 60), arguments).GetAwaiter().GetResult()))
            .ToDictionary(month => month.Kind, month => month.Days);
        if (months.Count == 1) Print(months[kinds[0]]);
        else Compare(months);
        foreach (var (who, days) in months) PrintSources(who, days);
        var faults = EconomyGoals.Check(GameTables.Of(new WorldOptions().AssetFolder), months, arguments);
        foreach (var fault in faults) Console.WriteLine($"MISSED: {fault}");
        // Thrown only after the faults are printed, so that one run shows them all.
        if (faults.Count > 0) throw new InvalidOperationException($"The economy misses {faults.Count} of its goals.");
        Console.WriteLine("The economy meets its goals.");
    }

    /// <summary>How the first battles go for many newcomers.</summary>
    static void Begin(Arguments arguments)
    {
        // Sets the argument "matches" and also bounds the index into Results below, so both must
        // stay the same number. Visit splits 10 battles over its four visits as 2, 3, 2 and 3, and
        // each adds one result.
        const int Battles = 10;
        // Each newcomer has a seed of his own, from 1 up, and lives one day; [0] is that day.
        var all = Enumerable.Range(1, (int)arguments.Number("newcomers", 20)).AsParallel().Select(seed =>
            PlayerLife.Live(Spending.Free, 1, arguments.With("seed", $"{seed}").With("matches", $"{Battles}"))
                .GetAwaiter().GetResult()[0].Results).ToList();
        for (var battle = 0; battle < Battles; battle++)
            Console.WriteLine($"battle {battle + 1,2}: won by {all.Average(results => results[battle] ? 1.0 : 0):0%}");
        // The mean of wins per player, divided by the battles: 6.4 wins on average give 64%.
        Console.WriteLine($"Newcomers win {all.Average(results => results.Count(won => won)) / Battles:0%} of their first {Battles} battles, "
            + $"the luckiest {all.Max(results => results.Count(won => won))}, the unluckiest {all.Min(results => results.Count(won => won))}.");
    }

    static void Print(List<Day> days)
    {
        Console.WriteLine("day trophies arena  won chests cards  deck best  coins:  in   out  left  gems: in  out left  "
            + "rewards  rises  wait coins/copies  level  new");
        foreach (var (day, number) in days.Select((day, index) => (day, index + 1)))
            Console.WriteLine($"{number,3} {day.Trophies,8} {day.Arena,5} {day.Won,2}/{day.Fought} {day.Chests,6} "
                + $"{day.Cards.Count,5} {day.DeckLevel,5:0.0} {day.Cards.Values.Max(),4}  "
                + $"{day.Coins.In,10} {day.Coins.Out,5} {day.Coins.Left,5}  {day.Gems.In,8} {day.Gems.Out,4} {day.Gems.Left,4}  "
                + $"{day.Rewards,7}  {day.Upgrades,5}  {day.WaitForCoins,10}/{day.WaitForCopies,-6}  {day.Level,5}  {string.Join(", ", day.News)}");
    }

    /// <summary>Every day of the first week, and then two a week.</summary>
    static void Compare(Dictionary<Spending, List<Day>> months)
    {
        Console.WriteLine("    " + string.Concat(months.Keys.Select(kind => $"| {kind.ToString().ToLowerInvariant(),-51}")));
        Console.WriteLine("day " + string.Concat(months.Keys.Select(_ => "| trophies won cards deck level rises  coins  gems new ")));
        // The index starts at 0: after days 1 to 7 come 10, 14, 17, 21 and so on, and the last day
        // whatever its number. All lives were given the same number of days, so the first one's
        // count fits the others.
        for (var day = 0; day < months.Values.First().Count; day++)
            if (day < 7 || day % 7 is 2 or 6 || day == months.Values.First().Count - 1)
                Console.WriteLine($"{day + 1,3} " + string.Concat(months.Values.Select(days => Row(days[day]))));

        static string Row(Day day) => $"| {day.Trophies,8} {day.Won,1}/{day.Fought} {day.Cards.Count,5} "
            + $"{day.DeckLevel,4:0.0} {day.Level,5} {day.Upgrades,5} {day.Coins.Left,6} {day.Gems.Left,5} {day.News.Count,3} ";
    }

    /// <summary>Where coins and gems came from in the whole month.</summary>
    static void PrintSources(Spending kind, List<Day> days)
    {
        foreach (var item in new[] { "coin", "gem" })
        {
            // Sources holds only what came in, so these are sums of income and not what is left:
            // 300 coins from "road" on one day and 200 on another give "road 500".
            var from = days.SelectMany(day => day.Sources).Where(source => source.Key.Item == item)
                .GroupBy(source => source.Key.From, source => source.Value).Select(source => (source.Key, Sum: source.Sum())).ToList();
            Console.WriteLine($"{kind.ToString().ToLowerInvariant()}: {from.Sum(source => source.Sum)} {item}s from "
                + string.Join(", ", from.OrderByDescending(source => source.Sum).Select(source => $"{source.Key} {source.Sum}")));
        }
    }
}
