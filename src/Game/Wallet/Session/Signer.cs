using System.Text.Json.Nodes;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Signer;
using Nethereum.Util;
using BigInteger = System.Numerics.BigInteger;

namespace Game.Wallet;

/// <summary>Signs transfers of coins, for whoever holds the key.</summary>
static class Signer
{
    /// <summary>The signed text, good for the next transfer of this key and for no other chain.</summary>
    public static async Task<string> Sign(string endpoint, string privateKey, int chainId, string recipient, BigInteger wei)
    {
        if (!Coins.IsAddress(recipient)) throw new ChainException("This is no address.");
        var chain = ChainClient.Current;
        var key = new EthECKey(privateKey);
        var from = await Task.Run(key.GetPublicAddress);
        var price = ChainClient.Number(await chain.Ask(endpoint, "eth_gasPrice"));
        var nonce = ChainClient.Number(await chain.Ask(endpoint, "eth_getTransactionCount", from, "pending"));
        var gas = ChainClient.Number(await chain.Ask(endpoint, "eth_estimateGas",
            new JsonObject { ["from"] = from, ["to"] = recipient, ["value"] = ChainClient.Hex(wei) }));
        return await Task.Run(() => new LegacyTransactionSigner()
            .SignTransaction(privateKey.HexToByteArray(), chainId, recipient, wei, nonce, price, gas).EnsureHexPrefix());
    }

    /// <summary>A transaction's name follows from what was signed.</summary>
    public static string HashOf(string signed) => Sha3Keccack.Current.CalculateHash(signed.HexToByteArray()).ToHex(true);

    /// <summary>What a plain transfer costs besides the coins.</summary>
    public static async Task<BigInteger> Fee(string endpoint) => ChainClient.Number(await ChainClient.Current.Ask(endpoint, "eth_gasPrice")) * 21000;
}
