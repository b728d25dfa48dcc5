using VelnorHttpService.Velnor.InventoryService.Dto;

namespace InventorySystem;

/// <summary>The server's copy of what a player owns, for the length of a match.</summary>
public sealed class ServerPlayerInventory
{
    public List<InventoryDto> CardInventoryDto { get; set; } = [];
    public List<TowerDto> TowerDtos { get; set; } = [];

    /// <summary>0 when the player doesn't own the card.</summary>
    public int GetUserCardLevelByCardID(string? cardId) =>
        CardInventoryDto.Find(card => card.CardId is not null && card.CardId == cardId)?.Level ?? 0;

    /// <summary>The player's tower of a kind.</summary>
    public TowerDto? GetTowerDto(TowerType type) => TowerDtos.Find(tower => tower.TowerType == type);

    /// <summary>Its numbers at the player's own level of it.</summary>
    public TowerStats? GetTowerStats(TowerType type) => GetTowerStats(type, (int)(GetTowerDto(type)?.Level ?? 0));

    /// <summary>Its numbers at any level; none for one that it doesn't have.</summary>
    public TowerStats? GetTowerStats(TowerType type, int level) =>
        level < 1 ? null : GetTowerDto(type)?.TowerStatsForAllLevels.ElementAtOrDefault(level - 1);

    public TowerDto? GetUserTowerDto() => GetTowerDto(TowerType.Guard);
    public TowerDto? GetUserBaseDto() => GetTowerDto(TowerType.Base);
    public TowerDto? GetUserConstructableTowerDto() => GetTowerDto(TowerType.Constructable);

    public TowerStats? GetUserTowerStats() => GetTowerStats(TowerType.Guard);
    public TowerStats? GetUserBaseStats() => GetTowerStats(TowerType.Base);
    public TowerStats? GetUserConstructableTowerStats() => GetTowerStats(TowerType.Constructable);

    public TowerStats? GetUserTowerStatsByLevel(int level) => GetTowerStats(TowerType.Guard, level);
    public TowerStats? GetUserBaseStatsByLevel(int level) => GetTowerStats(TowerType.Base, level);
    public TowerStats? GetUserConstructableTowerStatsByLevel(int level) =>
        GetTowerStats(TowerType.Constructable, level);
}
