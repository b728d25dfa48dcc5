using System.Globalization;
using StatisticsSystem;

namespace ObjectiveSystem;

public delegate void ObjectiveCompletedHandler(Objective objective);

/// <summary>
/// Daily objectives, picked anew each day, and groups of main ones. Whoever counts something in
/// <see cref="StatisticsManager"/> brings those on that name it; they are looked at whenever the menu opens.
/// </summary>
public sealed partial class ObjectiveManager : ScriptableSingleton<ObjectiveManager>
{
    sealed class Handlers
    {
        public ObjectiveCompletedHandler? Completed;
    }

    public DailyReward dailyRewards = new();

    List<Objective> dailyDailyObjectives = [];
    List<ObjectiveGroup> mainObjectives = [];

    public static event ObjectiveCompletedHandler ObjectiveCompleted
    {
        add => World.Current.Slot<Handlers>().Completed += value;
        remove => World.Current.Slot<Handlers>().Completed -= value;
    }

    static StatisticsManager Statistics => StatisticsManager.Instance;
    static ObjectiveManagerSaveData Saved => ObjectiveManagerSaveData.Data;

    // ---- What there is to reach ----

    public List<Objective> DailyObjectives { get => dailyDailyObjectives; set => dailyDailyObjectives = value; }

    /// <summary>The one of each group that is worked on.</summary>
    public List<Objective> MainObjectives =>
        [.. mainObjectives.SelectMany(static group => group.groupObjectives).Where(static objective => objective.isActiveGroupObjective)];

    public List<Objective> CompletedDailyObjectives => dailyDailyObjectives.FindAll(static objective => objective.isCompleted);
    public List<Objective> IncompleteDailyObjectives => dailyDailyObjectives.FindAll(static objective => !objective.isCompleted);

    public int UnCollectedDailyRewardsExist => dailyDailyObjectives.Count(Waits);
    public int UnCollectedMainRewardsExist => MainObjectives.Count(Waits);
    public int CountOfUnCollectedRewards => UnCollectedDailyRewardsExist + UnCollectedMainRewardsExist;
    public List<Objective> UnCollectedRewards => [.. dailyDailyObjectives.Concat(MainObjectives).Where(Waits)];

    static bool Waits(Objective objective) => objective is { isCompleted: true, isCollected: false };

    public string GetMainObjectiveGroupName(Objective objective) => GroupOf(objective)?.groupName ?? "";

    ObjectiveGroup? GroupOf(Objective objective) => mainObjectives.Find(group => group.groupObjectives.Contains(objective));

    // ---- Beginning ----

    /// <summary>Picks the day's objectives and remembers how far the player has come.</summary>
    public void Initialize()
    {
        var isFirst = Saved.lastDailyResetTime.value == 0;
        if (isFirst)
        {
            Log.Info("First Objective Creation");
            (dailyDailyObjectives, mainObjectives) = ([], []);
            Saved.lastDailyResetTime = Saved.lastWeeklyResetTime = World.Current.Time.UtcNow;
        }
        AddDailyObjectivesToMainList();
        AddAllTimeObjectivesToList();
        foreach (var objective in dailyDailyObjectives.Concat(MainObjectives))
        {
            objective.isCompleted = CheckObjectiveCompleted(objective.id, objective.type);
            objective.isCollected = CheckObjectiveCollected(objective.id, objective.type);
            if (objective.isCompleted) objective.completedSteps = objective.totalSteps;
        }
        (_lastDailyResetTime, _lastWeeklyResetTime) = (Saved.lastDailyResetTime, Saved.lastWeeklyResetTime);
        if (isFirst) Save(); // or the first day would begin with each start anew
        Statistics.ChangeDeltaInteger("DailyLogins", 1);
        CheckForObjectiveCompletion();
    }

    /// <summary>Some come every day, others every so many days that the player was here.</summary>
    public static List<Objective> PickDailyObjectivesFromPool()
    {
        var days = Statistics.GetInteger("TotalDaysLoggedIn");
        return [.. World.Current.Settings.Load<ObjectivesData>(ObjectivesData.Path)!.objectivesList.Select(static objective => (Objective)objective.Clone())
            .Where(objective => objective.dailyAppearance == DailyObjectiveAppearance.Everyday || days % Math.Max(1, objective.appearancePeriod) == 0)];
    }

    public void AddDailyObjectivesToMainList() => dailyDailyObjectives.AddRange(PickDailyObjectivesFromPool());

    public void AddAllTimeObjectivesToList() =>
        mainObjectives = [.. World.Current.Settings.Load<MainObjectivesData>(MainObjectivesData.Path)!.objectivesList
            .Select(static group => (ObjectiveGroup)group.Clone())];

    // ---- Reaching them ----

    public void CheckForObjectiveCompletion()
    {
        foreach (var objective in dailyDailyObjectives.Concat(MainObjectives).ToArray()) CheckObjectiveCompletion(objective);
    }

    public void CheckObjectiveCompletion(Objective objective)
    {
        var needed = objective.objectiveRequirements;
        if (objective.isCompleted || needed.Count(requirement => Holds(requirement, objective)) < needed.Count) return;
        SaveCompletedObjectives(objective.id, objective.type);
        Complete(objective);
    }

    static void Complete(Objective objective)
    {
        (objective.isCompleted, objective.completedSteps) = (true, objective.totalSteps);
        World.Current.Slot<Handlers>().Completed?.Invoke(objective);
    }

    /// <summary>A value that can't be read is never reached.</summary>
    static bool Holds(ObjectiveRequirement requirement, Objective objective)
    {
        switch (requirement.valueType)
        {
            case ValueType.Int:
                var count = Statistics.GetInteger(requirement.Key);
                if (int.TryParse(requirement.Value, CultureInfo.InvariantCulture, out var needed) && count >= needed) return true;
                objective.completedSteps = count;
                return false;
            case ValueType.Float:
                return float.TryParse(requirement.Value, CultureInfo.InvariantCulture, out var least) && Statistics.GetFloat(requirement.Key) >= least;
            case ValueType.String:
                return Statistics.GetString(requirement.Key) == requirement.Value;
            default:
                return false;
        }
    }

    /// <summary>The next one of its group takes its place.</summary>
    public void MarkNextGroupObjectiveActive(Objective currentObjective)
    {
        var group = GroupOf(currentObjective)?.groupObjectives ?? throw new ArgumentException("It belongs to no group.", nameof(currentObjective));
        currentObjective.isActiveGroupObjective = false;
        if (group.IndexOf(currentObjective) + 1 is var next && next < group.Count) group[next].isActiveGroupObjective = true;
    }

    // ---- Remembering ----

    public static bool CheckObjectiveCompleted(int id, ObjectiveType type) => Saved.Ids(type).Completed.Contains(id);
    public static bool CheckObjectiveCollected(int id, ObjectiveType type) => Saved.Ids(type).Collected.Contains(id);

    public void SaveCompletedObjectives(int id, ObjectiveType type) => Remember(id, Saved.Ids(type).Completed);

    /// <summary>Whoever has given the reward says so here.</summary>
    public void SaveCollectedObjectives(int id, ObjectiveType type) => Remember(id, Saved.Ids(type).Collected);

    void Remember(int id, List<int> ids)
    {
        ids.Add(id);
        Save();
    }

    public void Save()
    {
        (Saved.lastDailyResetTime, Saved.lastWeeklyResetTime) = (_lastDailyResetTime, _lastWeeklyResetTime);
        Saved.Save();
    }

    // ---- For makers ----

    public void SRCompleteAllObjectives()
    {
        foreach (var objective in dailyDailyObjectives.Concat(MainObjectives).ToArray()) SRCompleteObjective(objective);
    }

    /// <summary>For this run only.</summary>
    public static void SRCompleteObjective(Objective objective) => Complete(objective);
}
