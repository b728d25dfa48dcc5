namespace VelnorHttpService.Velnor.CardService.Dto;

/// <summary>What a card does, as the backend sorts it.</summary>
public enum CardType { Unit, Boost, Building }

public enum CardRarityType { Common, Uncommon, Rare, Epic, Legendary, Mythic }

/// <summary>A card as the backend describes it.</summary>
public sealed class CardDto
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public CardType Type { get; set; }
    public CardRarityType Rarity { get; set; }
    public StatDefinition? StatDefinitions { get; set; }

    /// <summary>What it costs to leave each level, from the first on.</summary>
    public List<UpgradeRequirement> UpgradeRequirements { get; set; } = [];

    /// <summary>The arena that unlocks it.</summary>
    public ArenaType ArenaType { get; set; }
}

public sealed class UpgradeRequirement
{
    public int CardCount { get; set; }
    public long CoinCount { get; set; }
    public long GemCount { get; set; }
}

/// <summary>The numbers of a card. Lists hold a value for each level, from the first on.</summary>
public sealed class StatDefinition
{
    public float MovementSpeed { get; set; }

    /// <summary>Seconds from hit to hit.</summary>
    public float AttackSpeed { get; set; }
    public float Range { get; set; }
    public float Dps { get; set; }
    public List<float> StandardDamage { get; set; } = [];
    public List<float> ObjectiveBuildingDamage { get; set; } = [];
    public List<float> MaxHp { get; set; } = [];
    public List<float> ExplosionRange { get; set; } = [];
    public List<float> AttackSpeedPercent { get; set; } = [];
    public List<float> MovementSpeedPercent { get; set; } = [];
    public List<float> HealBleed { get; set; } = [];
    public List<float> DamageBuffPercent { get; set; } = [];
    public List<float> HealAmount { get; set; } = [];
    public List<float> ExplosionHeight { get; set; } = [];
    public List<float> ExplosionWidth { get; set; } = [];

    /// <summary>Three values for each level.</summary>
    public List<float> StageDamages { get; set; } = [];
}
