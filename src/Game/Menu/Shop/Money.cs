using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

static class Money
{
    /// <summary>"$4.99", or a number of gems or coins.</summary>
    public static string Write(ProductDto product) => Write(product.Price, product.CurrencyType);

    public static string Write(decimal price, ItemType currency) =>
        currency == ItemType.Iap ? $"${price.ToString("N2", Texts.Current.Culture)}" : Texts.Number((long)price);

    /// <summary>A price with the sign of what it is paid in.</summary>
    public static SceneObject Price(decimal price, ItemType currency, float size) =>
        Row(size / 4, IconOf(currency) is { } icon ? Icon(icon + "_plain", size * 1.3f) : null, Label(Write(price, currency), size));

    /// <summary>None for real money.</summary>
    public static string? IconOf(ItemType currency) => currency switch { ItemType.Gem => "gem", ItemType.Coin => "coin", _ => null };

    public static long Have(ItemType currency) => InventoryManager.Instance?.GetItemCount(currency) ?? 0;
}
