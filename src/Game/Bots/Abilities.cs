using Units.Brains.StateScripts;

namespace GameCore.Bots;

/// <summary>What bots know of a card: the gist of its numbers.</summary>
public sealed record Abilities
{
    sealed class Known
    {
        public readonly Dictionary<string, Abilities> Cards = [];
        public readonly Dictionary<string, Card?> Units = [];
    }

    public bool IsUnit { get; init; }
    public bool IsBuilding { get; init; }

    /// <summary>It is cast on own units.</summary>
    public bool Helps { get; init; }
    public bool IsSlow { get; init; }
    public bool Moves { get; init; }

    /// <summary>It defends: whoever only goes for buildings does not.</summary>
    public bool Fights { get; init; }
    public bool HitsFlyers { get; init; }
    public bool HitsMany { get; init; }
    public int Count { get; init; }
    public float Damage { get; init; }
    public float TowerDamage { get; init; }

    /// <summary>It is a spell that hurts all in a place, so far from its middle.</summary>
    public bool Strikes => Reach > 0;
    public float Reach { get; init; }

    /// <summary>Grows with what it can take and with what it can do.</summary>
    public float Strength { get; init; }

    public static Abilities Of(Card card)
    {
        var known = World.Current.Slot<Known>().Cards;
        return known.TryGetValue(card.Name, out var found) ? found : known[card.Name] = Learn(card);
    }

    /// <summary>The card that a unit came with, or that bears its name when another unit has brought it.</summary>
    public static Card? CardOf(BasicUnitBehaviour unit)
    {
        var known = World.Current.Slot<Known>().Units;
        if (known.TryGetValue(unit.Name, out var found)) return found;
        var name = unit.Name.Split('(')[0];
        return known[unit.Name] = unit.UnitCard ?? AllCardsList.Instance?.GetCardByName(name);
    }

    /// <summary>What a single unit is still worth in a fight.</summary>
    public static float StrengthOf(BasicUnitBehaviour unit) => CardOf(unit) is { } card && Of(card) is { IsUnit: true } can
        ? can.Strength / can.Count * Math.Clamp(unit.CurrentHp / Math.Max(1, unit.MaxHp), 0, 1) : 0;

    static Abilities Learn(Card card)
    {
        var row = GameTables.Current.Card(card.Name)!;
        var unit = UnitFiles.Of(World.Current).Unit(card.Name);
        if (unit is null)
        {
            var hits = card.Name switch { "ToxicBomb" => 3, "Arrows" => 2, "OrbitalStrike" => 5, _ => 1 }; // before all have left
            var towerDamage = row.ObjectiveBuildingDamage > 0 ? row.ObjectiveBuildingDamage : row.StandardDamage;
            return new()
            {
                Helps = row is { Plays: "Buff", StandardDamage: 0 },
                Damage = row.StandardDamage * hits,
                TowerDamage = towerDamage * hits,
                Reach = row.StandardDamage == 0 ? 0 : (row.ExplosionWidth > 0 ? row.ExplosionWidth : row.ExplosionRange) / 2,
            };
        }
        var states = unit.Brain?.All.ToList() ?? [];
        return new()
        {
            IsUnit = true,
            IsBuilding = unit.IsBuilding,
            Moves = row.MovementSpeed > 0,
            IsSlow = row.MovementSpeed is > 0 and < 60,
            Fights = !states.Exists(state => state.Object is ChaseClosestBuildingStateObject),
            HitsFlyers = unit.HitsFlyers,
            HitsMany = states.SelectMany(state => state.Do).Any(action => action.Object.GetType().Name.Contains("Area", StringComparison.Ordinal)),
            Count = card.unitCount,
            Damage = row.StandardDamage,
            Strength = card.unitCount * MathF.Sqrt(row.MaxHp * Math.Max(20, row.StandardDamage / Math.Max(0.5f, row.AttackSpeed))),
        };
    }
}
