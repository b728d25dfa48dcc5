/*
 * Describes product types, how much of one a user holds, and products on offer with their store
 * transaction ids. ProductTypeDto has no id of its own, so the other two types carry productTypeId
 * themselves.
 */
namespace VelnorHttpService.Velnor.UserProductService.Dto;

public sealed class ProductTypeDto
{
    public int tenantId { get; set; }
    public string? name { get; set; }
    public string? description { get; set; }
}

public sealed class GetAllUserProductOutput
{
    public long userId { get; set; }
    public long productTypeId { get; set; }
    public decimal amount { get; set; }
    /// <summary>
    /// May be null; productTypeId still names the type then, though 0 is also its unset value.
    /// </summary>
    public ProductTypeDto? productType { get; set; }
}

public sealed class GetAvailableProductsOutput
{
    public string? title { get; set; }
    public string? description { get; set; }
    public long quantity { get; set; }
    public decimal price { get; set; }
    public long productTypeId { get; set; }
    public string? appleStoreTransactionId { get; set; }
    public string? googleStoreTransactionId { get; set; }
    public string? extensionData { get; set; }
    public string? prepareExtensionData { get; set; }
    public bool isActive { get; set; }
    public bool isShop { get; set; }
    public bool isOnePurchase { get; set; }
}
