/*
 * Describes loot boxes, a player's record of opening one, and the request and result of an
 * opening. A LootBoxDto lists the product types it is tied to and may carry the player's own
 * record, null when there is none.
 */
using VelnorHttpService.Velnor.UserProductService.Dto;

namespace VelnorHttpService.Velnor.LootBoxService.Dto;

public sealed class LootBoxDto
{
    public int id { get; set; }
    public int tenantId { get; set; }
    public string? title { get; set; }
    public string? description { get; set; }
    public string? extensionData { get; set; }
    public string? prepareExtensionData { get; set; }
    public List<ProductTypeDto> productTypes { get; set; } = [];
    public long openNowProductTypeId { get; set; }
    public int openNowFactor { get; set; }
    public int openNowMinutes { get; set; }
    public int everyMinutes { get; set; }
    public bool isActive { get; set; }
    public UserLootBoxDto? userLootBox { get; set; }
}

public sealed class UserLootBoxDto
{
    public long userId { get; set; }
    /// <summary>
    /// A long, while LootBoxDto.id is an int: going back from here to that type needs a narrowing
    /// cast.
    /// </summary>
    public long lootBoxId { get; set; }
    public DateTime openedTime { get; set; }
}

public sealed class OpenLootBoxInput
{
    public long id { get; set; }
}

public sealed class OpenLootBoxOutput
{
    public ProductTypeDto? productType { get; set; }
    public int amount { get; set; }
}

public sealed class PagedLootBoxInput : PagedFilterRequestDto
{
    public string? keyword { get; set; }
}
