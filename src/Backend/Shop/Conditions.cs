namespace Backend.Shop;

/// <summary>Who can buy what, and when.</summary>
static class Conditions
{
    public static ProductRow Product(this GameTables tables, string? id) =>
        tables.Products.FirstOrDefault(product => product.Id.ToString() == id) ?? throw new Refusal(ErrorCode.Unknown);

    /// <summary>All that can be bought here: for real money only where somebody takes it. See <see cref="Receipts"/>.</summary>
    public static IEnumerable<ProductRow> ForSale(this GameTables tables, BackendSettings settings) =>
        tables.Products.Where(product => settings.IsDevelopment || product.Currency != ItemType.Iap);

    /// <summary>What an order of a player would be answered who has paid at some moment.</summary>
    public static async Task<ResponseStatus> StatusFor(
        this ProductRow product, Player player, DateTime at, BackendDb db, Deeds deeds, GameTables tables)
    {
        var bought = (await deeds.Done(player.Id, "bought/")).ToLookup(deed => deed.Split('/')[1]);
        if (product.Limit > 0 && bought[product.Name].Count() >= product.Limit
            || product.IsPass && await SeasonPass.HasPremium(player.Id, db, deeds.Now))
            return ResponseStatus.AlreadyTaken;
        if (player.MatchesPlayed < product.After || !product.With.All(bought.Contains)
            || !await IsRunning(product, player.Id, at, db, tables))
            return ResponseStatus.AnotherError;
        return product.Currency == ItemType.Gem && player.Gems < product.Price
            || product.Currency == ItemType.Coin && player.Coins < product.Price
            ? ResponseStatus.InSufficientBalanceError : ResponseStatus.Success;
    }

    /// <summary>Some products are there only while the player has the offer.</summary>
    static async Task<bool> IsRunning(ProductRow product, long player, DateTime at, BackendDb db, GameTables tables) =>
        !tables.Boosters.Any(booster => booster.Product == product.Name)
        || await db.SpecialOffers.FindAsync(player, product.Offer) is { } offer && offer.BeganAt <= at && at < offer.EndsAt;
}
