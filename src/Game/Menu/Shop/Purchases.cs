namespace _Scripts.ShopSystem;

/// <summary>How often this device has bought what can only be had a few times. The backend has the last word.</summary>
static class Purchases
{
    static GameTables Tables => GameTables.Of(World.Current.Options.AssetFolder);

    public static ShopData? LookOf(ProductDto product) => Tables.Shelves.FirstOrDefault(shelf => shelf.Product == product.Name);
    public static ProductRow? RowOf(ProductDto product) => Tables.Products.FirstOrDefault(row => row.Name == product.Name);

    /// <summary>Limited packs are counted below zero, what can be had once is a flag.</summary>
    public static int Count(string product) =>
        Tables.Shelves.FirstOrDefault(shelf => shelf.Product == product) is { } shelf ? Math.Abs(Preferences.Current.GetInt(shelf.Remembered)) : 0;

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
