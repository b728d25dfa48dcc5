using System.Text.Json.Serialization;

namespace GameCore.ArenaSystem;

/// <summary>The arenas, from the lowest on, as the table has them that the backend reads too.</summary>
public sealed class ArenaData : ScriptableSingleton<ArenaData>
{
    [JsonIgnore]
    public readonly List<Arena> Arenas =
        [.. GameTables.Current.Arenas.Select(static row => new Arena(row))];
}

public static class ArenaExtensions
{
    /// <summary>The arena that some trophies reach; of two that open together the first. None below the lowest.</summary>
    public static Arena? At(this IEnumerable<Arena> arenas, long trophies) =>
        arenas.Where(arena => arena.TrophiesToUnlock <= trophies).MaxBy(static arena => arena.TrophiesToUnlock);

    /// <summary>The next one; none in the highest.</summary>
    public static Arena? After(this IEnumerable<Arena> arenas, long trophies) =>
        arenas.Where(arena => arena.TrophiesToUnlock > trophies).MinBy(static arena => arena.TrophiesToUnlock);
}
