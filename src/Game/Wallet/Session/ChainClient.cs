using System.Globalization;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Game.BackendClient.Web;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Util;
using BigInteger = System.Numerics.BigInteger;

namespace Game.Wallet;

/// <summary>A chain, or a wallet, has said no.</summary>
public sealed class ChainException(string message, int code = 0) : Exception(message)
{
    public const int UnknownChain = 4902;

    /// <summary>Nobody has said no: what was asked may have been done all the same.</summary>
    public const int NoAnswer = int.MinValue;

    public int Code => code;
}

/// <summary>Asks the chains what they know, and hands them what was signed. Answers from outside are limited in size and time.</summary>
public sealed class ChainClient : IDisposable
{
    const long LargestAnswer = 4 << 20;
    const int MostLooks = 30, MostTries = 3;
    const double SecondsBetweenLooks = 1;

    readonly HttpClient web;

    public static ChainClient Current => World.Current.Slot<ChainClient>();

    public ChainClient()
    {
        var trust = WebConnections.Current;
        web = new(new SocketsHttpHandler { SslOptions = { RemoteCertificateValidationCallback = trust.Trusts } })
        {
            Timeout = TimeSpan.FromSeconds(15), MaxResponseContentBufferSize = LargestAnswer,
        };
    }

    /// <exception cref="ChainException">It has refused, or can't be reached.</exception>
    public async Task<JsonNode?> Ask(string endpoint, string method, params JsonNode?[] given)
    {
        var request = new JsonObject { ["jsonrpc"] = "2.0", ["id"] = 1, ["method"] = method, ["params"] = new JsonArray(given) };
        try
        {
            using var response = await web.PostAsJsonAsync(endpoint, request);
            var answer = await response.Content.ReadFromJsonAsync<JsonObject>();
            if (answer?["error"] is JsonObject error) throw new ChainException($"{error["message"]}", (int?)error["code"] ?? 0);
            return answer?["result"]?.DeepClone();
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException or JsonException
            or NotSupportedException or InvalidOperationException or UriFormatException)
        {
            throw new ChainException("The chain can't be reached.", ChainException.NoAnswer);
        }
    }

    public static BigInteger Number(JsonNode? text) =>
        text?.GetValue<string>() is ['0', 'x', .. var digits] ? BigInteger.Parse($"0{digits}", NumberStyles.HexNumber, CultureInfo.InvariantCulture) : 0;

    public static string Hex(BigInteger number) => number.IsZero ? "0x0" : $"0x{number.ToString("X", CultureInfo.InvariantCulture).TrimStart('0')}";

    public async Task<BigInteger> Balance(string endpoint, string address) => Number(await Ask(endpoint, "eth_getBalance", address, "latest"));

    /// <summary>
    /// Hands in what was signed, and tells its hash. Only a no of the chain is a failure: its answer may get lost after the
    /// coins have gone. The same transfer can be handed in again; it is carried out once.
    /// </summary>
    public async Task<string> HandIn(string endpoint, string signed)
    {
        var hash = Signer.HashOf(signed);
        for (var tries = 1; ; tries++)
        {
            try
            {
                await Ask(endpoint, "eth_sendRawTransaction", signed);
                return hash;
            }
            catch (ChainException error) when (error.Code == ChainException.NoAnswer)
            {
                if (tries == MostTries) return hash; // nobody can say: it counts as on its way
            }
            catch (ChainException) when (tries > 1)
            {
                if (!await MayKnow(endpoint, hash)) throw;
                return hash; // it had arrived before
            }
            await World.Current.Scheduler.Delay(SecondsBetweenLooks, realTime: true);
        }
    }

    /// <summary>Whether a transaction may have arrived: false only when the chain says that it hasn't.</summary>
    async Task<bool> MayKnow(string endpoint, string hash)
    {
        try
        {
            return await Ask(endpoint, "eth_getTransactionByHash", hash) is not null;
        }
        catch (ChainException error) when (error.Code == ChainException.NoAnswer)
        {
            return true;
        }
    }

    /// <summary>Waits until a transaction is decided, though not for ever: then it is still pending.</summary>
    public async Task<TransactionHistoryPageItem.TransactionStatus> Outcome(string endpoint, string hash)
    {
        for (var tries = 0; tries < MostLooks; tries++)
        {
            await World.Current.Scheduler.Delay(SecondsBetweenLooks, realTime: true);
            try
            {
                if (await Ask(endpoint, "eth_getTransactionReceipt", hash) is JsonObject receipt)
                    return Number(receipt["status"]) == 1 ? TransactionHistoryPageItem.TransactionStatus.Success
                        : TransactionHistoryPageItem.TransactionStatus.Failed;
            }
            catch (ChainException)
            {
                // It has been handed in; whoever can't ask now knows no more than before.
            }
        }
        return TransactionHistoryPageItem.TransactionStatus.Pending;
    }

    // ---- Contracts ----

    /// <summary>Reads a function such as "balanceOf(address,uint256)"; each argument is a number or an address.</summary>
    public async Task<byte[]> Read(string endpoint, string contract, string function, params string[] arguments)
    {
        var selector = Sha3Keccack.Current.CalculateHash(function)[..8];
        var words = arguments.Select(static argument => (argument.StartsWith("0x", StringComparison.Ordinal)
            ? argument[2..] : BigInteger.Parse(argument, CultureInfo.InvariantCulture).ToString("x64", CultureInfo.InvariantCulture)).PadLeft(64, '0'));
        var answer = await Ask(endpoint, "eth_call", new JsonObject { ["to"] = contract, ["data"] = $"0x{selector}{string.Concat(words)}" }, "latest");
        return (answer?.GetValue<string>() ?? "0x").HexToByteArray();
    }

    public async Task<BigInteger> ReadNumber(string endpoint, string contract, string function, params string[] arguments) =>
        new(await Read(endpoint, contract, function, arguments), isUnsigned: true, isBigEndian: true);

    /// <summary>A text that a contract has given: where it begins, how long it is, and itself. Empty where there is none.</summary>
    public async Task<string> ReadText(string endpoint, string contract, string function, params string[] arguments)
    {
        var answer = await Read(endpoint, contract, function, arguments);
        if (answer.Length < 64) return "";
        var length = new BigInteger(answer.AsSpan(32, 32), isUnsigned: true, isBigEndian: true);
        return length > answer.Length - 64 ? "" : Encoding.UTF8.GetString(answer, 64, (int)length);
    }

    // ---- What contracts point to ----

    /// <summary>Fetches what an address from outside leads to. Only web addresses and "ipfs://" are followed.</summary>
    /// <exception cref="ChainException">There is nothing, or it is too large.</exception>
    public async Task<byte[]> Fetch(string address)
    {
        var place = address.StartsWith("ipfs://", StringComparison.Ordinal) ? $"{WalletSessionInfo.Gateway}/ipfs/{address["ipfs://".Length..]}" : address;
        if (!Uri.TryCreate(place, UriKind.Absolute, out var way) || (way.Scheme != Uri.UriSchemeHttps && way.Scheme != Uri.UriSchemeHttp)
            || (way.IsLoopback && !place.StartsWith(WalletSessionInfo.Gateway, StringComparison.Ordinal)))
            throw new ChainException("This address is not followed.");
        try
        {
            return await web.GetByteArrayAsync(way);
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
        {
            throw new ChainException("Nothing is found there.");
        }
    }

    /// <summary>None when there is no answer yet.</summary>
    public async Task<T?> Post<T>(string address, object content) where T : class
    {
        try
        {
            using var response = await web.PostAsJsonAsync(address, content);
            return response.StatusCode == System.Net.HttpStatusCode.OK ? await response.Content.ReadFromJsonAsync<T>() : null;
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException or JsonException
            or InvalidOperationException or UriFormatException)
        {
            return null;
        }
    }

    public void Dispose() => web.Dispose();
}
