namespace Backend.Social;

/// <summary>Which wallets players have connected, and the transfers that they report.</summary>
static class Wallets
{
    public static void Map(IEndpointRouteBuilder players)
    {
        players.MapPost("wallet/addOrActive", async (PlayerId me, AddOrActiveWalletInput input, BackendDb db) =>
        {
            var address = Check(input.walletAddress, 100);
            var wallets = await db.Wallets.Where(wallet => wallet.PlayerId == me.Value).ToListAsync();
            if (!wallets.Exists(wallet => wallet.Address == address))
            {
                if (wallets.Count >= 100) throw new Refusal(ErrorCode.TooMany);
                wallets.Add(db.Wallets.Add(new() { PlayerId = me, Address = address }).Entity);
            }
            foreach (var wallet in wallets) wallet.IsActive = wallet.Address == address;
            return new StatusMessage { message = "Connected", status = true };
        });
        players.MapPost("wallet/signOutWallet", async (PlayerId me, AddOrActiveWalletInput input, BackendDb db) =>
        {
            if (await db.Wallets.FindAsync(me.Value, Check(input.walletAddress, 100)) is { } wallet)
                wallet.IsActive = false;
            return new StatusMessage { message = "Signed out", status = true };
        });
        players.MapGet("wallet/activeWallet", async (PlayerId me, BackendDb db) =>
            (await db.Wallets.AsNoTracking()
                .FirstOrDefaultAsync(wallet => wallet.PlayerId == me.Value && wallet.IsActive))?.Address ?? "");

        players.MapPost("transaction/create", async (
            PlayerId me, AddTransactionDto input, BackendDb db, TimeProvider time) =>
        {
            var hash = Check(input.transactionHash, 100);
            if (!await db.Transfers.AnyAsync(transfer => transfer.PlayerId == me.Value && transfer.Hash == hash))
                db.Transfers.Add(new()
                {
                    Id = Guid.NewGuid(),
                    PlayerId = me,
                    Hash = hash,
                    CreatedAt = time.GetUtcNow().UtcDateTime,
                });
            return new StatusMessage { message = "Noted", status = true };
        });
        players.MapGet("transaction/all", async (PlayerId me, BackendDb db) =>
            (await db.Transfers.AsNoTracking().Where(transfer => transfer.PlayerId == me.Value)
                .OrderByDescending(transfer => transfer.CreatedAt)
                .Take(200).ToListAsync()).Select(transfer => new TransactionDto
                {
                    id = transfer.Id.ToString(),
                    userId = transfer.PlayerId,
                    transactionHash = transfer.Hash,
                    fromAddress = transfer.From,
                    toAddress = transfer.To,
                    amount = transfer.Amount,
                    status = transfer.Status,
                    createdAt = transfer.CreatedAt,
                }));
    }

    static string Check(string? text, int longest) =>
        !string.IsNullOrWhiteSpace(text) && text.Length <= longest ? text : throw new Refusal(ErrorCode.BadRequest);
}
