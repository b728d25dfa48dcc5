using System.Globalization;
using System.Net;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Backend.Hosting;
using Chain;
using Nethereum.Hex.HexConvertors.Extensions;

namespace Backend.Chains;

/// <summary>
/// The chains that wallets here live on. Each wakes when it is first asked, from what the database knows that it has taken.
/// </summary>
sealed class ChainDesk(GameTables tables, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<ChainDesk> log)
{
    const int LongestBatch = 50, Lines = 64;
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(10);
    static readonly JsonDocumentOptions strict = new() { AllowDuplicateProperties = false };

    sealed class Desk
    {
        public readonly SemaphoreSlim Turn = new(1);

        /// <summary>Whoever lets contracts work waits for himself and his neighbours, and keeps nobody else.</summary>
        public readonly SemaphoreSlim[] Workers = [.. Enumerable.Range(0, Lines).Select(static _ => new SemaphoreSlim(1))];

        public Ledger? Ledger;
        public long AskedAt;
    }

    readonly Dictionary<string, Desk> desks = tables.Chains.ToDictionary(static chain => chain.Name, static _ => new Desk(), StringComparer.Ordinal);

    public IEnumerable<string> Names => desks.Keys;

    public static void Map(WebApplication app, IEndpointRouteBuilder? owner)
    {
        app.MapPost("rpc/{network}", async (string network, HttpContext context, ChainDesk chains) =>
            await chains.Answer(network, context.Connection.RemoteIpAddress, context.Request.Body) is { } answer
                ? Results.Text(answer.ToJsonString(), "application/json")
                : Results.NotFound());
        app.MapGet("explorer/{network}/tx/{hash}", async (string network, string hash, ChainDesk chains) =>
            chains.desks.ContainsKey(network) ? Results.Content(await chains.Ask(network, ledger =>
                Task.FromResult(ExplorerPage.Of(network, ledger.Find(hash)))), "text/html", System.Text.Encoding.UTF8) : Results.NotFound()).ForBrowsers();
        app.MapGet("indexer/{network}/balances/{account}", (string network, string account, string? contract, int page, ChainDesk chains) =>
            chains.Index(network, ledger => Indexer.Balances(ledger, account, contract, page)));
        app.MapGet("indexer/{network}/history/{account}", (string network, string account, int page, ChainDesk chains) =>
            chains.Index(network, ledger => Indexer.History(ledger, account, page)));

        // For makers, who have to fill a wallet before they can try it.
        owner?.MapPost("faucet/{network}", async (string network, FaucetWish wish, ChainDesk chains) =>
        {
            if (!chains.desks.ContainsKey(network)) return Results.NotFound();
            if (!Addresses.IsOne(wish.Address) || !BigInteger.TryParse(wish.Wei, CultureInfo.InvariantCulture, out var wei) || wei < 0
                || wish.Figures?.Any(static figure => figure < 0) == true) return Results.BadRequest();
            await chains.Give(network, wish);
            return Results.Ok();
        });
    }

    /// <summary>Coins, in wei, and figures by their numbers.</summary>
    public sealed record FaucetWish(string Address, string Wei, int[]? Figures);

    async Task<IResult> Index(string network, Func<Ledger, object> look) => desks.ContainsKey(network)
        ? Results.Json(await Ask(network, ledger => Task.FromResult(look(ledger)))) : Results.NotFound();

    async Task<JsonNode?> Answer(string network, IPAddress? caller, Stream body)
    {
        if (!desks.ContainsKey(network)) return null;
        JsonNode? asked;
        try
        {
            asked = await JsonNode.ParseAsync(body, documentOptions: strict);
        }
        catch (JsonException)
        {
            return Rpc.Failure(null, -32700, "parse error");
        }
        if (asked is not JsonArray { Count: > 0 and <= LongestBatch } many) return await Answer(network, caller, asked);
        var answers = new JsonArray();
        foreach (var one in many) answers.Add(await Answer(network, caller, one)); // others have their turn in between
        return answers;
    }

    async Task<JsonNode> Answer(string network, IPAddress? caller, JsonNode? asked)
    {
        var worker = Rpc.TakesWork(asked) ? desks[network].Workers[(uint)(caller?.GetHashCode() ?? 0) % Lines] : null;
        if (worker is not null && !await worker.WaitAsync(longestWait)) return Rpc.Failure(asked, RpcException.TooMany, "too many calls at once");
        try
        {
            return await Ask(network, ledger => new Rpc(ledger, text => Submit(network, ledger, text)).Answer(asked));
        }
        finally
        {
            worker?.Release();
        }
    }

    /// <summary>Lets one at a time speak with a chain that has mined all that is due.</summary>
    public async Task<T> Ask<T>(string network, Func<Ledger, Task<T>> question)
    {
        var desk = desks[network];
        await desk.Turn.WaitAsync();
        try
        {
            // Clocks are set back; a chain goes on from where it was.
            var ledger = desk.Ledger ??= await Wake(network);
            var (now, atLeast) = (time.GetUtcNow().UtcDateTime, ledger.Clock + time.GetElapsedTime(desk.AskedAt));
            desk.AskedAt = time.GetTimestamp();
            await ledger.Advance(now > atLeast ? now : atLeast);
            return await question(ledger);
        }
        finally
        {
            desk.Turn.Release();
        }
    }

    async Task<Ledger> Wake(string network)
    {
        var row = tables.Chains.First(chain => chain.Name == network);
        var ledger = await Ledger.Begin(row.Id, Genesis.ContractsOf(new(row.Name, row.Id, row.Coin, row.Deed, row.Collectibles)));
        await using var scope = scopes.CreateAsyncScope();
        var entries = await scope.ServiceProvider.GetRequiredService<BackendDb>().ChainEntries.AsNoTracking()
            .Where(entry => entry.Chain == network).OrderBy(entry => entry.Id).ToListAsync();
        foreach (var entry in entries)
        {
            await ledger.Advance(entry.At);
            try
            {
                await Redo(ledger, entry.Text);
            }
            catch (RpcException error)
            {
                log.LogWarning("An entry of {Chain} is passed over: {Reason}", network, error.Message);
            }
        }
        await ledger.Finish(); // it may have been mined already, by a clock that is now set back
        desks[network].AskedAt = time.GetTimestamp();
        return ledger;
    }

    /// <summary>An entry that was written after the clock had been set back may rest on what was mined before.</summary>
    static async Task Redo(Ledger ledger, string text)
    {
        try
        {
            await Apply(ledger, text);
        }
        catch (RpcException)
        {
            await ledger.Finish();
            await Apply(ledger, text);
        }
    }

    // ---- Entries: a signed transaction, or "grant ADDRESS WEI", or "call CONTRACT BYTES" ----

    static async Task<string> Apply(Ledger ledger, string text)
    {
        if (text.StartsWith("0x", StringComparison.Ordinal)) return ledger.Submit(text);
        if (text.Split(' ') is not [var kind, var address, var value]) throw new InvalidDataException("A chain's entry can't be read.");
        if (kind == "grant") ledger.Grant(address, BigInteger.Parse(value, CultureInfo.InvariantCulture));
        else await ledger.Command(address, value.HexToByteArray());
        return "";
    }

    async Task<string> Submit(string network, Ledger ledger, string text)
    {
        var result = await Apply(ledger, text);
        try
        {
            await using var scope = scopes.CreateAsyncScope();
            var db = scope.ServiceProvider.GetRequiredService<BackendDb>();
            await changes.Make(db, () =>
            {
                db.ChainEntries.Add(new() { Chain = network, At = ledger.Clock, Text = text });
                return Task.CompletedTask;
            });
        }
        catch
        {
            desks[network].Ledger = null; // it knows more than the database: it has to begin anew
            throw;
        }
        return result;
    }

    public Task Give(string network, FaucetWish wish) => Ask(network, async ledger =>
    {
        if (!Addresses.IsOne(wish.Address)) throw new BadHttpRequestException("This is no address.");
        await Submit(network, ledger, $"grant {wish.Address} {BigInteger.Parse(wish.Wei, CultureInfo.InvariantCulture)}");
        foreach (var figure in wish.Figures ?? [])
        {
            var mint = Genesis.Call("mint", ("address", wish.Address), ("uint256", figure), ("uint256", 1));
            await Submit(network, ledger, $"call {Genesis.Collections[figure % 2]} {mint.ToHex(true)}");
        }
        return true;
    });
}

static class Addresses
{
    /// <summary>Forty digits after "0x".</summary>
    public static bool IsOne(string? text) => text is { Length: 42 } && IsHex(text);

    /// <summary>The hash of a transaction: sixty-four digits.</summary>
    public static bool IsHash(string? text) => text is { Length: 66 } && IsHex(text);

    static bool IsHex(string text) => text.StartsWith("0x", StringComparison.Ordinal) && text.AsSpan(2).IndexOfAnyExcept("0123456789abcdefABCDEF") < 0;
}
