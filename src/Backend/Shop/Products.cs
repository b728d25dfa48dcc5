using VelnorHttpService.Velnor.UserProductService.Dto;

namespace Backend.Shop;

/// <summary>What the shop sells.</summary>
static class Products
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var products = players.MapGroup("api/services/app/ProductClient");
        products.MapGet("GetAllProducts", (GameTables tables, BackendSettings settings) =>
            tables.ForSale(settings).Select(product => product.ToDto(tables)));
        products.MapGet("GetAll",
            (GameTables tables, BackendSettings settings, string? keyword, ItemType? itemType, int maxResultCount = 100, int skipCount = 0) =>
        {
            var found = tables.ForSale(settings).Select(product => product.ToDto(tables))
                .Where(product => itemType is null || product.ItemType == itemType)
                .Where(product => keyword is null
                    || product.Name!.Contains(keyword, StringComparison.OrdinalIgnoreCase)).ToList();
            return new GetAllProductOutput
            {
                TotalCount = found.Count,
                Items = [.. found.Skip(skipCount).Take(maxResultCount)],
            };
        });

        // What the player has bought, and how often: so all of his devices know what is left.
        players.MapGet("api/services/app/UserProductClient/GetAllProducts", async (PlayerId me, Deeds deeds) =>
            (await deeds.Done(me, "bought/")).CountBy(deed => deed.Split('/')[1]).Select(product =>
                new GetAllUserProductOutput { userId = me, amount = product.Value, productType = new() { name = product.Key } }));
    }
}
