using System.Globalization;
using Nethereum.Util;
using BigInteger = System.Numerics.BigInteger;

namespace Game.Wallet;

/// <summary>A network as players read it.</summary>
public sealed record NetworkName(string Name, string Coin)
{
    static readonly Dictionary<WalletSessionInfo.Networks, NetworkName> names = new()
    {
        [WalletSessionInfo.Networks.ethereum] = new("Ethereum", "ETH"),
        [WalletSessionInfo.Networks.goerli] = new("Ethereum Goerli Testnet", "ETH"),
        [WalletSessionInfo.Networks.polygon] = new("Polygon", "MATIC"),
        [WalletSessionInfo.Networks.mumbai] = new("Polygon Mumbai Testnet", "MATIC"),
        [WalletSessionInfo.Networks.bsc] = new("Binance Smart Chain", "BNB"),
        [WalletSessionInfo.Networks.bsctest] = new("Binance Smart Chain Testnet", "BNB"),
    };

    public static NetworkName Of(WalletSessionInfo.Networks network) => names[network];
}

/// <summary>Amounts and addresses as people write them.</summary>
public static class Coins
{
    const int Digits = 18, MostDecimals = 6;
    static readonly BigInteger one = BigInteger.Pow(10, Digits);

    /// <summary>
    /// Whole coins, with a point or a comma before the decimals; null for anything else. Thousands are not set apart: nobody
    /// should send a thousand times too much.
    /// </summary>
    public static BigInteger? Parse(string text)
    {
        var parts = text.Trim().Replace(',', '.').Split('.');
        if (parts.Length > 2 || parts[0].Length is 0 or > 30 || !parts.All(static part => part.All(char.IsAsciiDigit))) return null;
        var decimals = parts.ElementAtOrDefault(1) ?? "";
        if (decimals.Length > Digits || (parts.Length == 2 && decimals.Length == 0)) return null;
        return BigInteger.Parse(parts[0] + decimals.PadRight(Digits, '0'), CultureInfo.InvariantCulture);
    }

    /// <summary>All its digits, with a point.</summary>
    public static string Write(BigInteger wei)
    {
        var whole = BigInteger.DivRem(wei, one, out var rest);
        return rest.IsZero ? $"{whole}" : $"{whole}.{rest.ToString($"D{Digits}", CultureInfo.InvariantCulture).TrimEnd('0')}";
    }

    /// <summary>As much as a label has room for: decimals are cut, never the coins themselves.</summary>
    public static string Short(BigInteger wei)
    {
        var text = Write(wei);
        var point = text.IndexOf('.');
        if (point < 0) return text;
        var room = Math.Clamp(MostDecimals - point, 0, MostDecimals);
        return text[..Math.Min(text.Length, point + 1 + room)].TrimEnd('0').TrimEnd('.');
    }

    /// <summary>Forty digits after "0x"; if some are capitals, those have to be the right ones.</summary>
    public static bool IsAddress(string text) =>
        text.Length == 42 && text.StartsWith("0x", StringComparison.Ordinal) && text.Skip(2).All(char.IsAsciiHexDigit)
        && (text == text.ToLowerInvariant() || AddressUtil.Current.IsChecksumAddress(text));

    /// <summary>Beginning and end: enough to know it again.</summary>
    public static string Cut(string address) => address.Length <= 20 ? address : $"{address[..10]}…{address[^6..]}";
}
