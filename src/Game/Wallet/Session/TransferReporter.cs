namespace Game.Wallet;

/// <summary>Whoever sends coins tells the backend of it, which keeps the player's history.</summary>
public abstract class TransferReporter : Scenelet
{
    protected void Report(string hash) =>
        TransactionService.Instance.AddTransaction(new() { transactionHash = hash }, OnResponseAddTransaction, OnErrorAddTransaction);

    public void OnResponseAddTransaction(StatusMessage status) =>
        World.Logger.Info($"Transaction Added -> message: {status.message} , status: {status.status}");

    public void OnErrorAddTransaction(HttpErrorResultDto error) => World.Logger.Error(error.Error?.Message ?? "The transfer was not noted.");
}
