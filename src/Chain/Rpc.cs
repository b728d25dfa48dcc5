using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Nethereum.Hex.HexConvertors.Extensions;

namespace Chain;

/// <summary>Speaks for a ledger in the language of wallets: JSON-RPC 2.0.</summary>
/// <param name="submit">Keeps a signed transaction and hands it to the ledger.</param>
public sealed class Rpc(Ledger ledger, Func<string, Task<string>> submit)
{
    /// <summary>Whether an answer takes a contract's work, and so more time than others.</summary>
    public static bool TakesWork(JsonNode? request) => (request as JsonObject)?["method"] is JsonValue method
        && method.TryGetValue(out string? name) && name is "eth_call" or "eth_estimateGas";

    /// <summary>Answers one request, whatever it is.</summary>
    public async Task<JsonObject> Answer(JsonNode? request)
    {
        try
        {
            if (request is not JsonObject { } asked || asked["method"]?.GetValue<string>() is not { } method)
                throw new RpcException(-32600, "invalid request");
            return Reply(request, "result", await Do(method, asked["params"] as JsonArray ?? []));
        }
        catch (RpcException error)
        {
            return Failure(request, error.Code, error.Message, error.Returned);
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or ArgumentException or OverflowException or NullReferenceException)
        {
            return Failure(request, RpcException.BadRequest, "invalid params");
        }
    }

    public static JsonObject Failure(JsonNode? request, int code, string message, string? returned = null) =>
        Reply(request, "error", new JsonObject { ["code"] = code, ["message"] = message, ["data"] = returned });

    static JsonObject Reply(JsonNode? request, string kind, JsonNode? content) =>
        new() { ["jsonrpc"] = "2.0", ["id"] = (request as JsonObject)?["id"]?.DeepClone(), [kind] = content };

    async Task<JsonNode?> Do(string method, JsonArray given) => method switch
    {
        "eth_chainId" => Hex(ledger.Id),
        "net_version" => $"{ledger.Id}",
        "eth_blockNumber" => Hex(ledger.Height),
        "eth_gasPrice" => Hex(Ledger.GasPrice),
        "eth_maxPriorityFeePerGas" => Hex(Ledger.GasPrice - Ledger.BaseFee),
        "eth_getBalance" => Hex(ledger.BalanceOf(Address(given))),
        "eth_getTransactionCount" => Hex(ledger.NonceOf(Address(given), given.ElementAtOrDefault(1)?.GetValue<string>() == "pending")),
        "eth_getCode" => ledger.CodeOf(Address(given)),
        "eth_getTransactionByHash" => ledger.Find(Text(given, 0)) is { } found ? Describe(found) : null,
        "eth_getTransactionReceipt" => ledger.Find(Text(given, 0)) is { Block: > 0 } mined ? Receipt(mined) : null,
        "eth_getBlockByNumber" => Block(given),
        "eth_feeHistory" => new JsonObject
        {
            ["oldestBlock"] = Hex(ledger.Height), ["baseFeePerGas"] = new JsonArray(Hex(Ledger.BaseFee), Hex(Ledger.BaseFee)),
            ["gasUsedRatio"] = new JsonArray(0.5), ["reward"] = new JsonArray(new JsonArray(Hex(Ledger.GasPrice - Ledger.BaseFee))),
        },
        "eth_call" => ((await Call(given)).ReturnData ?? []).ToHex(true),
        "eth_estimateGas" => Hex(await Estimate(given)),
        "eth_sendRawTransaction" => await submit(Text(given, 0)),
        _ => throw new RpcException(RpcException.UnknownMethod, $"the method {method} does not exist"),
    };

    Task<Nethereum.EVM.TransactionExecutionResult> Call(JsonArray given)
    {
        var call = given[0]!.AsObject();
        string? Field(string name) => call[name]?.GetValue<string>();
        return ledger.Call(Field("from"), Field("to"), (Field("data") ?? Field("input") ?? "0x").HexToByteArray(), Number(Field("value")));
    }

    /// <summary>A plain transfer has one price; contracts get a little more than they took.</summary>
    async Task<BigInteger> Estimate(JsonArray given)
    {
        var used = (await Call(given)).GasUsed;
        return used <= 21000 ? 21000 : used * 12 / 10;
    }

    static string Text(JsonArray given, int index) => given[index]!.GetValue<string>();
    static string Address(JsonArray given) => Text(given, 0);

    static string Hex(BigInteger number) => number.IsZero ? "0x0" : $"0x{number.ToString("x", CultureInfo.InvariantCulture).TrimStart('0')}";

    static BigInteger Number(string? text) =>
        text is null ? 0 : BigInteger.Parse($"0{text[2..]}", NumberStyles.HexNumber, CultureInfo.InvariantCulture);

    static JsonObject Describe(Transaction of) => new()
    {
        ["hash"] = of.Hash, ["type"] = of.Tip is null ? "0x0" : "0x2", ["from"] = of.From, ["to"] = of.To, ["value"] = Hex(of.Value),
        ["nonce"] = Hex(of.Nonce), ["gas"] = Hex(of.GasLimit), ["gasPrice"] = Hex(of.GasPrice), ["input"] = of.Data.ToHex(true),
        ["chainId"] = Hex(of.ChainId), ["blockNumber"] = of.Block > 0 ? Hex(of.Block) : null, ["blockHash"] = of.Block > 0 ? of.Hash : null,
        ["transactionIndex"] = of.Block > 0 ? "0x0" : null,
    };

    static JsonObject Receipt(Transaction of) => new()
    {
        ["transactionHash"] = of.Hash, ["blockNumber"] = Hex(of.Block), ["blockHash"] = of.Hash, ["transactionIndex"] = "0x0",
        ["from"] = of.From, ["to"] = of.To, ["contractAddress"] = of.Contract, ["gasUsed"] = Hex(of.GasUsed),
        ["cumulativeGasUsed"] = Hex(of.GasUsed), ["effectiveGasPrice"] = Hex(of.GasPrice), ["status"] = of.Succeeded ? "0x1" : "0x0",
        ["logs"] = new JsonArray([.. of.Events.Select((logged, i) => new JsonObject
        {
            ["address"] = logged.Address, ["topics"] = new JsonArray([.. logged.Topics.Select(static topic => (JsonNode)topic)]),
            ["data"] = logged.Data, ["logIndex"] = Hex(i), ["blockNumber"] = Hex(of.Block), ["blockHash"] = of.Hash,
            ["transactionHash"] = of.Hash, ["transactionIndex"] = "0x0", ["removed"] = false,
        })]),
    };

    JsonObject? Block(JsonArray given)
    {
        var wanted = Text(given, 0) is var text && text.StartsWith("0x", StringComparison.Ordinal) ? (int)Number(text) : ledger.Height;
        if (wanted < 0 || wanted > ledger.Height) return null;
        var held = wanted > 0 ? ledger.Mined[wanted - 1] : null;
        return new()
        {
            ["number"] = Hex(wanted), ["hash"] = held?.Hash, ["baseFeePerGas"] = Hex(Ledger.BaseFee), ["gasLimit"] = Hex(Ledger.GasLimit),
            ["timestamp"] = Hex(new DateTimeOffset(DateTime.SpecifyKind(held?.At ?? ledger.Clock, DateTimeKind.Utc)).ToUnixTimeSeconds()),
            ["transactions"] = held is null ? [] : new JsonArray(held.Hash),
        };
    }
}
