using System.Globalization;
using Game.Wallet;
using BigInteger = System.Numerics.BigInteger;

/// <summary>Asks contracts for collectibles: where one is described, and how many a wallet has of it.</summary>
public static class AllErc1155
{
    /// <summary>The contract's own answer may leave a place for the number, in hexadecimal digits.</summary>
    public static async Task<string> GetNFTUri(string tokenId, string contract, string rpc) =>
        (await ChainClient.Current.ReadText(rpc, contract, "uri(uint256)", tokenId))
            .Replace("{id}", BigInteger.Parse(tokenId, CultureInfo.InvariantCulture).ToString("x64", CultureInfo.InvariantCulture)[^64..],
                StringComparison.Ordinal);

    public static async Task<int> GetNFTBallance(string account, string tokenId, string contract, string rpc) =>
        (int)BigInteger.Min(int.MaxValue, await ChainClient.Current.ReadNumber(rpc, contract, "balanceOf(address,uint256)", account, tokenId));
}
