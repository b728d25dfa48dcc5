using System.Text;
using GameCore.Bots;
using GameCore.Multiplayer;
using GameData;

namespace Workbench.Battle;

/// <summary>
/// Writes the table of how well each card answers each other one: first from what the cards are, then corrected where a
/// fight between the two ends otherwise.
/// </summary>
static class CounterBench
{
    const double LongestFight = 40;
    const float Tolerance = 0.2f;

    /// <summary>How far the two stand apart when a fight begins.</summary>
    const float Distance = 4;

    public static void Run(Arguments arguments)
    {
        using var world = new World(new());
        var (cards, columns, guesses) = (new List<Card>(), new List<string>(), new Dictionary<string, List<float>>());
        world.Run(() =>
        {
            var all = AllCardsList.Instance = AllCardsList.Of(GameTables.Of(world.Options.AssetFolder));
            (cards, columns) = (all.AllCards, [.. CardCounterMatrix.ColumnsOf(all)]);
            foreach (var card in cards) guesses[card.Name] = columns.ConvertAll(against => Guess(card, all.GetCardByName(against)));
        });
        var corrected = 0;
        if (arguments["fights"] != "no") Parallel.ForEach(cards.Where(static card => card.type is Card.CardType.Unit or Card.CardType.Objective), card =>
        {
            for (var i = 0; i < columns.Count; i++)
            {
                if (Fight(card.Name, columns[i]) is not { } outcome || Math.Abs(outcome - guesses[card.Name][i]) < Tolerance) continue;
                guesses[card.Name][i] = outcome;
                Interlocked.Increment(ref corrected);
            }
        });
        var file = world.Settings.File($"data/settings/{nameof(CardCounterMatrix)}.json");
        File.WriteAllText(file, Write(columns, guesses));
        Console.WriteLine($"{cards.Count} cards against {columns.Count}; {corrected} values come from fights.");
    }

    static string Write(List<string> columns, Dictionary<string, List<float>> rows)
    {
        var text = new StringBuilder("// Written by `workbench counters`.\n{\n");
        text.Append($"  \"Columns\": [{string.Join(", ", columns.Select(static name => $"\"{name}\""))}],\n  \"Rows\": {{\n");
        foreach (var (card, values) in rows)
            text.Append($"    \"{card}\": [{string.Join(", ", values.Select(static value => (int)MathF.Round(100 * value)))}],\n");
        return text.Append("  }\n}\n").ToString();
    }

    /// <summary>What one would say who knows the cards.</summary>
    static float Guess(Card card, Card? against)
    {
        var can = Abilities.Of(card);
        if (against is null) return can is { IsUnit: true, IsBuilding: false } ? 0.5f : can.Strikes ? 0.2f : 0.1f;
        var other = Abilities.Of(against);
        if (can.Helps || !other.IsUnit) return 0.3f;
        var crowd = Math.Min(other.Count, 6);
        if (!can.IsUnit) return Math.Clamp(can.Damage * crowd / (card.manaCost * 400f), 0.05f, 1);
        if (!can.Fights || (against.isAirUnit && !can.HitsFlyers)) return 0;
        var (own, theirs) = (can.Strength, other.Strength);
        if (can.HitsMany && crowd > 2) own *= 1.6f;
        if (other.HitsMany && can.Count > 2) theirs *= 1.6f;
        return own / (own + theirs);
    }

    /// <summary>Lets a card fight another one, or a tower; none where there is nothing to fight.</summary>
    static float? Fight(string card, string against)
    {
        using var fight = new Skirmish();
        var isTower = against is CardCounterMatrix.SideTower or CardCounterMatrix.BaseTower;
        if (isTower)
        {
            fight.PlaceObjectives();
            var (before, tower) = (Health(fight, Skirmish.Red), fight.Units.Min(static unit => unit.MaxHp));
            Place(fight, card, Skirmish.Blue, -3);
            fight.World.Advance(LongestFight);
            return Math.Clamp((before - Health(fight, Skirmish.Red)) / tower, 0, 1);
        }
        if (!Place(fight, against, Skirmish.Red, 9 + Distance / 2) || !Place(fight, card, Skirmish.Blue, 9 - Distance / 2)) return null;
        var (own, theirs) = (Health(fight, Skirmish.Blue), Health(fight, Skirmish.Red));
        if (own == 0 || theirs == 0) return null; // hidden until somebody comes
        for (var second = 0; second < LongestFight && Health(fight, Skirmish.Blue) > 0 && Health(fight, Skirmish.Red) > 0; second++)
            fight.World.Advance(1);
        var lead = Math.Min(1, Health(fight, Skirmish.Blue) / own) - Math.Min(1, Health(fight, Skirmish.Red) / theirs);
        return Math.Clamp(0.5f + lead / 2, 0, 1);
    }

    static bool Place(Skirmish fight, string card, int team, float z)
    {
        if (fight.Ask(() => AllCardsList.Instance!.GetCardByName(card)) is not { type: Card.CardType.Unit or Card.CardType.Objective } played)
            return false;
        PlacementRules.CalculateUnitPatternOffsets(played, false, out var offsets);
        for (var i = 0; i < played.unitCount; i++) fight.Place(card, team, 5.5f + offsets[i].X, z + offsets[i].Z);
        return true;
    }

    static float Health(Skirmish fight, int team) =>
        fight.Units.Where(unit => unit.State.Team == team).Sum(static unit => unit.CurrentHp);
}
