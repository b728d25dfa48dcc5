using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

static class Money
{
    /// <summary>"$4.99", or a number of gems or coins.</summary>
    public static string Write(ProductDto product) => Write(product.Price, product.CurrencyType);

    public static string Write(decimal price, ItemType currency) =>
        currency == ItemType.Iap ? $"${price.ToString("N2", Texts.Current.Culture)}" : ((long)price).ToString("N0", Texts.Current.Culture);

    /// <summary>None for real money.</summary>
    public static string? IconOf(ItemType currency) => currency switch { ItemType.Gem => "gem", ItemType.Coin => "coin", _ => null };

    public static long Have(ItemType currency) => InventoryManager.Instance?.GetItemCount(currency) ?? 0;
}
