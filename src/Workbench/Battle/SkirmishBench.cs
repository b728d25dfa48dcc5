namespace Workbench.Battle;

/// <summary>Lets two groups of units fight, and tells how it went.</summary>
static class SkirmishBench
{
    public static void Run(Arguments arguments)
    {
        if (arguments.Word(0) == "measure")
        {
            SkirmishMeasurements.Run(arguments.Word(1));
            return;
        }
        var blue = Group(arguments.Word(0) ?? "3xKnight,BazookaTroop");
        var red = Group(arguments.Word(1) ?? "4xBarbarians,2xWasp");
        using var fight = new Skirmish((ulong)arguments.Number("seed", 1), (int)arguments.Number("level", 1));
        fight.World.Logger.Written += line =>
        {
            if (line.Level == LogLevel.Error) Console.Error.WriteLine(line.Text);
        };
        if (arguments["towers"] != "no") fight.PlaceObjectives();
        Place(fight, blue, Skirmish.Blue);
        Place(fight, red, Skirmish.Red);

        var (told, trails) = (0, new TrailPicture(fight));
        for (var seconds = 0; seconds < arguments.Number("for", 180) && fight.GamePlaying; seconds++)
        {
            for (var i = 0; i < 5; i++)
            {
                fight.World.Advance(0.2);
                trails.Note();
            }
            for (; told < fight.Timeline.Count; told++) Console.WriteLine(fight.Timeline[told]);
            if (fight.Units.Where(unit => !unit.IsObjective).Select(unit => unit.State.Team).Distinct().Count() < 2
                && arguments["towers"] == "no") break;
        }
        if (arguments["trails"] is { } file) trails.Save(file);
        Console.WriteLine();
        foreach (var unit in fight.Units)
            Console.WriteLine($"{Skirmish.Side(unit.State.Team),-5} {unit.Name.Replace("(Clone)", ""),-14} "
                + $"{unit.State.CurrentHp,5} of {unit.State.MaxHp,-5} "
                + $"at {unit.Self.Position.X,5:0.0} {unit.Self.Position.Z,5:0.0}");
    }

    /// <summary>Reads "3xKnight,BazookaTroop".</summary>
    static List<string> Group(string text) =>
    [
        .. text.Split(',').SelectMany(part =>
            part.Split('x', 2) is [var count, var name] && int.TryParse(count, out var times)
            ? Enumerable.Repeat(name, times) : [part]),
    ];

    static void Place(Skirmish fight, List<string> units, int team)
    {
        var side = team == Skirmish.Blue ? -1 : 1;
        for (var i = 0; i < units.Count; i++)
            fight.Place(units[i], team, 5.5f - i % 4 * 1.2f, side * (4 + i / 4 * 1.2f));
    }
}
