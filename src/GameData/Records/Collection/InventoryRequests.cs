namespace VelnorHttpService.Velnor.InventoryService.Dto;

public sealed class GetAllInventorysInput
{
    public int MaxResultCount { get; set; }
    public int SkipCount { get; set; }
    public string? Keyword { get; set; }
    public bool? IsActive { get; set; }

    /// <summary>Kinds of items, by their numbers.</summary>
    public List<int> ItemTypes { get; set; } = [];
}

public sealed class GetAllInventoryOutput
{
    public int TotalCount { get; set; }
    public List<InventoryDto> Items { get; set; } = [];
}

public sealed class GetUserInventoryByIdInput
{
    public long UserId { get; set; }
}

public sealed class UpgradeCardInput
{
    public string? CardId { get; set; }

    /// <summary>The level that the player wants. Whoever names it pays for it once, however often he asks.</summary>
    public int? Level { get; set; }
}

public sealed class OpenChestRequestInput
{
    /// <summary>The chest's <see cref="ChestSlot.InventoryId"/>.</summary>
    public string? Id { get; set; }
}

public sealed class ClaimChestItemInput
{
    /// <summary>The chest's <see cref="ChestSlot.InventoryId"/>.</summary>
    public string? Id { get; set; }
}

public sealed class ClaimChestItemOutput
{
    public InventoryDto? InventoryItem { get; set; }

    /// <summary>What the chest gave, in the order in which it is shown.</summary>
    public List<ObtainableItem> ObtainedItems { get; set; } = [];
}

public sealed class AddChestToUserInventoryInput
{
    public long? UserId { get; set; }
    public Guid ChestId { get; set; }
}

public sealed class AddCoinToUserInventoryInput
{
    public long? UserId { get; set; }
    public long Amount { get; set; }
}

public sealed class AddGemToUserInventoryInput
{
    public long? UserId { get; set; }
    public long Amount { get; set; }
}

public sealed class AddChestToUserInput
{
    public long? UserId { get; set; }
    public string? ChestId { get; set; }
}

public sealed class AddChestToUserOutput
{
    public long? UserId { get; set; }
    public Guid ChestId { get; set; }
    public long Amount { get; set; }
}

public sealed class ProductDto
{
    public string? Name { get; set; }
    public ItemType CurrencyType { get; set; }
    public ItemType ItemType { get; set; }
    public Guid? CardId { get; set; }
    public Guid? ChestId { get; set; }
    public long? Amount { get; set; }
    public decimal Price { get; set; }
    public bool IsInShop { get; set; }
    public bool? IsActive { get; set; }
    public string? ExtensionData { get; set; }
}
