using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Signer;
using Nethereum.Signer.EIP712;
using BigInteger = System.Numerics.BigInteger;

namespace Game.Wallet;

/// <summary>
/// A wallet as a program of its own: it holds a key, and speaks with a game over a link. It tells in plain words what the
/// game asks, and does it only after a yes.
/// </summary>
public sealed class WalletApp : Scenelet
{
    /// <summary>It stands beside the game's window, and is not to be taken for it.</summary>
    public const string Title = "Brightfall Wallet";

    /// <summary>How the game passes the whole link on: other users of the machine can read what a program was started with, but not this.</summary>
    public const string LinkVariable = "BRIGHTFALL_WALLET_LINK";

    /// <summary>How the game passes on which language its player reads.</summary>
    public const string LanguageVariable = "BRIGHTFALL_WALLET_LANGUAGE";

    const string Known = "Wallet_program", Key = "WalletApp_key", SessionKey = "WalletApp_session";
    const int UserRefused = 4001, UnknownMethod = -32601;

    sealed record Saved(string Link, string Id, string Peer);

    readonly WalletAppScreen screen = new();
    WalletLine? line;
    TaskCompletionSource<bool>? asked;
    int chainId = 1;

    /// <summary>What waits for an answer.</summary>
    public string? Question { get; private set; }

    /// <summary>The profile of the wallet that belongs to a player's: two games on a machine are two players, each with a key of his own.</summary>
    public static string ProfileOf(string player) =>
        Preferences.Current.GetString(Known) is { Length: > 0 } older ? older : $"{player}-wallet"; // once the first free one was his

    public static void Define(World world) => world.Scenes.Define(new(WalletScenes.Program, Build) { Needs = WalletLook.Needs });

    static IEnumerable<SceneObject> Build()
    {
        var app = new WalletApp();
        yield return app.screen.Build(app);
    }

    static string Secret() => ProtectedStorage.Current[Key] ??= RandomNumberGenerator.GetBytes(32).ToHex();

    protected override async void OnStart()
    {
        screen.Say("WalletApp.Connecting");
        var secret = Secret();
        screen.Address.Value = await Task.Run(() => new EthECKey(secret).GetPublicAddress());
        Links.Current.Arrived += Follow;
        Follow(Environment.GetEnvironmentVariable(LinkVariable) ?? CommandLine.Current.Wallet ?? "");
    }

    /// <summary>The game hands its link over whenever it wants something: the whole one for a new session, its name for the last one.</summary>
    async void Follow(string given)
    {
        try
        {
            await LocalBackend.Current.Find();
            await Open(given);
        }
        catch (Exception error) when (error is IOException or System.Net.WebSockets.WebSocketException or JsonException)
        {
            World.Logger.Error(error.Message);
            screen.Say("WalletApp.Gone");
        }
    }

    async Task Open(string given)
    {
        if (line is { IsOpen: true } && line.Link.Name == given) return;
        var saved = ProtectedStorage.Current[SessionKey] is { } text ? JsonSerializer.Deserialize<Saved>(text) : null;
        var isNew = WalletLink.Read(given) is not null;
        if ((WalletLink.Read(given) ?? WalletLink.Read(saved?.Link ?? "")?.Now) is not { } link || (!isNew && link.Name != given))
        {
            if (line is null) screen.Say("WalletApp.Gone");
            return;
        }
        HangUp();
        if (isNew) ProtectedStorage.Current[SessionKey] = null;
        line = new(link, isNew ? null : saved!.Id) { Answer = Answer, Closed = () => screen.Say("WalletApp.Gone"), Peer = isNew ? "" : saved!.Peer };
        await (isNew ? line.Open(link.Topic) : line.Open());
        if (!isNew && asked is null) screen.Say("WalletApp.Waiting");
    }

    /// <summary>Nobody waits for what was asked before.</summary>
    void HangUp()
    {
        if (line is null) return;
        line.Closed = null;
        line.Dispose();
        line = null;
        Decide(false);
    }

    // ---- What the game asks ----

    async Task<JsonNode?> Answer(string method, JsonArray given) => method switch
    {
        "wc_sessionRequest" => await Agree(given[0] as JsonObject ?? throw Unclear()),
        "wc_sessionUpdate" => End(given[0] as JsonObject),
        "personal_sign" => await SignMessage($"{given[0]}"),
        "eth_signTypedData" => await SignData($"{given[1]}"),
        "eth_signTransaction" => await Sign(given[0] as JsonObject ?? throw Unclear()),
        "eth_sendTransaction" => await Send(given[0] as JsonObject ?? throw Unclear()),
        "wallet_switchEthereumChain" => await Switch($"{given[0]?["chainId"]}"),
        "wallet_addEthereumChain" => await Switch($"{given[0]?["chainId"]}"), // it knows all that there are here
        _ => throw new ChainException($"This wallet knows no {method}.", UnknownMethod),
    };

    static ChainException Unclear() => new("The request can't be read.");

    async Task<JsonNode?> Agree(JsonObject request)
    {
        var (game, peer) = ($"{request["peerMeta"]?["name"]}", $"{request["peerId"]}");
        line!.Peer = peer;
        var agrees = await Ask(new("WalletApp.Connect") { ["APP"] = Short(game) }, new LocalizedText("WalletApp.ConnectWhy").Value);
        if (agrees) ProtectedStorage.Current[SessionKey] = JsonSerializer.Serialize(new Saved(line.Link.ToString(), line.Id, peer));
        return new JsonObject
        {
            ["approved"] = agrees, ["chainId"] = chainId, ["networkId"] = chainId,
            ["accounts"] = agrees ? new JsonArray(screen.Address.Value) : [], ["peerId"] = line.Id,
            ["peerMeta"] = new JsonObject { ["name"] = Title, ["description"] = "", ["url"] = "", ["icons"] = new JsonArray() },
        };
    }

    JsonNode? End(JsonObject? update)
    {
        if ((bool?)update?["approved"] != false) return null;
        ProtectedStorage.Current[SessionKey] = null;
        line!.Dispose();
        return null;
    }

    async Task<JsonNode?> SignMessage(string hex)
    {
        var text = Encoding.UTF8.GetString(hex.HexToByteArray());
        await Agreement(new("WalletApp.Sign"), text);
        var secret = Secret();
        return await Task.Run(() => new EthereumMessageSigner().EncodeUTF8AndSign(text, new EthECKey(secret)));
    }

    async Task<JsonNode?> SignData(string data)
    {
        await Agreement(new("WalletApp.Sign"), data);
        var secret = Secret();
        return await Task.Run(() => new Eip712TypedDataSigner().SignTypedDataV4(TypedData.Complete(data), new EthECKey(secret)));
    }

    async Task<JsonNode?> Send(JsonObject request)
    {
        var signed = await Sign(request);
        return await ChainClient.Current.HandIn(EndpointOf(request), signed);
    }

    /// <summary>Only plain coins: this wallet can't tell what a contract would do.</summary>
    async Task<string> Sign(JsonObject request)
    {
        if ($"{request["data"]}" is not ("" or "0x")) throw new ChainException("This wallet sends coins only.");
        var (to, wei) = ($"{request["to"]}", Amount($"{request["value"]}"));
        if (!Coins.IsAddress(to)) throw new ChainException("This is no address.");
        var network = NetworkName.Of(NetworkOf(request));
        await Agreement(new("WalletApp.Send") { ["COINS"] = $"{Coins.Write(wei)} {network.Coin}" },
            new LocalizedText("WalletApp.SendTo") { ["ADDRESS"] = to, ["NETWORK"] = network.Name }.Value);
        return await Signer.Sign(EndpointOf(request), Secret(), ChainOf(request), to, wei);
    }

    /// <summary>Most write it in hexadecimal, some in decimal digits.</summary>
    static BigInteger Amount(string wei) => wei.StartsWith("0x", StringComparison.Ordinal) || wei.Length == 0 ? ChainClient.Number(wei)
        : BigInteger.TryParse(wei, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : throw new ChainException("This is no amount.");

    async Task<JsonNode?> Switch(string hex)
    {
        var wanted = (int)ChainClient.Number(hex);
        if (!WalletSessionInfo.Instance.ChainIds.ContainsValue(wanted)) throw new ChainException("This chain is not known.", ChainException.UnknownChain);
        await Agreement(new("WalletApp.Switch"), NetworkName.Of(WalletSessionInfo.Instance.NetworkOf(wanted)).Name);
        chainId = wanted;
        return null;
    }

    /// <summary>The chain that the request names, or else the wallet's own.</summary>
    int ChainOf(JsonObject request) => (int?)request["chainId"] ?? chainId;

    WalletSessionInfo.Networks NetworkOf(JsonObject request) => WalletSessionInfo.Instance.ChainIds.ContainsValue(ChainOf(request))
        ? WalletSessionInfo.Instance.NetworkOf(ChainOf(request)) : throw new ChainException("This chain is not known.", ChainException.UnknownChain);

    string EndpointOf(JsonObject request) => WalletSessionInfo.EndpointOf(NetworkOf(request));

    // ---- What its owner says ----

    /// <exception cref="ChainException">A no.</exception>
    async Task Agreement(LocalizedText question, string details)
    {
        if (!await Ask(question, details)) throw new ChainException("The player has refused.", UserRefused);
    }

    async Task<bool> Ask(LocalizedText question, string details)
    {
        var game = line;
        while (asked is { } other) await other.Task; // one after the other
        if (line != game) return false; // another one has come: nobody waits for this any more
        var mine = asked = new(TaskCreationOptions.RunContinuationsAsynchronously);
        Question = question.Value;
        screen.Ask(question, details);
        var agrees = await mine.Task;
        if (asked is null) screen.Say(agrees || ProtectedStorage.Current[SessionKey] is not null ? "WalletApp.Waiting" : "WalletApp.Refused");
        return agrees;
    }

    public void Decide(bool agrees)
    {
        var waiting = asked;
        (asked, Question) = (null, null);
        waiting?.TrySetResult(agrees);
    }

    static string Short(string name) => name.Length <= 30 ? name : $"{name[..30]}…";

    protected override void OnDestroyed()
    {
        Links.Current.Arrived -= Follow;
        HangUp();
    }
}
