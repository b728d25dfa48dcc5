namespace VelnorHttpService;

public sealed class AddOrActiveWalletInput
{
    public string? walletAddress { get; set; }
}

public sealed class AddTransactionDto
{
    public string? transactionHash { get; set; }
}

/// <summary>A transfer of coins that the backend knows of.</summary>
public sealed class TransactionDto
{
    public string? id { get; set; }
    public long userId { get; set; }
    public string? transactionHash { get; set; }
    public string? fromAddress { get; set; }
    public string? toAddress { get; set; }
    public string? amount { get; set; }

    /// <summary>"Success", "Pending" or "Failed".</summary>
    public string? status { get; set; }
    public DateTime createdAt { get; set; }
}
