using System.Numerics;
using Nethereum.EVM;
using Nethereum.EVM.BlockchainState;
using Nethereum.Hex.HexConvertors.Extensions;

namespace Chain;

/// <summary>Who has what, as the virtual machine reads and writes it.</summary>
public sealed partial class Ledger : INodeDataService
{
    sealed class State
    {
        public BigInteger Balance, Nonce;
        public byte[] Code = [];
        public readonly Dictionary<BigInteger, byte[]> Storage = [];
    }

    static readonly byte[] empty = new byte[32];
    const string Nobody = "0x0000000000000000000000000000000000000000";

    readonly Dictionary<string, State> accounts = new(StringComparer.OrdinalIgnoreCase);

    State StateOf(string address) => accounts.TryGetValue(address, out var state) ? state : accounts[address] = new();

    async Task<TransactionExecutionResult> Execute(TransactionExecutionContext context, DateTime at, bool commit)
    {
        context.BlockNumber = mined.Count + 1;
        context.Timestamp = new DateTimeOffset(DateTime.SpecifyKind(at, DateTimeKind.Utc)).ToUnixTimeSeconds();
        context.BaseFee = context.GasPrice == 0 && !context.IsEip1559 ? 0 : BaseFee;
        (context.Coinbase, context.BlockGasLimit, context.ChainId) = (Nobody, GasLimit, Id);
        context.ExecutionState = new ExecutionStateService(this);
        foreach (var address in (string?[])[context.Sender, context.To, context.Coinbase])
            if (address is not null) await context.ExecutionState.LoadBalanceNonceAndCodeFromStorageAsync(address);
        var result = await new TransactionExecutor(HardforkConfig.Default).ExecuteAsync(context);
        if (commit && !result.IsValidationError) Keep(context.ExecutionState);
        return result;
    }

    void Keep(ExecutionStateService changed)
    {
        foreach (var (address, now) in changed.AccountsState)
        {
            var state = StateOf(address);
            state.Balance = now.Balance.GetTotalBalance();
            state.Nonce = now.Nonce ?? state.Nonce;
            state.Code = now.Code ?? state.Code;
            foreach (var (place, value) in now.Storage) state.Storage[place] = value;
        }
    }

    // ---- What the machine asks ----

    State? Seen(string address) => accounts.GetValueOrDefault(address);

    Task<BigInteger> INodeDataService.GetBalanceAsync(byte[] address) => Task.FromResult(BalanceOf(address.ToHex(true)));
    Task<BigInteger> INodeDataService.GetBalanceAsync(string address) => Task.FromResult(BalanceOf(address));
    Task<byte[]> INodeDataService.GetCodeAsync(byte[] address) => Task.FromResult(Seen(address.ToHex(true))?.Code ?? []);
    Task<byte[]> INodeDataService.GetCodeAsync(string address) => Task.FromResult(Seen(address)?.Code ?? []);
    Task<byte[]> INodeDataService.GetBlockHashAsync(BigInteger number) => Task.FromResult(empty);
    Task<byte[]> INodeDataService.GetStorageAtAsync(byte[] address, BigInteger place) => Task.FromResult(Stored(address.ToHex(true), place));
    Task<byte[]> INodeDataService.GetStorageAtAsync(string address, BigInteger place) => Task.FromResult(Stored(address, place));
    Task<BigInteger> INodeDataService.GetTransactionCount(byte[] address) => Task.FromResult(NonceOf(address.ToHex(true), false));
    Task<BigInteger> INodeDataService.GetTransactionCount(string address) => Task.FromResult(NonceOf(address, false));

    byte[] Stored(string address, BigInteger place) => Seen(address)?.Storage.GetValueOrDefault(place) ?? empty;
}
