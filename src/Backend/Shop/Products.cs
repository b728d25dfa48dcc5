namespace Backend.Shop;

/// <summary>What the shop sells.</summary>
static class Products
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var products = players.MapGroup("api/services/app/ProductClient");
        products.MapGet("GetAllProducts", (GameTables tables) =>
            tables.Products.Select(product => Describe(product, tables)));
        products.MapGet("GetAll",
            (GameTables tables, string? keyword, ItemType? itemType, int maxResultCount = 100, int skipCount = 0) =>
        {
            var found = tables.Products.Select(product => Describe(product, tables))
                .Where(product => itemType is null || product.ItemType == itemType)
                .Where(product => keyword is null
                    || product.Name!.Contains(keyword, StringComparison.OrdinalIgnoreCase)).ToList();
            return new GetAllProductOutput
            {
                TotalCount = found.Count,
                Items = [.. found.Skip(skipCount).Take(maxResultCount)],
            };
        });
    }

    public static ProductDto Describe(ProductRow product, GameTables tables)
    {
        var (type, amount) = product switch
        {
            { IsPass: true } => (ItemType.BattlePass, 1),
            { Gives: [{ Gems: > 0 and var gems }] } => (ItemType.Gem, gems),
            { Gives: [{ Coins: > 0 and var coins }] } => (ItemType.Coin, coins),
            _ => (ItemType.Chest, 1),
        };
        return new()
        {
            Id = product.Id.ToString(),
            Name = product.Name,
            DisplayName = product.Title,
            CurrencyType = product.Currency,
            ItemType = type,
            ChestId = product.Gives is [{ Chest: { } chest }] ? tables.Chest(chest).Id.ToString() : null,
            Amount = amount,
            Price = product.Price,
            IsInShop = true,
            IsActive = true,
            OfferTemplateId = product.Offer is { } offer ? Ids.Of($"offer/{offer}").ToString() : null,
        };
    }
}
