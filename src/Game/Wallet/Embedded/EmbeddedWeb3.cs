using System.Text.Json.Nodes;

namespace Game.Wallet;

/// <summary>A client whose account is the embedded wallet's. It knows which chain it speaks to; the wallet signs, the chain answers the rest.</summary>
sealed class EmbeddedWeb3(EmbeddedWallet wallet)
{
    public int ChainId { get; set; } = 1;

    public static IReadOnlyList<ChainRow> Chains => GameTables.Current.Chains;

    public string Endpoint => WalletSessionInfo.EndpointOf(
        Chains.FirstOrDefault(chain => chain.Id == ChainId)?.Name ?? throw new ChainException($"Unsupported chain ID: {ChainId}"));

    public async Task<JsonNode?> Request(string method, params string[] given) => method switch
    {
        "eth_chainId" => ChainClient.Hex(ChainId),
        "eth_accounts" => await wallet.GetAddress(),
        "eth_sign" => await wallet.Sign(given[1]),
        "eth_signTypedData_v4" => await wallet.SignTyped(given[1]),
        "eth_sendTransaction" => throw new ChainException("This wallet sends nothing."),
        _ => await ChainClient.Current.Ask(Endpoint, method, [.. given.Select(static text => (JsonNode)text)]),
    };
}

static class TypedData
{
    /// <summary>Something to sign, for makers.</summary>
    public static string Sample(int chainId)
    {
        JsonObject Member(string name, string type) => new() { ["name"] = name, ["type"] = type };
        return new JsonObject
        {
            ["domain"] = new JsonObject
            {
                ["name"] = "Test Name", ["version"] = "1", ["chainId"] = chainId, ["verifyingContract"] = "0xCcCCccccCCCCcCCCCCCcCcCccCcCCCcCcccccccC",
            },
            ["types"] = new JsonObject
            {
                ["EIP712Domain"] = new JsonArray(Member("name", "string"), Member("version", "string"), Member("chainId", "uint256"),
                    Member("verifyingContract", "address")),
            },
            ["primaryType"] = "Domain", ["message"] = new JsonObject(),
        }.ToJsonString();
    }

    /// <summary>Data may name a main type without describing it when there is nothing in it but its domain.</summary>
    public static string Complete(string data)
    {
        if (JsonNode.Parse(data) is not JsonObject whole || whole["types"] is not JsonObject types || whole["primaryType"] is not { } main)
            throw new ChainException("This can't be signed.");
        if (!types.ContainsKey($"{main}")) types[$"{main}"] = new JsonArray();
        return whole.ToJsonString();
    }
}
