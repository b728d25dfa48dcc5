using System.Numerics;
using System.Reflection;
using System.Text.Json;
using Nethereum.ABI.FunctionEncoding;
using Nethereum.ABI.Model;
using Nethereum.Hex.HexConvertors.Extensions;

namespace Chain;

/// <summary>
/// What every chain begins with: the game's collectibles at the same addresses everywhere, and one contract of each
/// standard for those who try a wallet.
/// </summary>
public static class Genesis
{
    public sealed record Placed(string Address, byte[] Code, IReadOnlyList<byte[]> Calls);

    /// <summary>A chain of the file: its id, and where the contracts to try things with are.</summary>
    public sealed record Line(string Name, long Id, string Coin, string Deed, string Collectibles);

    /// <summary>Where readers find the figures of the game.</summary>
    public static readonly string[] Collections = ["0xc0113c7ab1e5000000000000000000000000b001", "0xc0113c7ab1e5000000000000000000000000b002"];

    const string Figures = "ipfs://collectibles/{id}.json", Deeds = "ipfs://deeds/";

    static readonly Dictionary<string, string> code = JsonSerializer.Deserialize<Dictionary<string, string>>(
        Assembly.GetExecutingAssembly().GetManifestResourceStream("contracts.json")!)!;

    static readonly FunctionCallEncoder encoder = new();

    public static IEnumerable<Placed> ContractsOf(Line chain)
    {
        foreach (var address in Collections) yield return new(address, Make("Collectibles", ("string", Figures)), []);
        yield return new(chain.Coin, Make("Coin", ("string", "Crown Coin"), ("string", "CRWN"), ("uint256", BigInteger.Pow(10, 24))), []);
        yield return new(chain.Deed, Make("Deed", ("string", "Brightfall Towers"), ("string", "TOWER"), ("string", Deeds)),
            [Call("mint", ("address", Ledger.Issuer), ("uint256", 1))]);
        if (!Collections.Contains(chain.Collectibles))
            yield return new(chain.Collectibles, Make("Collectibles", ("string", Figures)),
                [Call("mint", ("address", Ledger.Issuer), ("uint256", 1), ("uint256", 1))]);
    }

    static byte[] Make(string contract, params (string Type, object Value)[] arguments) =>
        [.. code[contract].HexToByteArray(), .. Encode(arguments)];

    /// <summary>The bytes that call a function of a contract.</summary>
    public static byte[] Call(string function, params (string Type, object Value)[] arguments)
    {
        var signature = $"{function}({string.Join(',', arguments.Select(static argument => argument.Type))})";
        return [.. Nethereum.Util.Sha3Keccack.Current.CalculateHash(System.Text.Encoding.ASCII.GetBytes(signature))[..4], .. Encode(arguments)];
    }

    static byte[] Encode((string Type, object Value)[] arguments) => encoder.EncodeParameters(
        [.. arguments.Select((argument, i) => new Parameter(argument.Type, i + 1))], [.. arguments.Select(static argument => argument.Value)]);
}
