namespace Backend.Shop;

/// <summary>
/// Proofs of payment. No store can be reached from here: in development one can be had for nothing, everywhere else
/// nothing is sold for real money.
/// </summary>
sealed class Receipts(BackendDb db, TimeProvider time)
{
    public static void Map(IEndpointRouteBuilder development) =>
        development.MapPost("api/services/app/PaymentClient/Pay",
            (PlayerId me, PayInput input, BackendDb db, GameTables tables, TimeProvider time) =>
        {
            var product = tables.Products.FirstOrDefault(product => product.Id.ToString() == input.ProductId)
                ?? throw new Refusal(ErrorCode.Unknown);
            var receipt = new Receipt
            {
                Id = Guid.NewGuid(),
                PlayerId = me,
                Product = product.Name,
                PaidAt = time.GetUtcNow().UtcDateTime,
            };
            db.Receipts.Add(receipt);
            return new PayOutput { Receipt = receipt.Id.ToString() };
        });

    /// <summary>Spends a receipt; none when it is not this player's, for something else, or used.</summary>
    public async Task<Receipt?> Use(long player, ProductRow product, string? text)
    {
        if (!Guid.TryParse(text, out var id) || await db.Receipts.FindAsync(id) is not { UsedAt: null } receipt)
            return null;
        if (receipt.PlayerId != player || receipt.Product != product.Name) return null;
        receipt.UsedAt = time.GetUtcNow().UtcDateTime;
        return receipt;
    }
}
