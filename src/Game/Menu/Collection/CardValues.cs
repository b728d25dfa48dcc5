using System.Globalization;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameCore.UI;

/// <summary>What a card can do at a level, and what the next one adds, as players read it. Of a spell that is also what it does to others.</summary>
/// <param name="level">1 for a card that the player doesn't own.</param>
public sealed class CardValues(Card card, StatDefinition? stats, CardType type, int level)
{
    public const string None = "–";
    const int Stages = 3;

    static CultureInfo Culture => Texts.Current.Culture;

    /// <summary>What a spell puts on the field.</summary>
    readonly StatDefinition? brought = Units.SpellTemplates.UnitOf(card.Name) is { } unit ? AllCardsList.Instance?.GetStatDefinition(unit) : null;

    List<float>? Healths => stats?.MaxHp is { Count: > 0 } own ? own : brought?.MaxHp;
    List<float>? Damages => Stage(Stages - 1) ?? (stats?.StandardDamage is { Count: > 0 } own ? own : brought?.StandardDamage);

    /// <summary>The damage of a beam's stage at each level; none for a card without a beam.</summary>
    List<float>? Stage(int stage) => stats?.StageDamages is { Count: > 0 } all ? [.. all.Chunk(Stages).Select(stages => stages[stage])] : null;

    int Hits => card.multipleDamage ? Math.Max(1, card.multipleDamageCount) : 1;

    public string Health => Written(Healths);
    public string Damage => Beam(1) ?? (Value(Damages) is { } damage ? InHits(damage, "N0") : None);
    public string Range => Positive(stats?.Range, "0.#");
    public string HitSpeed => Positive(stats?.AttackSpeed, "0.#") is var text and not None
        ? $"{text} {Texts.Current["Common.Seconds"]}" : More(stats?.AttackSpeedPercent);
    public string PerSecond => Value(stats?.StandardDamage) is { } damage && stats!.AttackSpeed > 0
        ? Beam(stats.AttackSpeed) ?? InHits(damage / stats.AttackSpeed, "N1") : None;

    /// <summary>A text of the table. Buildings stay where they are.</summary>
    public string Speed => (type, stats?.MovementSpeed) switch
    {
        (CardType.Building, _) => None,
        (_, 45) => "Hero.Slow",
        (_, 60) => "Hero.Medium",
        (_, 90) => "Hero.Fast",
        (_, 120) => "Hero.VeryFast",
        _ => More(stats?.MovementSpeedPercent),
    };

    public string TowerDamage => Written(stats?.ObjectiveBuildingDamage);
    public string Healing => Written(stats?.HealAmount);
    public string Strength => More(stats?.DamageBuffPercent);
    public string Bleeding => Written(stats?.HealBleed);

    /// <summary>How much of the field a spell reaches.</summary>
    public string Width => Value(stats?.ExplosionWidth) is { } width && Value(stats?.ExplosionHeight) is { } length
        ? $"{width.ToString("0.#", Culture)} × {length.ToString("0.#", Culture)}" : Written(stats?.ExplosionRange, "0.#");

    /// <summary>What the next level adds; 0 where there is none.</summary>
    public float HealthGain => Gain(Healths);
    public float DamageGain => Gain(Damages) / Hits;
    public float TowerDamageGain => Gain(stats?.ObjectiveBuildingDamage);
    public float HealingGain => Gain(stats?.HealAmount);
    public float HitSpeedGain => Gain(stats?.AttackSpeedPercent);
    public float SpeedGain => Gain(stats?.MovementSpeedPercent);
    public float StrengthGain => Gain(stats?.DamageBuffPercent);

    float? Value(List<float>? levels) => levels is null || levels.Count < level || levels[level - 1] == 0 ? null : levels[level - 1];

    float Gain(List<float>? levels) =>
        levels is null || levels.Count <= level ? 0 : Math.Max(0, levels[level] - levels[level - 1]);

    string Written(List<float>? levels, string format = "N0") => Value(levels) is { } value ? value.ToString(format, Culture) : None;

    /// <summary>"30–175": from its first stage to its last.</summary>
    string? Beam(float seconds) => (Value(Stage(0)), Value(Stage(Stages - 1))) is ({ } first, { } last)
        ? string.Create(Culture, $"{first / seconds:N0}–{last / seconds:N0}") : null;

    /// <summary>"+31%"</summary>
    string More(List<float>? levels) => Value(levels) is { } percent ? $"+{(percent / 100).ToString("P0", Culture)}" : None;

    static string Positive(float? value, string format) => value > 0 ? value.Value.ToString(format, Culture) : None;

    /// <summary>"33.3 x 3" for a card that hits several times at once.</summary>
    string InHits(float sum, string format) =>
        Hits == 1 ? sum.ToString(format, Culture) : $"{(sum / Hits).ToString("N1", Culture)} x {Hits}";
}
