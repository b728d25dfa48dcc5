using System.Text.Json.Serialization;

namespace LevelSystem;

/// <summary>A level of the player.</summary>
/// <param name="minPoint">The span of the level before.</param>
/// <param name="maxPoint">Experience from this level to the next.</param>
/// <param name="cumulativeExpNeeded">All the experience at which it begins.</param>
/// <param name="scoreNeeded">What wins it where levels are played one after the other.</param>
public sealed record LevelInfo(
    string levelName, int level, int minPoint, int maxPoint, int cumulativeExpNeeded, int scoreNeeded = 5);

/// <summary>The levels of the player, as the table has them that the backend reads too.</summary>
public sealed class LevelListManager : ScriptableSingleton<LevelListManager>
{
    [JsonIgnore]
    public readonly List<LevelInfo> levels = [.. Of(GameTables.Current.Levels)];

    static IEnumerable<LevelInfo> Of(LevelTable table) => table.Rows.Select((row, i) =>
        new LevelInfo($"Level{i + 1}", i + 1, i == 0 ? 0 : table.Rows[i - 1].Experience, row.Experience, table.BeginOf(i + 1)));

    /// <summary>The level that some experience reaches.</summary>
    public LevelInfo GetMyLevelInfo(long currentExp) =>
        levels.FindLast(level => level.cumulativeExpNeeded <= currentExp) ?? levels[0];

    public (int Level, int MaxPoint, int MinPoint) FindMyLevel(int levelPoint) =>
        levels.Find(level => level.minPoint <= levelPoint && levelPoint <= level.maxPoint) is { } found
            ? (found.level, found.maxPoint, found.minPoint) : default;

    public LevelInfo GetLevelInfo(int levelIndex) => levels[levelIndex];

    public LevelInfo? GetLevelInfo(string levelName)
    {
        var found = levels.Find(level => level.levelName == levelName);
        if (found is null) Log.Error($"Couldnt Find LevelInfo of LevelName '{levelName}'");
        return found;
    }

    public int GetLevelIndex(string levelName)
    {
        var index = levels.FindIndex(level => level.levelName == levelName);
        if (index < 0) Log.Error($"Couldnt Find Index of LevelName '{levelName}'");
        return index;
    }

    public LevelInfo? GetNextLevelsInfo(string levelName)
    {
        if (GetLevelIndex(levelName) is not (>= 0 and var index)) return null;
        if (index + 1 < levels.Count) return levels[index + 1];
        Log.Info("No Next Level Exists");
        return null;
    }
}
