namespace Backend.Shop;

/// <summary>Buys things for gems, coins or real money. An order that can't be is answered, not refused.</summary>
static class Orders
{
    public static void Map(IEndpointRouteBuilder players)
    {
        foreach (var kind in new[] { "VerifyOrder", "VerifyOrderForOffer", "VerifyOrderForBattlePass" })
            players.MapPost($"api/services/app/OrderClient/{kind}", Order);
    }

    /// <summary>Orders have names: one that comes twice, because its answer got lost, buys once.</summary>
    static async Task<OrderDto> Order(
        PlayerId me, VerifyOrderInput input, BackendDb db, GameTables tables, Deeds deeds, Receipts receipts)
    {
        var product = tables.Product(input.ProductId);
        var player = await db.Player(me);
        var receipt = product.Currency == ItemType.Iap ? await receipts.Find(me, product, input.Receipt) : null;
        var name = $"bought/{product.Name}/{input.OrderId ?? receipt?.Id ?? Guid.NewGuid()}";
        if (!await deeds.IsDone(me, name))
        {
            // What was for sale when the player paid is sold.
            var status = await product.StatusFor(player, receipt?.PaidAt ?? deeds.Now, db, deeds, tables);
            if (status != ResponseStatus.Success) return new() { ResponseStatus = status };
            if (product.Currency == ItemType.Iap && receipt is not { UsedAt: null })
                return new() { ResponseStatus = ResponseStatus.PaymentError };
        }
        var got = await deeds.Once(player, name, deed =>
        {
            if (receipt is null) deed.Pay(product.Currency, (long)product.Price);
            else receipt.UsedAt = deeds.Now;
            if (product.IsPass) deed.Mark(SeasonPass.Premium(deeds.Now));
            return deed.Give(product.Gives);
        });
        var isChest = product.ToDto(tables).ItemType == ItemType.Chest;
        return new() { IsSuccess = true, ObtainedItems = isChest ? got : [], IsPremium = product.IsPass ? true : null };
    }
}
