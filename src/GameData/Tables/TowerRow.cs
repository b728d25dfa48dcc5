using VelnorHttpService;

namespace GameData;

/// <summary>A line of the table of towers: the numbers of the first level.</summary>
public sealed record TowerRow
{
    public required TowerType Type { get; init; }
    public Guid Id => Ids.Of($"tower/{Type}");

    /// <summary>Seconds from hit to hit.</summary>
    public double HitSpeed { get; init; }
    public double Range { get; init; }
    public string Target { get; init; } = "";
    public float HitPoints { get; init; }
    public float Damage { get; init; }

    /// <summary>The tower as a player of some level has it.</summary>
    public TowerDto ToDto(int level) => new()
    {
        Id = Id,
        TowerType = Type,
        HitSpeed = HitSpeed,
        Range = Range,
        Target = Target,
        Level = level,
        TowerStatsForAllLevels = [.. Enumerable.Range(1, Levels.Highest).Select(StatsAt)],
    };

    TowerStats StatsAt(int level)
    {
        var damage = (long)Levels.At(Damage, level);
        return new()
        {
            Level = level,
            HitPoints = Levels.At(HitPoints, level),
            Damage = damage,
            DamagePerSec = (long)Math.Round(damage / HitSpeed),
        };
    }
}
