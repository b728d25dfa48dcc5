using System.Numerics;
using Nethereum.EVM;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Util;

namespace Chain;

/// <summary>
/// One chain: accounts, contracts and what has been sent. All follows from what it was asked to do and when, so whoever keeps
/// that can bring the same chain back. What is sent waits for two seconds, as on a real chain one can watch it wait.
/// </summary>
public sealed partial class Ledger
{
    public const int GasLimit = 30_000_000;

    /// <summary>Who only asks pays nothing, so a contract answers soon or not at all.</summary>
    public const int CallGasLimit = 1_000_000;
    public static readonly BigInteger BaseFee = 1_000_000_000, GasPrice = 2 * BaseFee;
    public static readonly TimeSpan BlockTime = TimeSpan.FromSeconds(2);

    /// <summary>Who has made the contracts, and hands out coins and figures to makers who ask.</summary>
    public const string Issuer = "0x1550e4000000000000000000000000000000b12f";

    readonly Queue<Transaction> pending = new();
    readonly Dictionary<string, Transaction> known = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Transaction> mined = [];

    public BigInteger Id { get; }

    /// <summary>The chain's own time. It never goes back.</summary>
    public DateTime Clock { get; private set; }

    /// <summary>The number of the last block; each holds one transaction.</summary>
    public int Height => mined.Count;

    /// <summary>All that has been mined, the oldest first.</summary>
    public IReadOnlyList<Transaction> Mined => mined;

    Ledger(BigInteger id) => Id = id;

    /// <summary>The chain as it began, with its contracts.</summary>
    public static async Task<Ledger> Begin(BigInteger id, IEnumerable<Genesis.Placed> contracts)
    {
        var ledger = new Ledger(id);
        foreach (var contract in contracts) await ledger.Place(contract);
        return ledger;
    }

    async Task Place(Genesis.Placed contract)
    {
        var made = await Execute(new()
        {
            Sender = Issuer, Data = contract.Code, GasLimit = GasLimit, GasPrice = 0, IsContractCreation = true,
            Nonce = StateOf(Issuer).Nonce, Mode = ExecutionMode.Transaction
        }, default, commit: true);
        if (!made.Success) throw new InvalidDataException($"The contract at {contract.Address} could not be made: {made.Error}");
        accounts.Remove(made.ContractAddress, out var state);
        accounts[contract.Address] = state!;
        foreach (var call in contract.Calls) await Command(contract.Address, call);
    }

    // ---- What others want ----

    /// <summary>Takes a signed transaction; its hash tells it from all others.</summary>
    /// <exception cref="RpcException">It can't be had: a wrong signature, too little money.</exception>
    public string Submit(string text)
    {
        var transaction = Transaction.Read(text, Clock);
        if (known.ContainsKey(transaction.Hash)) throw new RpcException(RpcException.Refused, "already known");
        Check(transaction);
        known[transaction.Hash] = transaction;
        pending.Enqueue(transaction);
        return transaction.Hash;
    }

    void Check(Transaction wanted)
    {
        if (wanted.ChainId != Id) throw new RpcException(RpcException.Refused, "invalid chain id for signer");
        var waiting = pending.Where(other => Same(other.From, wanted.From)).ToList();
        var next = StateOf(wanted.From).Nonce + waiting.Count;
        if (wanted.Nonce != next) throw new RpcException(RpcException.Refused, wanted.Nonce < next ? "nonce too low" : "nonce too high");
        if (wanted.GasPrice < BaseFee) throw new RpcException(RpcException.Refused, "max fee per gas less than block base fee");
        if (wanted.GasLimit > GasLimit) throw new RpcException(RpcException.Refused, "exceeds block gas limit");
        var (have, want) = (StateOf(wanted.From).Balance - Sum(waiting), wanted.HighestCost);
        if (have < want) throw new RpcException(RpcException.Refused, $"insufficient funds for gas * price + value: have {have} want {want}");
    }

    static BigInteger Sum(List<Transaction> waiting) =>
        waiting.Aggregate(BigInteger.Zero, static (sum, transaction) => sum + transaction.HighestCost);

    static bool Same(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);

    /// <summary>Coins out of nothing.</summary>
    public void Grant(string address, BigInteger wei) => StateOf(address).Balance += wei;

    /// <summary>The issuer calls a contract of his.</summary>
    public async Task Command(string contract, byte[] call)
    {
        var done = await Execute(new()
        {
            Sender = Issuer, To = contract, Data = call, GasLimit = GasLimit, GasPrice = 0,
            Nonce = StateOf(Issuer).Nonce, Mode = ExecutionMode.Transaction
        }, Clock, commit: true);
        if (!done.Success) throw new RpcException(RpcException.Refused, done.RevertReason ?? done.Error);
        var hash = Sha3Keccack.Current.CalculateHash([.. call, .. BitConverter.GetBytes(mined.Count)]).ToHex(true);
        var noted = new Transaction { Hash = hash, From = Issuer, To = contract, ChainId = Id, At = Clock, Data = call };
        mined.Add(known[hash] = noted);
        noted.Mine(mined.Count, done);
    }

    // ---- Time ----

    /// <summary>Mines all that has waited long enough by then.</summary>
    public async Task Advance(DateTime now)
    {
        if (now > Clock) Clock = now;
        while (pending.TryPeek(out var next) && next.At + BlockTime <= Clock)
        {
            pending.Dequeue();
            var result = await Execute(next.ToExecution(), next.At, commit: true);
            mined.Add(next);
            next.Mine(mined.Count, result);
        }
    }

    /// <summary>Goes on until nothing waits.</summary>
    public Task Finish() => pending.Count > 0 ? Advance(Clock + BlockTime) : Task.CompletedTask;

    public Transaction? Find(string hash) => known.GetValueOrDefault(hash);

    public BigInteger BalanceOf(string address) => accounts.TryGetValue(address, out var state) ? state.Balance : 0;

    public BigInteger NonceOf(string address, bool withPending) =>
        (accounts.TryGetValue(address, out var state) ? state.Nonce : 0) + (withPending ? pending.Count(other => Same(other.From, address)) : 0);

    public string CodeOf(string address) => accounts.TryGetValue(address, out var state) ? state.Code.ToHex(true) : "0x";

    /// <summary>Runs a contract and forgets what it has changed.</summary>
    public async Task<TransactionExecutionResult> Call(string? from, string? to, byte[] data, BigInteger value)
    {
        from ??= "0x0000000000000000000000000000000000000000";
        var result = await Execute(new()
        {
            Mode = ExecutionMode.Call, Sender = from, To = to, Data = data, Value = value, GasLimit = CallGasLimit, GasPrice = GasPrice,
            Nonce = NonceOf(from, false), IsContractCreation = to is null,
        }, Clock, commit: false);
        return result.Success
            ? result
            : throw new RpcException(3, $"execution reverted: {result.RevertReason ?? result.Error}", result.ReturnData?.ToHex(true));
    }
}
