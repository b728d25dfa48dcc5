using ItemSystem.Obtainables;

namespace ObjectiveSystem;

public enum ObjectiveType { Daily, Main }

public enum DailyObjectiveAppearance { Everyday, Period }

/// <summary>Where a screen may lead who wants to reach an objective.</summary>
public enum RedirectionPlace { None, Armory, Invite, Battle }

public enum RewardCurrency { Coins, Gems, Item }

public enum ValueType { Float, Int, String }

/// <summary>Something to reach, measured by the player's statistics.</summary>
public sealed class Objective : ICloneable
{
    public bool hasRedirection;
    public RedirectionPlace redirectionPlace;

    /// <summary>Unique within its type.</summary>
    public int id;
    public bool isCompleted;

    /// <summary>Of a group, one objective at a time is worked on.</summary>
    public bool isActiveGroupObjective;
    public ObjectiveReward? reward;
    public bool isCollected;
    public string description = "";
    public int totalSteps, completedSteps;
    public bool isObjectiveOneTimeOnly;
    public ObjectiveType type;
    public DailyObjectiveAppearance dailyAppearance;

    /// <summary>In days, for those that don't come every day.</summary>
    public int appearancePeriod;

    /// <summary>All of them must hold.</summary>
    public List<ObjectiveRequirement> objectiveRequirements = [];

    public Objective() { }

    public Objective(int id, bool isCompleted, bool isCollected, int totalSteps, ObjectiveType type) =>
        (this.id, this.isCompleted, this.isCollected, this.totalSteps, this.type) = (id, isCompleted, isCollected, totalSteps, type);

    public object Clone() => MemberwiseClone();
}

/// <summary>A statistic that must have come so far: a number at least, a text exactly.</summary>
public sealed class ObjectiveRequirement
{
    public string Key = "", Value = "";
    public ValueType valueType = ValueType.Int;
}

public sealed class ObjectiveReward
{
    public ObtainableItem? RewardItem;
    public RewardCurrency currency;
    public int amount;
}

/// <summary>Objectives that follow one another.</summary>
public sealed class ObjectiveGroup : ICloneable
{
    public int groupId;
    public string groupName = "";
    public List<Objective> groupObjectives = [];

    public object Clone() => MemberwiseClone();
}
