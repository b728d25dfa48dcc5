/*
 * Describes the steps of the trophy road, the arenas they belong to, and the request and response
 * for taking a step. A TrophyDto carries both the id of its arena and, where filled in, the
 * ArenaDto itself, which may be null. ObtainTrophyInput names a step and whether the optional
 * contents are wanted instead of the usual ones.
 */
using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace VelnorHttpService;

/// <summary>A step of the trophy road.</summary>
public sealed class TrophyDto
{
    /// <summary>
    /// A field, not a property: System.Text.Json leaves it out unless its options include fields.
    /// </summary>
    public string? Id;
    public string? Name { get; set; }
    public string? Description { get; set; }

    /// <summary>Trophies that unlock it.</summary>
    public long ReachPoint { get; set; }
    public string? ArenaId { get; set; }
    public ArenaDto? Arena { get; set; }
    public Guid? MediaId { get; set; }
    public List<TrophyContent> TrophyContents { get; set; } = [];

    /// <summary>What the player may take instead.</summary>
    public List<TrophyContent> OptionalTrophyContents { get; set; } = [];
    public bool IsActive { get; set; }
    public bool isBoundary { get; set; }
    public bool? IsObtain { get; set; }
}

public sealed class TrophyContent
{
    public ItemType ItemType { get; set; }
    public string? ItemId { get; set; }
    public long Amount { get; set; }
    public List<ObtainableItem> ObtainableItems { get; set; } = [];
}

public sealed class ArenaDto
{
    public string? Name { get; set; }
    public string? Description { get; set; }
    public Guid? MediaId { get; set; }
    public long MinArenaPoint { get; set; }
    public long MaxArenaPoint { get; set; }
    public ArenaType ArenaType { get; set; }
}

public sealed class ObtainTrophyInput
{
    public string? Id { get; set; }
    /// <summary>
    /// Null is possible beside true and false, so a reader has to decide what a missing choice
    /// means.
    /// </summary>
    public bool? IsObtainOptionalContent { get; set; }
}

public sealed class ObtainResponseDto
{
    /// <summary>
    /// This and the next two are fields, which System.Text.Json skips without IncludeFields;
    /// RewardItems is a property and needs no such option.
    /// </summary>
    public bool Result;
    public List<string> ObtainableIds = [];
    public string? ObtainedTrophyId;
    public List<RewardItem> RewardItems { get; set; } = [];
}
