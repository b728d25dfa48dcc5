/*
 * Keeps the wallets that players connect and records the transfers they report by hash. Addresses
 * and hashes are stored in small letters, and input is lowered before it is compared with them. A
 * transfer is noted only when its sender is among the player's wallets, active or not, so a wallet
 * must be connected before its transfers are reported.
 */
using Backend.Chains;

namespace Backend.Social;

/// <summary>Which wallets players have connected, and the transfers that they report.</summary>
static class Wallets
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder untransacted)
    {
        players.MapPost("wallet/addOrActive", async (PlayerId me, AddOrActiveWalletInput input, BackendDb db) =>
        {
            var address = Check(input.walletAddress);
            var wallets = await db.Wallets.Where(wallet => wallet.PlayerId == me.Value).ToListAsync();
            if (!wallets.Exists(wallet => wallet.Address == address))
            {
                // The limit holds back new addresses only; someone with 100 wallets can still
                // switch among them.
                if (wallets.Count >= 100) throw new Refusal(ErrorCode.TooMany);
                // The new entity joins the list so that the loop below activates it too, while
                // turning off the others.
                wallets.Add(db.Wallets.Add(new() { PlayerId = me, Address = address }).Entity);
            }
            foreach (var wallet in wallets) wallet.IsActive = wallet.Address == address;
            return new StatusMessage { message = "Connected", status = true };
        });
        players.MapPost("wallet/signOutWallet", async (PlayerId me, AddOrActiveWalletInput input, BackendDb db) =>
        {
            // The key values must come in the order of Wallet's primary key: player, then address.
            // An unknown wallet changes nothing and still gets "Signed out".
            if (await db.Wallets.FindAsync(me.Value, Check(input.walletAddress)) is { } wallet)
                wallet.IsActive = false;
            return new StatusMessage { message = "Signed out", status = true };
        });
        players.MapGet("wallet/activeWallet", async (PlayerId me, BackendDb db) =>
            (await db.Wallets.AsNoTracking()
                .FirstOrDefaultAsync(wallet => wallet.PlayerId == me.Value && wallet.IsActive))?.Address ?? "");

        untransacted.MapPost("transaction/create", async (
            PlayerId me, AddTransactionDto input, BackendDb db, Changes changes, TransferWatch watch, TimeProvider time) =>
        {
            if (!Addresses.IsHash(input.transactionHash)) throw new Refusal(ErrorCode.BadRequest);
            var transfer = new Transfer
            {
                Id = Guid.NewGuid(), PlayerId = me, Hash = input.transactionHash!.ToLowerInvariant(), CreatedAt = time.GetUtcNow().UtcDateTime,
            };
            // Look runs before Make, so its wait neither holds that transaction open nor keeps
            // others waiting in Make's line. From starts out empty and is read only afterwards.
            await watch.Look(transfer);
            return await changes.Make(db, me.Value, async () =>
            {
                var from = transfer.From.ToLowerInvariant();
                if (!await db.Wallets.AnyAsync(wallet => wallet.PlayerId == me.Value && wallet.Address == from)) throw new Refusal(ErrorCode.BadRequest);
                // A hash already noted gets the same answer without a second row. Make may run
                // this block again after a conflict, and the check then finds the row that got
                // there first.
                if (!await db.Transfers.AnyAsync(known => known.PlayerId == me.Value && known.Hash == transfer.Hash)) db.Transfers.Add(transfer);
                return new StatusMessage { message = "Noted", status = true };
            });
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

    /// <summary>Wallets write the same address in small and capital letters.</summary>
    static string Check(string? address) =>
        Addresses.IsOne(address) ? address!.ToLowerInvariant() : throw new Refusal(ErrorCode.BadRequest);
}
