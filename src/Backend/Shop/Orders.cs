namespace Backend.Shop;

/// <summary>Buys things for gems, coins or real money. An order that can't be is answered, not refused.</summary>
static class Orders
{
    public static void Map(IEndpointRouteBuilder players)
    {
        foreach (var kind in new[] { "VerifyOrder", "VerifyOrderForOffer", "VerifyOrderForBattlePass" })
            players.MapPost($"api/services/app/OrderClient/{kind}", Order);
    }

    static async Task<OrderDto> Order(
        PlayerId me, VerifyOrderInput input, BackendDb db, GameTables tables, Deeds deeds, Receipts receipts)
    {
        var product = tables.Products.FirstOrDefault(product => product.Id.ToString() == input.ProductId)
            ?? throw new Refusal(ErrorCode.Unknown);
        var player = await db.Player(me);
        var bought = await deeds.Done(me, $"bought/{product.Name}/");
        if (product.Limit > 0 && bought.Count >= product.Limit
            || product.IsPass && await SeasonPass.HasPremium(me, db, deeds.Now))
            return Refuse(ResponseStatus.AlreadyTaken);
        if (product.Currency == ItemType.Gem && player.Gems < product.Price
            || product.Currency == ItemType.Coin && player.Coins < product.Price)
            return Refuse(ResponseStatus.InSufficientBalanceError);
        var receipt = product.Currency == ItemType.Iap ? await receipts.Use(me, product, input.Receipt) : null;
        if (receipt is null && product.Currency == ItemType.Iap) return Refuse(ResponseStatus.PaymentError);

        var deed = await deeds.Begin(player, $"bought/{product.Name}/{receipt?.Id ?? Guid.NewGuid()}");
        if (receipt is null) deed.Pay(product.Currency, (long)product.Price);
        if (product.IsPass) deed.Mark(SeasonPass.Premium(deeds.Now));
        var got = await deed.Give(product.Gives);
        var isChest = Products.Describe(product, tables).ItemType == ItemType.Chest;
        return new() { IsSuccess = true, ObtainedItems = isChest ? got : [], IsPremium = product.IsPass ? true : null };
    }

    static OrderDto Refuse(ResponseStatus status) => new() { ResponseStatus = status };
}
