using System.Diagnostics;
using System.Globalization;
using GameCore.Multiplayer;
using VelnorHttpService;

namespace Workbench.Battle;

/// <summary>Plays one match and prints what happens in it.</summary>
static class MatchBench
{
    public static void Run(Arguments arguments)
    {
        if (arguments.Word(0) == "soak")
        {
            SoakBench.Run(arguments.Number("hours", 3));
            return;
        }
        if (arguments["view"] is not null)
        {
            MatchView.Open(arguments);
            return;
        }
        var start = Stopwatch.GetTimestamp();
        var skills = SkillsOf(arguments);
        using var duel = new Duel((ulong)arguments.Number("seed", 1), ModeOf(arguments),
            (int)arguments.Number("level", 1), skills)
        { Explains = arguments.Has("explain"), Follows = arguments.Has("follow") };
        duel.World.Logger.Written += line =>
        {
            if (line.Level == LogLevel.Error) Console.Error.WriteLine($"{line.Text} {line.Error}");
        };
        duel.Happened += Print;
        duel.Play();
        var (took, steps) = (Stopwatch.GetElapsedTime(start), duel.World.Time.FixedSteps);
        if (duel.Result is { } result)
            Console.WriteLine($"\nrecorded: winner {result.Winner?.ToString() ?? "none"}, crowns {result.TeamBlueRecord?.CrownCount}:"
                + $"{result.TeamRedRecord?.CrownCount}, {result.MatchTime} s");
        Console.WriteLine($"{took.TotalSeconds:0.00} s for {steps} steps, {took.TotalMilliseconds / steps:0.000} ms each");
        if (skills is not null) PrintThoughts(duel.Thoughts, steps);
    }

    /// <summary>Reads "--bots 0.2 0.8"; none when there are no two.</summary>
    public static (float Blue, float Red)? SkillsOf(Arguments arguments) =>
        arguments["bots"] is { } first && arguments.Word(0) is { } second
            ? (float.Parse(first, CultureInfo.InvariantCulture), float.Parse(second, CultureInfo.InvariantCulture)) : null;

    /// <summary>The first ones are left out: they are slow until the runtime has seen them.</summary>
    static void PrintThoughts(List<(double Time, long Bytes)> thoughts, long steps)
    {
        var all = thoughts.Skip(thoughts.Count / 10).ToList();
        var times = all.ConvertAll(static thought => thought.Time);
        times.Sort();
        Console.WriteLine($"a bot thinks {times[times.Count / 2]:0.000} ms at a time, 99 % below {times[times.Count * 99 / 100]:0.00}, "
            + $"at most {times[^1]:0.00}: {times.Sum() / 2 / (steps * 0.9):0.000} ms for each step of the server; "
            + $"{all.Average(static thought => thought.Bytes):0} bytes");
    }

    public static void Print(double time, string text) =>
        Console.WriteLine($"{(int)time / 60}:{time % 60:00.0}  {text}");

    public static GameMode ModeOf(Arguments arguments) => (arguments["mode"] ?? "clash") switch
    {
        "clash" => GameMode.Clash,
        "capture" => GameMode.CaptureArea,
        var other => throw new ArgumentException($"There is no mode {other}."),
    };
}
