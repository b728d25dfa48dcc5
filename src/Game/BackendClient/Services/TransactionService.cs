using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>The player's wallet and the coins sent with it.</summary>
public sealed class TransactionService : PersistentAutoSingleton<TransactionService>
{
    public void GetTransactions(Action<List<TransactionDto>>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.TRANSACTION_URL + "transaction/all", Nothing, result, err);

    public void AddTransaction(AddTransactionDto input, Action<StatusMessage>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.TRANSACTION_URL + "transaction/create", input, result, err);

    public void AddOrActiveWallet(
        AddOrActiveWalletInput input, Action<StatusMessage>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.TRANSACTION_URL + "wallet/addOrActive", input, result, err);

    public void SignOutWallet(
        AddOrActiveWalletInput input, Action<StatusMessage>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.TRANSACTION_URL + "wallet/signOutWallet", input, result, err);

    public void GetActiveWallet(Action<string>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.TRANSACTION_URL + "wallet/activeWallet", Nothing, result, err);
}
