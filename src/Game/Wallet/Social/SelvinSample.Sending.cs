using Game.Wallet;

/// <summary>Sends coins with the key that the game holds, once the player has seen to whom and said yes.</summary>
public sealed partial class SelvinSample
{
    public enum TransactionStatus { None, Succeed, Failed, Pending }

    public TransactionStatus transactionStatus { get; private set; }

    async Task SelvinTransaction(WalletHandover.Transfer transfer)
    {
        choice.Active = false;
        if (!await transactionPanel.Ask(Store.Accounts[0], transfer))
        {
            if (!IsDestroyed) GoBackToMainScene();
            return;
        }
        transactionStatus = TransactionStatus.Failed;
        try
        {
            var endpoint = WalletSessionInfo.EndpointOf(Store.NetworkOf(transfer.ChainId));
            var signed = await Sign(endpoint, transfer);
            var hash = await ChainClient.Current.HandIn(endpoint, signed);
            (Store.TransactionHash, Store.TransactionSignID) = (hash, signed);
            Report(hash);
            var outcome = await ChainClient.Current.Outcome(endpoint, hash);
            transactionStatus = outcome switch
            {
                TransactionHistoryPageItem.TransactionStatus.Success => TransactionStatus.Succeed,
                TransactionHistoryPageItem.TransactionStatus.Pending => TransactionStatus.Pending,
                _ => TransactionStatus.Failed,
            };
            if (transactionStatus == TransactionStatus.Succeed) World.Logger.Info($"TransactionResult: {hash}");
        }
        catch (ChainException error)
        {
            Store.TransactionHash = "";
            World.Logger.Error($"FAILED: {error.Message}");
            if (error.Message.Contains("insufficient funds", StringComparison.OrdinalIgnoreCase)) World.Logger.Error("Yetersiz Transaction Bakiyesi");
        }
        finally
        {
            transactionPanel.End(transactionStatus switch
            {
                TransactionStatus.Succeed => TransactionHistoryPageItem.TransactionStatus.Success,
                TransactionStatus.Pending => TransactionHistoryPageItem.TransactionStatus.Pending,
                _ => TransactionHistoryPageItem.TransactionStatus.Failed,
            });
        }
    }

    static Task<string> Sign(string endpoint, WalletHandover.Transfer transfer) => Signer.Sign(
        endpoint, Store.PrivateKey, transfer.ChainId, transfer.Recipient, Coins.Parse(transfer.Coins) ?? throw new ChainException("This is no amount."));
}
