using System.Numerics;
using Nethereum.EVM;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Model;
using Nethereum.Signer;

namespace Chain;

/// <summary>What somebody has signed, and what became of it.</summary>
public sealed class Transaction
{
    public sealed record Event(string Address, IReadOnlyList<string> Topics, string Data);

    public required string Hash { get; init; }

    /// <summary>Recovered from the signature: nobody has to be believed.</summary>
    public required string From { get; init; }

    /// <summary>None makes a contract.</summary>
    public string? To { get; init; }
    public required BigInteger ChainId { get; init; }
    public required DateTime At { get; init; }
    public BigInteger Value { get; init; }
    public BigInteger Nonce { get; init; }
    public BigInteger GasLimit { get; init; }

    /// <summary>What is paid for a unit of gas at most.</summary>
    public BigInteger GasPrice { get; init; }
    public BigInteger? Tip { get; init; }
    public byte[] Data { get; init; } = [];

    public BigInteger HighestCost => Value + GasLimit * GasPrice;

    /// <summary>0 while it waits.</summary>
    public int Block { get; private set; }
    public bool Succeeded { get; private set; }
    public BigInteger GasUsed { get; private set; }
    public string? Contract { get; private set; }
    public IReadOnlyList<Event> Events { get; private set; } = [];

    /// <exception cref="RpcException">It is none, or of a kind that this chain doesn't know.</exception>
    public static Transaction Read(string text, DateTime at)
    {
        ISignedTransaction signed;
        string from;
        try
        {
            signed = TransactionFactory.CreateTransaction(text.HexToByteArray());
            from = TransactionVerificationAndRecovery.GetSenderAddress(signed);
        }
        catch (Exception error)
        {
            throw new RpcException(RpcException.Refused, $"this is no signed transaction: {error.Message}");
        }
        var hash = signed.Hash.ToHex(true);
        return signed switch
        {
            LegacyTransactionChainId legacy => new()
            {
                Hash = hash, From = from, At = at, ChainId = legacy.GetChainIdAsBigInteger(), To = Address(legacy.ReceiveAddress?.ToHex(true)),
                Value = Number(legacy.Value), Nonce = Number(legacy.Nonce), GasLimit = Number(legacy.GasLimit),
                GasPrice = Number(legacy.GasPrice), Data = legacy.Data ?? [],
            },
            Transaction1559 priced => new()
            {
                Hash = hash, From = from, At = at, ChainId = priced.ChainId, To = Address(priced.ReceiverAddress), Value = priced.Amount ?? 0,
                Nonce = priced.Nonce ?? 0, GasLimit = priced.GasLimit ?? 0, GasPrice = priced.MaxFeePerGas ?? 0,
                Tip = priced.MaxPriorityFeePerGas ?? 0, Data = (priced.Data ?? "").HexToByteArray(),
            },
            _ => throw new RpcException(RpcException.Refused, "transaction type not supported"),
        };
    }

    static string? Address(string? text) => text is null or "" or "0x" ? null : text;
    static BigInteger Number(byte[]? bytes) => bytes is null ? 0 : new BigInteger(bytes, isUnsigned: true, isBigEndian: true);

    internal TransactionExecutionContext ToExecution() => new()
    {
        Mode = ExecutionMode.Transaction, Sender = From, To = To, IsContractCreation = To is null, Data = Data, Value = Value, Nonce = Nonce,
        GasLimit = GasLimit, IsEip1559 = Tip is not null, GasPrice = Tip is null ? GasPrice : 0, MaxFeePerGas = Tip is null ? 0 : GasPrice,
        MaxPriorityFeePerGas = Tip ?? 0,
    };

    internal void Mine(int block, TransactionExecutionResult result)
    {
        (Block, Succeeded, GasUsed, Contract) = (block, result.Success, result.GasUsed, result.ContractAddress);
        Events = [.. (result.Success ? result.Logs ?? [] : []).Select(log =>
            new Event(log.Address, [.. log.Topics.Select(topic => topic.ToString()!.EnsureHexPrefix())], (log.Data ?? "").EnsureHexPrefix()))];
    }
}

/// <summary>An answer of the chain that says no.</summary>
public sealed class RpcException(int code, string message, string? data = null) : Exception(message)
{
    public const int Refused = -32000, TooMany = -32005, UnknownMethod = -32601, BadRequest = -32602;

    public int Code => code;

    /// <summary>What a contract gave back before it failed.</summary>
    public string? Returned => data;
}
