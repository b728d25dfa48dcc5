/*
 * Compares unit records with the tables of cards and towers, with the files and kinds they refer
 * to, and with the pictures and texts of cards, and gathers a sentence for each mismatch instead
 * of stopping at the first. Run makes a fresh checker, and Check takes one unit through its
 * record, its brain and its card's numbers, while the steps below it read that unit from a shared
 * field. The checks over whole tables add to the same list without that field, and name the card
 * or kind themselves.
 */
using Units.Brains;
using Units.Brains.ActionScripts;
using Units.Brains.StateScripts;

namespace Units;

/// <summary>
/// Finds what would silently disarm a unit, hang its brain, or let its card promise what it doesn't do.
/// </summary>
public sealed class UnitCheck
{
    const float SpeedOfStat = 0.03f; // units a second for each point of a card's speed
    const int HighestHealth = 65535; // more does not travel

    readonly World world;
    readonly UnitFiles files;
    readonly GameTables tables;
    readonly List<string> faults = [];
    UnitRecord unit = null!;

    UnitCheck(World world) =>
        (this.world, files, tables) = (world, UnitFiles.Of(world), GameTables.Of(world.Options.AssetFolder));

    /// <summary>Sentences that say where to look; none when all is well.</summary>
    public static List<string> Run(World world)
    {
        var check = new UnitCheck(world);
        foreach (var unit in check.files.Units) check.Check(unit);
        check.CheckTables();
        check.CheckKinds();
        world.Run(check.CheckCards);
        return check.faults;
    }

    /// <summary>The faults of one unit that is not shipped yet.</summary>
    public static List<string> Run(World world, UnitRecord unit)
    {
        // Habits are not added here: a record fresh from UnitFiles.Parse needs WithHabits first if
        // it relies on that for its default state.
        var check = new UnitCheck(world);
        check.Check(unit);
        return check.faults;
    }

    /// <summary>
    /// The text is put together before the call, even when nothing is wrong, so whatever stands in
    /// it has to bear nulls, as unit.Legs?.Speed does.
    /// </summary>
    void Fault(bool isWrong, string text)
    {
        if (isWrong) faults.Add($"{unit.Name}: {text}");
    }

    void Check(UnitRecord record)
    {
        unit = record;
        Fault(!ZarnPrefabs.Names.Contains(unit.Name), "the network knows no template of that name.");
        Fault(!unit.Name.All(char.IsAscii), "the name has letters that don't travel.");
        Fault(unit.Model.Length > 0 && !File.Exists(world.Settings.File($"models/{unit.Model}.glb")),
            $"there is no model {unit.Model}.");
        foreach (var need in unit.Needs)
            Fault(!files.Shots.ContainsKey(need) && !files.Units.Any(other => UnitTemplates.KeyOf(other.Name) == need),
                $"it needs {need}, which does not exist.");
        // True when only one of the two holds: a building with legs, or another type without them.
        // Units without a model are let off.
        Fault(unit.IsBuilding != unit.Legs is null && unit.Model.Length > 0,
            "buildings have no legs, and all others have some.");
        Fault(tables.Card(unit.Name) is { Cost: > 0 } && unit.IsBuilding && (unit.BurnsFor == 0 || unit.Objective is not null),
            "a building from the hand burns down, and is no objective.");
        // A unit without a brain is not asked for a card either, since CheckStats is skipped as
        // well.
        if (unit.Brain is not { } brain) return;
        CheckBrain(brain);
        CheckStats(brain);
    }

    void CheckBrain(BrainRecord brain)
    {
        // WithHabits adds a default state only to units that seek something. Others have to bring
        // one of these two in States; Start and Parallel don't count.
        Fault(!brain.States.Exists(state => state.Object is DefaultStateObject or EmptyStateObject),
            "it has no state for when no other wants it.");
        foreach (var state in brain.All) Fault(state.Do.Count == 0, $"nothing is done in {state.Object.Name}.");
        CheckTwins(brain.All.Select(state => (state.Object.Name, state.Settings)));
        // Actions are compared across all states of the brain. Those from Habits have {} as
        // settings, like a written action with none of its own, so the two agree.
        CheckTwins(brain.All.SelectMany(state => state.Do).Select(action => (action.Object.Name, action.Settings)));
        Fault(unit.Objective is not null && !unit.Deals.Intersect(unit.Suffers).Any(),
            "it would not fall with its base, since it does not suffer its own kind of damage.");
        foreach (var action in brain.All.SelectMany(state => state.Do)) Check(action);
        CheckBlast(brain);
    }

    /// <summary>Whoever blows up before a target has to hurt it, from middle to edge.</summary>
    void CheckBlast(BrainRecord brain)
    {
        // Range and half the unit's depth make the distance: range 1 and depth 1 give 1.5, so a
        // radius of 1.5 passes and 1.4 is a fault.
        var attack = brain.States.Select(state => state.Object).OfType<AttackTargetStateObject>().FirstOrDefault();
        if (attack is null) return;
        var distance = attack.attackMaxRange + unit.Footprint.Y / 2;
        foreach (var action in brain.All.SelectMany(state => state.Do))
        {
            // Other actions count as reaching without end, so they never fail. A bolt reaches as
            // far as the ranges of its chain parts added up, and 0 if its unit is unknown.
            var reach = action.Object switch
            {
                ExplodeSelfActionObject blast => blast.radius,
                ExplodeSelfSpawnBombActionObject blast => blast.radius,
                SummonChainActionObject bolt => files.Unit(bolt.summonPrefab)?.Parts.OfType<ChainPart>().Sum(part => part.Range) ?? 0,
                _ => float.PositiveInfinity,
            };
            Fault(reach < distance, $"it blows up {distance} before its target, but only reaches {reach}.");
        }
    }

    /// <summary>All states and actions of one kind share the settings of the first.</summary>
    void CheckTwins(IEnumerable<(string Kind, string Settings)> parts)
    {
        // Settings are compared as text, so the same values in another order count as different.
        // Priority and duration are not in that text and may differ.
        foreach (var kind in parts.GroupBy(part => part.Kind))
            Fault(kind.Distinct().Count() > 1,
                $"{kind.Key} occurs with different settings, but a unit knows only the first.");
    }

    void Check(ActionRecord action)
    {
        switch (action.Object)
        {
            case DealInstantDamageActionObject or DealInstantAreaDamageActionObject
                or DealAreaDamageAroundSelfActionObject or CurvedProjectileActionObject or FireCannonActionObject:
                Fault(action.Tell != Brains.Action.EventTypes.None,
                    $"{action.Object.Name} tells of its shot itself: it would be seen twice.");
                break;
            case DealInstantChargeDamageNoEventActionObject or ExplodeSelfActionObject
                or ExplodeSelfSpawnBombActionObject:
                Fault(!unit.Deals.Intersect(unit.Suffers).Any(),
                    "it can't destroy itself, since it does not suffer its own kind of damage.");
                break;
            case SummonUnitActionObject { useMultipleOffsets: true, summonOffsets.Length: 0 }
                or SummonUnitOnDeathActionObject { summonOffsets.Length: 0 }:
                Fault(true, $"{action.Object.Name} has no places for those who come.");
                break;
            case DealStageDamageActionObject stage:
                Fault(stage.StageIncreaseInterval < 1, "a stage has to last a second at least.");
                // A unit without a card fails here too, since null is not 3.
                Fault(tables.Card(unit.Name)?.StageDamages.Length != 3, "its beam needs the damage of three stages.");
                break;
        }
    }

    /// <summary>What the card says is what the unit does.</summary>
    void CheckStats(BrainRecord brain)
    {
        // The last attack state, the same one from which Habits takes its range. Its actions'
        // durations are added up: 0.3 and 0.7 seconds match a card that says 1.
        var attack = brain.States.FindLast(state => state.Object is AttackTargetStateObject);
        var (range, seconds) =
            ((attack?.Object as AttackTargetStateObject)?.attackMaxRange, attack?.Do.Sum(action => action.Duration));
        var tower = unit.Name switch
        {
            "TowerBlue" => tables.Towers.FirstOrDefault(row => row.Type == TowerType.Guard),
            "BaseBlue" => tables.Towers.FirstOrDefault(row => row.Type == TowerType.Base),
            _ => null,
        };
        // These two need no card. If their row is missing, they go on to the card like all others.
        if (tower is not null)
        {
            Fault(Differ(range, (float)tower.Range) || Differ(seconds, (float)tower.HitSpeed),
                "range or speed differ from the table of towers.");
            return;
        }
        if (tables.Card(unit.Name) is not { } card)
        {
            Fault(true, "it has no line in the table of cards.");
            return;
        }
        // A card's speed of 30 asks for legs that make 0.9 units a second.
        Fault(unit.Legs is { } legs && Differ(legs.Speed, card.MovementSpeed * SpeedOfStat),
            $"its card says speed {card.MovementSpeed}, its legs {unit.Legs?.Speed}.");
        Fault(attack is not null && Differ(range, card.Range), $"its card says range {card.Range}, its brain {range}.");
        Fault(attack is not null && card.AttackSpeed > 0 && Differ(seconds, card.AttackSpeed),
            $"its card says {card.AttackSpeed} s an attack, its brain {seconds}.");
        // Taken at the highest level, where 65535 still passes and 65536 does not.
        Fault(Levels.At(card.MaxHp, Levels.Highest) is <= 0 or > HighestHealth,
            "its health is nothing, or more than can be told.");
    }

    /// <summary>
    /// A missing value counts as 0. The margin forgives the rounding of floats, as when durations
    /// are added up.
    /// </summary>
    static bool Differ(float? one, float other) => MathF.Abs((one ?? 0) - other) > 0.01f;

    void CheckTables()
    {
        // The other way round from CheckStats, which finds units without a card. Cards that play
        // something else need no unit.
        foreach (var card in tables.Cards)
            if (card.Plays is "Unit" or "Objective" && !files.Units.Any(unit => unit.Name == card.Name))
                faults.Add($"{card.Name}: the card has no unit.");
    }

    /// <summary>Players see every card, and can read what it is called and what it does.</summary>
    void CheckCards()
    {
        var texts = Texts.Current;
        foreach (var card in tables.Cards.Where(card => card.IsCollectible))
        {
            foreach (var size in new[] { CardFaces.Small, CardFaces.Large })
                if (CardFaces.Find(size, card.Name) is null) faults.Add($"{card.Name}: there is no picture of it in {size}.");
            foreach (var key in new[] { $"Card.{card.Name}", $"Card.{card.Name}.About" })
                foreach (var locale in texts.Locales)
                    if (!texts.Has(key, locale)) faults.Add($"{card.Name}: there is no text {key} in {locale}.");
        }
    }

    /// <summary>Everything that units can do is done by some card that a player can hold.</summary>
    void CheckKinds()
    {
        // These brains already hold what Habits added, so that counts as used. A unit that is only
        // summoned, with no card that costs something, does not count.
        var played = files.Units.Where(unit => tables.Card(unit.Name) is { Cost: > 0 })
            .SelectMany(unit => unit.Brain?.All ?? []).ToList();
        var used = played.Select(state => state.Object.GetType())
            .Concat(played.SelectMany(state => state.Do).Select(action => action.Object.GetType())).ToHashSet();
        foreach (var (kind, type) in BrainKinds.States.Concat(BrainKinds.Actions))
            if (!BrainKinds.IsSample(kind) && !used.Contains(type)) faults.Add($"{kind}: no card makes use of it.");
    }
}
