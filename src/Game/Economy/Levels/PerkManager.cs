using System.Text.Json.Serialization;

/// <summary>What a player's levels bring for good.</summary>
public sealed class PerkManager : ScriptableSingleton<PerkManager>
{
    [JsonIgnore]
    public readonly List<DisplayablePerk> DisplayablePerks =
        [.. GameTables.Current.Levels.Rows.SelectMany(static (row, i) =>
            row.Perks.Select(perk => new DisplayablePerk($"{LevelTable.PerkId(perk)}", new($"Perk.{perk}"), i + 1)))];

    /// <summary>What a new level has brought a player, of all that he has.</summary>
    public IEnumerable<DisplayablePerk> Of(int level, List<Perk> perks) => DisplayablePerks.Where(perk =>
        perk.levelToUnlock == level && perks.Exists(owned => $"{owned.Id}" == perk.ID));
}

/// <param name="ID">By which the backend names it.</param>
public sealed record DisplayablePerk(string ID, LocalizedText perkText, int levelToUnlock);
