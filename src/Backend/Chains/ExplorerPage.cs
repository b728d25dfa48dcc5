using System.Globalization;
using System.Numerics;
using System.Text.Encodings.Web;
using Chain;

namespace Backend.Chains;

/// <summary>What a browser shows of a transfer.</summary>
static class ExplorerPage
{
    const string Head = """
        <!doctype html><meta charset=utf-8><meta name=viewport content="width=device-width"><title>Transaction</title>
        <style>
        body { font: 17px/1.6 system-ui; max-width: 46em; margin: 3em auto; padding: 0 1em; color: #22135a; background: #f6f0ff }
        td { padding: .3em 1.2em .3em 0; overflow-wrap: anywhere } td:first-child { color: #7f6fb8 }
        </style><h1>Transaction</h1>
        """;

    public static string Of(string network, Transaction? sent)
    {
        if (sent is null) return $"{Head}<p>This chain knows no such transaction.";
        (string, string)[] rows =
        [
            ("Network", network), ("Hash", sent.Hash), ("Status", sent.Block == 0 ? "Pending" : sent.Succeeded ? "Success" : "Failed"),
            ("From", sent.From), ("To", sent.To ?? sent.Contract ?? "a new contract"),
            ("Value", Coins(sent.Value)), ("Block", sent.Block > 0 ? $"{sent.Block}" : "–"),
            ("Date", sent.At.ToString("u", CultureInfo.InvariantCulture)),
        ];
        return Head + "<table>" + string.Concat(rows.Select(static row =>
            $"<tr><td>{row.Item1}<td>{HtmlEncoder.Default.Encode(row.Item2)}")) + "</table>";
    }

    /// <summary>Whole coins, with a point and all their digits.</summary>
    public static string Coins(BigInteger wei)
    {
        var whole = BigInteger.DivRem(wei, BigInteger.Pow(10, 18), out var rest);
        return rest.IsZero ? $"{whole}" : $"{whole}.{rest.ToString("D18", CultureInfo.InvariantCulture).TrimEnd('0')}";
    }
}
