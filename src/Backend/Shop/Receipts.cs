namespace Backend.Shop;

/// <summary>
/// Proofs of payment. No store can be reached from here: in development one can be had for nothing, everywhere else
/// nothing is sold for real money.
/// </summary>
sealed class Receipts(BackendDb db)
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder development)
    {
        // What was paid for and never ordered, because the game ended in between: it orders now.
        players.MapGet("api/services/app/PaymentClient/GetPaid", async (PlayerId me, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var (player, found) = (await db.Player(me), new List<PaidDto>());
            foreach (var receipt in await db.Receipts.AsNoTracking().Where(receipt => receipt.PlayerId == me.Value && receipt.UsedAt == null).ToListAsync())
                if (tables.Products.FirstOrDefault(product => product.Name == receipt.Product) is { } product
                    && await product.StatusFor(player, receipt.PaidAt, db, deeds, tables) == ResponseStatus.Success)
                    found.Add(new() { ProductId = product.Id.ToString(), Receipt = receipt.Id.ToString() });
            return found;
        });
        development.MapPost("api/services/app/PaymentClient/Pay", async (
            PlayerId me, PayInput input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var product = tables.Product(input.ProductId);
            if (product.Currency != ItemType.Iap) throw new Refusal(ErrorCode.BadRequest);

            // Nobody pays for what he can't have, and nobody twice when the first answer got lost.
            var status = await product.StatusFor(await db.Player(me), deeds.Now, db, deeds, tables);
            if (status != ResponseStatus.Success)
                throw new Refusal(status == ResponseStatus.AlreadyTaken ? ErrorCode.AlreadyTaken : ErrorCode.NotReached);
            var receipt = await db.Receipts.FirstOrDefaultAsync(receipt =>
                receipt.PlayerId == me.Value && receipt.Product == product.Name && receipt.UsedAt == null);
            if (receipt is null)
                db.Receipts.Add(receipt = new()
                {
                    Id = Guid.NewGuid(),
                    PlayerId = me,
                    Product = product.Name,
                    PaidAt = deeds.Now,
                });
            return new PayOutput { Receipt = receipt.Id.ToString() };
        });
    }

    /// <summary>A receipt; none when it is not this player's, or for something else.</summary>
    public async Task<Receipt?> Find(long player, ProductRow product, string? text) =>
        Guid.TryParse(text, out var id) && await db.Receipts.FindAsync(id) is { } receipt
            && receipt.PlayerId == player && receipt.Product == product.Name ? receipt : null;
}
