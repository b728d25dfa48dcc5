using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.ChestService.Dto;

namespace VelnorHttpService.Velnor.InventoryService.Dto;

/// <summary>Something that a player owns.</summary>
public sealed class InventoryDto
{
    public ItemType ItemType { get; set; }
    public string? CardId { get; set; }
    public CardDto? Card { get; set; }
    public string? ChestId { get; set; }
    public ChestDto? Chest { get; set; }

    /// <summary>Coins, gems, or copies of a card.</summary>
    public long Amount { get; set; }
    public int Level { get; set; }
    public bool IsLevelUp { get; set; }
    public long? NextLevelExp { get; set; }
}
