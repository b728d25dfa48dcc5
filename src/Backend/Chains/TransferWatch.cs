using Backend.Hosting;

namespace Backend.Chains;

/// <summary>Follows the transfers that players have reported until their chain has decided.</summary>
sealed class TransferWatch(ChainDesk chains, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<TransferWatch> log)
    : Chore(TimeSpan.FromSeconds(2), scopes, time, log)
{
    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        var waiting = await db.Transfers.AsNoTracking().Where(transfer => transfer.Status == Transfer.Pending).ToListAsync();
        foreach (var transfer in waiting) await Look(transfer);
        var decided = waiting.Where(static transfer => transfer.Status != Transfer.Pending).ToList();
        if (decided.Count == 0) return;
        await changes.Make(db, () =>
        {
            db.Transfers.UpdateRange(decided);
            return Task.CompletedTask;
        });
    }

    /// <summary>
    /// Writes down what the chains know of a transfer; one that none knows stays as it is. Never within a change of the
    /// database: a chain that is being spoken with may wait for one.
    /// </summary>
    public async Task Look(Transfer transfer)
    {
        foreach (var network in chains.Names)
        {
            if (await chains.Ask(network, ledger => Task.FromResult(ledger.Find(transfer.Hash))) is not { } sent) continue;
            (transfer.From, transfer.To, transfer.Amount) = (sent.From, sent.To ?? "", ExplorerPage.Coins(sent.Value));
            transfer.Status = sent.Block == 0 ? Transfer.Pending : sent.Succeeded ? Transfer.Success : Transfer.Failed;
            return;
        }
    }
}
