namespace ObjectiveSystem;

/// <summary>Which objectives the player has reached, and whose rewards he has; as long as they are the day's, or for good.</summary>
public sealed class ObjectiveManagerSaveData : Saveable<ObjectiveManagerSaveData>
{
    public DailyObjectiveSave? DailyObjectives;
    public MainObjectiveSave? MainObjectives;
    public JsonDateTime lastDailyResetTime, lastWeeklyResetTime;

    /// <exception cref="ArgumentOutOfRangeException">There are no objectives of such a type.</exception>
    public (List<int> Completed, List<int> Collected) Ids(ObjectiveType type) => type switch
    {
        ObjectiveType.Daily => ((DailyObjectives ??= new()).DailyCompletedId, DailyObjectives.DailyCollectedId),
        ObjectiveType.Main => ((MainObjectives ??= new()).MainCompletedId, MainObjectives.MainCollectedId),
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };
}

public sealed class DailyObjectiveSave
{
    public List<int> DailyCollectedId = [], DailyCompletedId = [];
}

public sealed class MainObjectiveSave
{
    public List<int> MainCollectedId = [], MainCompletedId = [];
}
