using System.Collections.Concurrent;
using System.Diagnostics;

namespace Workbench.Battle;

/// <summary>Plays many matches on all cores, and tells how the cards did.</summary>
static class BalanceBench
{
    sealed record Match(int Winner, double Length, bool HadOvertime, bool HadTieBreaker, long Steps,
        List<string> Blue, List<string> Red, Dictionary<(int Team, string Card), int> Plays);

    /// <summary>A match as one of its players has seen it.</summary>
    sealed record Part(Match Match, int Team, List<string> Deck);

    public static void Run(Arguments arguments)
    {
        var skills = MatchBench.SkillsOf(arguments);
        if (arguments.Has("bots") && !(skills is var (one, other) && one == other))
        {
            BotBench.Run(arguments);
            return;
        }
        var (count, first) = ((int)arguments.Number("matches", 400), (ulong)arguments.Number("seed", 1));
        var (mode, level) = (MatchBench.ModeOf(arguments), (int)arguments.Number("level", 1));
        var matches = new ConcurrentBag<Match>();
        var start = Stopwatch.GetTimestamp();
        Parallel.For(0, count, i =>
        {
            using var duel = new Duel(first + (ulong)i, mode, level, skills);
            duel.Play();
            matches.Add(new(duel.Winner ?? -1, duel.Length, duel.HadOvertime, duel.HadTieBreaker,
                duel.World.Time.FixedSteps,
                [.. duel.BlueDeck.Select(card => card.Name)], [.. duel.RedDeck.Select(card => card.Name)], duel.Plays));
        });
        Print([.. matches], Stopwatch.GetElapsedTime(start).TotalSeconds);

        // The machine may have other work: this tells what a match costs all the same.
        var work = Process.GetCurrentProcess().TotalProcessorTime.TotalMilliseconds;
        Console.WriteLine($"{work / count:0} ms of one core a match, {work / matches.Sum(match => match.Steps):0.000} ms a step");
    }

    static void Print(List<Match> matches, double seconds)
    {
        var decks = matches.SelectMany(match =>
            new Part[] { new(match, Duel.Blue, match.Blue), new(match, Duel.Red, match.Red) }).ToList();
        var worth = new CardWorth([.. matches.Where(match => match.Winner != -1)
            .Select(match => match.Winner == Duel.Blue ? (match.Blue, match.Red) : (match.Red, match.Blue))]);
        Console.WriteLine($"{"card",-20} {"fair",5} {"won",5} {"decks",6} {"plays a match",14}");
        foreach (var card in decks.SelectMany(deck => deck.Deck).Distinct().OrderByDescending(card => worth[card]))
            Console.WriteLine($"{card,-20} {worth[card],5:0%} {Won(card),5:0%} {With(card).Count(),6} "
                + $"{With(card).Average(deck => deck.Match.Plays.GetValueOrDefault((deck.Team, card))),14:0.0}");

        Console.WriteLine($"The fair rates are good to {0.5 / Math.Sqrt(decks.Count * (double)Duel.DeckSize / worth.Count):0.0%}, two times out of three.");

        Console.WriteLine();
        Console.WriteLine($"blue wins {Share(match => match.Winner == Duel.Blue)}, red {Share(match => match.Winner == Duel.Red)}, "
            + $"draws {Share(match => match.Winner == -1)}, overtime {Share(match => match.HadOvertime)}, tie-breaker {Share(match => match.HadTieBreaker)}");
        var lengths = matches.Select(match => match.Length).Order().ToList();
        Console.WriteLine($"length: shortest {lengths[0]:0} s, a tenth below {lengths[lengths.Count / 10]:0} s, "
            + $"median {lengths[lengths.Count / 2]:0} s, longest {lengths[^1]:0} s");
        Console.WriteLine($"{matches.Count} matches in {seconds:0.0} s: {matches.Count / seconds:0.0} a second, "
            + $"{matches.Sum(match => match.Steps) / seconds:0} steps a second");

        IEnumerable<Part> With(string card) => decks.Where(deck => deck.Deck.Contains(card));
        double Won(string card) => With(card).Where(deck => deck.Match.Winner != -1).Select(deck =>
            deck.Match.Winner == deck.Team ? 1.0 : 0).DefaultIfEmpty().Average();
        string Share(Func<Match, bool> what) => $"{(double)matches.Count(what) / matches.Count:0%}";
    }
}
