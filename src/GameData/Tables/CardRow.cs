using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameData;

/// <summary>
/// A line of the table of cards: the numbers of the first level of whatever a play of it puts on the field. Units that
/// only others bring along stand there too, without a cost.
/// </summary>
public sealed record CardRow
{
    public required string Name { get; init; }

    /// <summary>Energy for one play; 0 when no player can hold the card.</summary>
    public int Cost { get; init; }

    /// <summary>Unit, Spell, Buff or Objective.</summary>
    public string Plays { get; init; } = "Unit";

    // How a play lands: so many units, in a row or (Pattern: Circle) around its middle, so far apart, and so many
    // seconds one after the other. Some may land anywhere.
    public int Count { get; init; } = 1;
    public string Pattern { get; init; } = "SideToSide";
    public float Spacing { get; init; } = 2;
    public float Interval { get; init; }
    public bool Anywhere { get; init; }

    public CardType Type { get; init; }
    public CardRarityType Rarity { get; init; }
    public ArenaType Arena { get; init; }

    /// <summary>45, 60, 90 or 120: slow, medium, fast, very fast.</summary>
    public float MovementSpeed { get; init; }
    public float AttackSpeed { get; init; }
    public float Range { get; init; }

    // These grow with the level.
    public float MaxHp { get; init; }
    public float StandardDamage { get; init; }
    public float ObjectiveBuildingDamage { get; init; }
    public float HealAmount { get; init; }
    public float[] StageDamages { get; init; } = [];
    public float AttackSpeedPercent { get; init; }
    public float MovementSpeedPercent { get; init; }
    public float DamageBuffPercent { get; init; }

    // These don't.
    public float ExplosionRange { get; init; }
    public float ExplosionWidth { get; init; }
    public float ExplosionHeight { get; init; }

    /// <summary>What a boost costs its own units.</summary>
    public float HealBleed { get; init; }

    /// <summary>By which decks and inventories know the card: it follows from the name, everywhere alike.</summary>
    public string Id => field ??= Ids.Of(Name).ToString();

    /// <summary>A player can own it.</summary>
    public bool IsCollectible => Cost > 0;

    public CardDto ToDto() => new()
    {
        Id = Id, Name = Name, Type = Type, Rarity = Rarity, ArenaType = Arena, StatDefinitions = ToStats(),
    };

    public StatDefinition ToStats() => new()
    {
        MovementSpeed = MovementSpeed,
        AttackSpeed = AttackSpeed,
        Range = Range,
        Dps = AttackSpeed > 0 ? MathF.Round(StandardDamage / AttackSpeed) : 0,
        MaxHp = Levels.Grow(MaxHp),
        StandardDamage = Levels.Grow(StandardDamage),
        ObjectiveBuildingDamage = Levels.Grow(ObjectiveBuildingDamage),
        HealAmount = Levels.Grow(HealAmount),
        HealBleed = Levels.Keep(HealBleed),
        StageDamages = Levels.Grow(StageDamages),
        ExplosionRange = Levels.Keep(ExplosionRange),
        ExplosionWidth = Levels.Keep(ExplosionWidth),
        ExplosionHeight = Levels.Keep(ExplosionHeight),
        AttackSpeedPercent = Levels.Grow(AttackSpeedPercent),
        MovementSpeedPercent = Levels.Grow(MovementSpeedPercent),
        DamageBuffPercent = Levels.Grow(DamageBuffPercent),
    };
}
