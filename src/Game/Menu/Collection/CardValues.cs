using System.Globalization;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameCore.UI;

/// <summary>What a card can do at a level, and what the next one adds, as players read it.</summary>
/// <param name="level">1 for a card that the player doesn't own.</param>
public sealed class CardValues(Card card, StatDefinition? stats, CardType type, int level)
{
    public const string None = "–";

    static CultureInfo Culture => Texts.Current.Culture;

    int Hits => card.multipleDamage ? Math.Max(1, card.multipleDamageCount) : 1;

    public string Health => Value(stats?.MaxHp) is { } health ? health.ToString("N0", Culture) : None;
    public string Damage => Value(stats?.StandardDamage) is { } damage ? InHits(damage, "N0") : None;
    public string Range => Positive(stats?.Range, "0.#");
    public string HitSpeed => Positive(stats?.AttackSpeed, "0.#") is var text and not None
        ? $"{text} {Texts.Current["Common.Seconds"]}" : None;
    public string PerSecond => Value(stats?.StandardDamage) is { } damage && stats!.AttackSpeed > 0
        ? InHits(damage / stats.AttackSpeed, "N1") : None;

    /// <summary>A text of the table. Buildings stay where they are.</summary>
    public string Speed => (type, stats?.MovementSpeed) switch
    {
        (CardType.Building, _) => None,
        (_, 45) => "Hero.Slow",
        (_, 60) => "Hero.Medium",
        (_, 90) => "Hero.Fast",
        (_, 120) => "Hero.VeryFast",
        _ => None,
    };

    /// <summary>What the next level adds; 0 where there is none.</summary>
    public float HealthGain => Gain(stats?.MaxHp);
    public float DamageGain => Gain(stats?.StandardDamage) / Hits;

    float? Value(List<float>? levels) => levels is null || levels.Count < level || levels[level - 1] == 0 ? null : levels[level - 1];

    float Gain(List<float>? levels) =>
        levels is null || levels.Count <= level ? 0 : Math.Max(0, levels[level] - levels[level - 1]);

    static string Positive(float? value, string format) => value > 0 ? value.Value.ToString(format, Culture) : None;

    /// <summary>"33.3 x 3" for a card that hits several times at once.</summary>
    string InHits(float sum, string format) =>
        Hits == 1 ? sum.ToString(format, Culture) : $"{(sum / Hits).ToString("N1", Culture)} x {Hits}";
}
