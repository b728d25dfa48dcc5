using System.Text.Json;

namespace Game.Presentation;

/// <summary>
/// What is special about the looks of a unit: a line of "assets/data/looks.json". Everything has a sound default, so a
/// new unit needs no line at all.
/// </summary>
public sealed record UnitLook
{
    /// <summary>Its line in the table of moves, when that is not named like the unit.</summary>
    public string? Moves { get; init; }

    /// <summary>How much larger than its model it is; 0 leaves it to its kind.</summary>
    public float Size { get; init; }

    /// <summary>A shot that is only seen, for those whose damage does not fly; and how fast it is.</summary>
    public string? Shot { get; init; }
    public float ShotSpeed { get; init; } = 26;

    /// <summary>How many shots an attack has, and the seconds from the first to the last.</summary>
    public int Bullets { get; init; } = 1;
    public float BurstSeconds { get; init; }

    /// <summary>Its shots fall straight down.</summary>
    public bool Drops { get; init; }

    /// <summary>What streams from its muzzles, and goes through the ground about it, at an attack.</summary>
    public string? Stream { get; init; }
    public string? Around { get; init; }

    /// <summary>What those whom it hits suffer from.</summary>
    public string? Status { get; init; }

    /// <summary>Effects by their names.</summary>
    public string? Muzzle { get; init; }
    public string? Hit { get; init; }
    public string? Death { get; init; }

    public static IReadOnlyDictionary<string, UnitLook> All(World world) =>
        ReadOnce<Dictionary<string, UnitLook>>.Of(world.Options.AssetFolder, static folder =>
            JsonSerializer.Deserialize<Dictionary<string, UnitLook>>(
                File.ReadAllText(Path.Combine(folder, "data", "looks.json")), DataFormat.Options)!);

    public static UnitLook Of(World world, string unit) => All(world).GetValueOrDefault(unit) ?? new();

    /// <summary>Who fights in groups or over others leaves room; machines and buildings may fill their place.</summary>
    public float SizeOf(UnitRecord unit) => Size > 0 ? Size : unit.Type == UnitTypes.FlyingSoldier || unit.Footprint.X <= 1 ? 1 : 1.15f;
}
