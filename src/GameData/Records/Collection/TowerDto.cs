namespace VelnorHttpService;

public enum ArenaType { Arena1, Arena2, Arena3, Arena4, Arena5 }

/// <summary>A side tower, the main base, or a tower that is built during a match.</summary>
public enum TowerType { Guard, Base, Constructable }

/// <summary>One of a player's towers.</summary>
public sealed class TowerDto
{
    public Guid Id { get; set; }
    public TowerType TowerType { get; set; }
    public double HitSpeed { get; set; }
    public double Range { get; set; }
    public string Target { get; set; } = "";

    /// <summary>The player's level of it, from 1.</summary>
    public long Level { get; set; }
    public List<TowerStats> TowerStatsForAllLevels { get; set; } = [];
}

public sealed class TowerStats
{
    public int Level { get; set; }
    public double HitPoints { get; set; }
    public long Damage { get; set; }
    public long DamagePerSec { get; set; }
}
