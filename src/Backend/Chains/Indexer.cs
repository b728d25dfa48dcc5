using System.Globalization;
using System.Numerics;
using Chain;

namespace Backend.Chains;

/// <summary>Tells who holds which tokens, from what contracts have logged.</summary>
static class Indexer
{
    const int PageSize = 50;

    /// <summary>Contracts log what happens under the hash of its name.</summary>
    static readonly string transfer = Topic("Transfer(address,address,uint256)"),
        transferSingle = Topic("TransferSingle(address,address,address,uint256,uint256)");

    static string Topic(string name) => $"0x{Nethereum.Util.Sha3Keccack.Current.CalculateHash(name)}";

    public enum ContractType { Unknown, Coin, Deed, Collectible }

    public sealed record Page<T>(IReadOnlyList<T> Items, bool More);
    public sealed record Balance(string ContractAddress, ContractType ContractType, string AccountAddress, string TokenId, string Amount);
    public sealed record Moved(string ContractAddress, ContractType ContractType, string From, string To, string[] TokenIds, string Amount);
    public sealed record Sent(string Hash, int Block, DateTime At, IReadOnlyList<Moved> Transfers);

    public static Page<Balance> Balances(Ledger ledger, string account, string? contract, int page)
    {
        var held = new Dictionary<(string Contract, ContractType Type, string Id), BigInteger>();
        foreach (var sent in ledger.Mined)
            foreach (var moved in TransfersOf(sent))
            {
                if (contract is not null && !Same(moved.ContractAddress, contract)) continue;
                var key = (moved.ContractAddress, moved.ContractType, moved.TokenIds.FirstOrDefault() ?? "0");
                var amount = BigInteger.Parse(moved.Amount, CultureInfo.InvariantCulture);
                if (Same(moved.To, account)) held[key] = held.GetValueOrDefault(key) + amount;
                if (Same(moved.From, account)) held[key] = held.GetValueOrDefault(key) - amount;
            }
        return Cut(held.Where(static item => item.Value > 0)
            .Select(item => new Balance(item.Key.Contract, item.Key.Type, account, item.Key.Id, $"{item.Value}")), page);
    }

    public static Page<Sent> History(Ledger ledger, string account, int page) => Cut(
        from sent in ledger.Mined.Reverse()
        let transfers = TransfersOf(sent).Where(moved => Same(moved.From, account) || Same(moved.To, account)).ToList()
        where transfers.Count > 0 || Same(sent.From, account) || (sent.To is { } to && Same(to, account))
        select new Sent(sent.Hash, sent.Block, sent.At, transfers), page);

    static Page<T> Cut<T>(IEnumerable<T> all, int page)
    {
        var found = all.Skip(Math.Max(0, page) * PageSize).Take(PageSize + 1).ToList();
        return new(found[..Math.Min(PageSize, found.Count)], found.Count > PageSize);
    }

    static IEnumerable<Moved> TransfersOf(Transaction sent)
    {
        foreach (var logged in sent.Events)
            switch (logged.Topics)
            {
                case [var name, var from, var to] when name == transfer && Words(logged) >= 1: // a coin's amount is not among the topics
                    yield return new(logged.Address, ContractType.Coin, Address(from), Address(to), [], Number(logged.Data, 0));
                    break;
                case [var name, var from, var to, var id] when name == transfer:
                    yield return new(logged.Address, ContractType.Deed, Address(from), Address(to), [Number(id, 0)], "1");
                    break;
                case [var name, _, var from, var to] when name == transferSingle && Words(logged) >= 2:
                    yield return new(logged.Address, ContractType.Collectible, Address(from), Address(to), [Number(logged.Data, 0)], Number(logged.Data, 1));
                    break;
            }
    }

    static bool Same(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);
    static string Address(string topic) => $"0x{topic[^40..]}";

    /// <summary>Any contract may log anything under these names.</summary>
    static int Words(Transaction.Event logged) => (logged.Data.Length - 2) / 64;

    static string Number(string data, int word) =>
        $"{BigInteger.Parse($"0{data.AsSpan(2 + 64 * word, 64)}", NumberStyles.HexNumber, CultureInfo.InvariantCulture)}";
}
