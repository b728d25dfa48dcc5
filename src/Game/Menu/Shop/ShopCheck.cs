namespace _Scripts.ShopSystem;

/// <summary>Finds products that players would know only by their key.</summary>
public static class ShopCheck
{
    public static List<string> Run(World world) => world.Run(static () =>
        (from product in GameTables.Current.Products
         from locale in Texts.Current.Locales
         where !Texts.Current.Has(product.Title, locale)
         select $"products: {product.Name} has no name, {product.Title}, in {locale}.").ToList());
}
