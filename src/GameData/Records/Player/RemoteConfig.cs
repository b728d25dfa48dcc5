namespace DataManagement.DataTransferObjects;

/// <summary>The online configuration, read by the names of its fields.</summary>
public sealed class RemoteConfig
{
    public GeneralData? generalData;
    public List<UnitStat> unitStats = [];
}

/// <summary>Coins and copies that each upgrade takes, by rarity.</summary>
public sealed class GeneralData
{
    public List<int> commonCardUpgradeCosts = [];
    public List<int> rareCardUpgradeCosts = [];
    public List<int> epicCardUpgradeCosts = [];
    public List<int> legendaryCardUpgradeCosts = [];
    public List<int> uniuqeCardUpgradeCosts = [];
    public List<int> commonCardUpgradeCardsNeeded = [];
    public List<int> rareCardUpgradeCardsNeeded = [];
    public List<int> epicCardUpgradeCardsNeeded = [];
    public List<int> legendaryCardUpgradeCardsNeeded = [];
    public List<int> uniuqeCardUpgradeCardsNeeded = [];
}

public sealed class UnitStat
{
    public string? unitName;
    public StatDefinition statDefinitions = new();
}

public sealed class StatDefinition
{
    public float movementSpeed, attackSpeed, range, dps;
    public List<float> standardDamage = [];
    public List<float> objectiveBuildingDamage = [];
    public List<float> maxHp = [];
    public List<float> explosionRange = [];
    public List<float> attackSpeedPercent = [];
    public List<float> movementSpeedPercent = [];
    public List<float> healBleed = [];
    public List<float> damageBuffPercent = [];
    public List<float> healAmount = [];
    public List<float> explosionHeight = [];
    public List<float> explosionWidth = [];
    public List<float> stageDamages = [];
}
