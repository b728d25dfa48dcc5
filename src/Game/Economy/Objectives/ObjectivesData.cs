namespace ObjectiveSystem;

/// <summary>What each day's objectives are picked from.</summary>
public sealed class ObjectivesData : Asset
{
    public const string Path = "ScriptableObjects/Objectives/DailyObjectives";

    public List<Objective> objectivesList = [];

    /// <summary>A list of its own, with the same objectives in it.</summary>
    public ObjectivesData CreateCopy() => new() { objectivesList = [.. objectivesList] };
}

/// <summary>The long way: groups of objectives, each worked through from its first to its last.</summary>
public sealed class MainObjectivesData : Asset
{
    public const string Path = "ScriptableObjects/Objectives/MainObjectivesDataFile";

    public List<ObjectiveGroup> objectivesList = [];
}

/// <summary>What visits in a row bring; after the last reward they begin anew.</summary>
public sealed class DailyReward
{
    public List<ItemSlot> rewardsList = [];

    /// <param name="loginCount">Counted from 1.</param>
    public ItemSlot? ReceiveReward(int loginCount) =>
        loginCount < 1 || rewardsList.Count == 0 ? null : rewardsList[(loginCount - 1) % rewardsList.Count];
}

public sealed record ItemSlot(string itemName, int itemCount);
