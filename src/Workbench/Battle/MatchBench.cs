using System.Diagnostics;
using System.Globalization;
using GameCore.Multiplayer;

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
        (float, float)? skills = arguments.Has("bots")
            ? ((float)arguments.Number("bots", 0), float.Parse(arguments.Word(0, "The second bot's skill"), CultureInfo.InvariantCulture))
            : null;
        using var duel = new Duel((ulong)arguments.Number("seed", 1), ModeOf(arguments),
            (int)arguments.Number("level", 1), skills) { Explains = arguments.Has("explain") };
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
