using GameCore.Multiplayer;
using GameData;
using Units;
using Units.Brains.StateScripts;

namespace GameCore.Bots;

/// <summary>What a simulated player knows of a card: the gist of its numbers.</summary>
sealed record Abilities
{
    sealed class Known
    {
        public readonly Dictionary<string, Abilities> Cards = [];
    }

    public bool IsUnit { get; init; }
    public bool IsBuilding { get; init; }

    /// <summary>It is cast on own units.</summary>
    public bool Helps { get; init; }
    public bool IsSlow { get; init; }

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

    static Abilities Learn(Card card)
    {
        var row = GameTables.Of(World.Current.Options.AssetFolder).Card(card.Name)!;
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
