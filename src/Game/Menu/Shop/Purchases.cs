using VelnorHttpService.Velnor.UserProductService;
using VelnorHttpService.Velnor.UserProductService.Dto;

namespace _Scripts.ShopSystem;

/// <summary>How often the player has bought what can only be had a few times, as far as this device knows. The backend has the last word.</summary>
public static class Purchases
{
    /// <summary>Hears of what was bought on other devices. Without an answer this one goes by what it remembers.</summary>
    public static Task Load() => Refusal.Of(async () =>
        Take(await Ask.For<List<GetAllUserProductOutput>>(static (done, failed) => UserProductService.Instance!.GetAllProducts(done, failed))));

    static void Take(List<GetAllUserProductOutput> bought)
    {
        foreach (var product in ShopManager.Instance!.GetShopItems())
            Remember(product, (int)(bought.Find(item => item.productType?.name == product.Name)?.amount ?? 0));
    }

    public static ShopData? LookOf(ProductDto product) => GameTables.Current.Shelves.FirstOrDefault(shelf => shelf.Product == product.Name);
    public static ProductRow? RowOf(ProductDto product) => GameTables.Current.Products.FirstOrDefault(row => row.Name == product.Name);

    /// <summary>Limited packs are counted below zero, what can be had once is a flag.</summary>
    public static int Count(string product) =>
        GameTables.Current.Shelves.FirstOrDefault(shelf => shelf.Product == product) is { } shelf ? Math.Abs(Preferences.Current.GetInt(shelf.Remembered)) : 0;

    /// <summary>None when it can be had as often as one likes.</summary>
    public static int? Left(ProductDto product) =>
        RowOf(product) is { Limit: > 0 and var limit } ? Math.Max(0, limit - Count(product.Name!)) : null;

    public static void Add(ProductDto product) => Remember(product, Count(product.Name!) + 1);

    /// <summary>The backend knows of purchases that were made elsewhere.</summary>
    public static void SoldOut(ProductDto product) => Remember(product, RowOf(product)?.Limit ?? 0);

    static void Remember(ProductDto product, int count)
    {
        if (RowOf(product) is { Limit: > 0 and var limit } && LookOf(product) is { } look)
            Preferences.Current.Set(look.Remembered, limit > 1 ? -count : count);
    }
}
