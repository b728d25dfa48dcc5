/*
 * Describes what the shop sells and how the list of it is asked for, page by page.
 * GetAllProductInput carries the filters and the page, GetAllProductOutput one list of products
 * with a total.
 */
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace VelnorHttpService;

/// <summary>Something that the shop sells.</summary>
public sealed class ProductDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }

    /// <summary>The key of its title.</summary>
    public string? DisplayName { get; set; }

    /// <summary><see cref="ItemType.Iap"/> when it costs real money.</summary>
    public ItemType CurrencyType { get; set; }
    public ItemType ItemType { get; set; }
    public string? CardId { get; set; }
    public string? ChestId { get; set; }
    public long? Amount { get; set; }
    /// <summary>
    /// Decimal keeps a price such as 0.99 exact, which a float or double cannot.
    /// </summary>
    public decimal Price { get; set; }
    public bool IsInShop { get; set; }
    public bool? IsActive { get; set; }
    public string? ExtensionData { get; set; }
    public string? OfferTemplateId { get; set; }
}

public sealed class GetAllProductInput
{
    public int MaxResultCount { get; set; }
    public int SkipCount { get; set; }
    public string? Keyword { get; set; }
    public bool? IsActive { get; set; }
    public ItemType? ItemType { get; set; }
}

public sealed class GetAllProductOutput
{
    /// <summary>
    /// Set apart from Items.Count, so a page of 10 products can report a total of 50.
    /// </summary>
    public int TotalCount { get; set; }
    public List<ProductDto> Items { get; set; } = [];
}
