namespace Workbench.Battle;

/// <summary>Tells how often bots of one skill beat those of another.</summary>
static class BotBench
{
    static readonly (float, float)[] pairs = [(0.2f, 0.2f), (0.5f, 0.5f), (0.8f, 0.8f), (0.5f, 0.2f), (0.8f, 0.5f), (0.8f, 0.2f), (0.8f, -1)];

    public static void Run(Arguments arguments)
    {
        var (count, first, mode) =
            ((int)arguments.Number("matches", 200), (ulong)arguments.Number("seed", 1), MatchBench.ModeOf(arguments));
        foreach (var (one, other) in MatchBench.SkillsOf(arguments) is { } pair ? [pair] : pairs)
        {
            var (won, lost, length) = (0, 0, 0.0);
            var gate = new Lock();
            Parallel.For(0, count, i =>
            {
                var isBlue = i % 2 == 0;
                using var duel = new Duel(first + (ulong)i, mode, botSkills: isBlue ? (one, other) : (other, one)) { Follows = arguments.Has("follow") };
                duel.Play();
                if (duel.Winner is null) throw new InvalidOperationException("A match has not come to its end.");
                lock (gate)
                {
                    length += duel.Length / count;
                    if (duel.Winner == (isBlue ? Duel.Blue : Duel.Red)) won++;
                    else if (duel.Winner != -1) lost++;
                }
            });
            Console.WriteLine($"{Name(one),-10} against {Name(other),-10} wins {(won + (count - won - lost) / 2.0) / count,4:0%}  "
                + $"({count - won - lost} draws, {length:0} s)");
        }


        static string Name(float skill) => skill < 0 ? "simulated" : $"{skill:0.0}";
    }
}
