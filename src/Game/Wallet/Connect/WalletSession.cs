using System.Text.Json.Nodes;

namespace Game.Wallet;

/// <summary>A wallet that has agreed to speak with the game.</summary>
public sealed class WalletSession
{
    public WalletSession(WalletLine line, WalletLink link) : this(line, link, [], 0, 0, new()) { }

    public WalletSession(WalletLine line, WalletLink link, List<string> accounts, int chainId, int networkId, WalletSessionInfo.ClientMeta wallet)
    {
        (Line, Link, Accounts, ChainId, NetworkId, Wallet) = (line, link, accounts, chainId, networkId, wallet);
        line.Answer = Hear;
    }

    public WalletLine Line { get; }
    public WalletLink Link { get; }
    public List<string> Accounts { get; private set; }
    public int ChainId { get; private set; }
    public int NetworkId { get; private set; }
    public WalletSessionInfo.ClientMeta Wallet { get; private set; }

    public event Action<WalletSession>? OnSessionDisconnect;

    /// <summary>Something is about to be asked: its owner has to see the wallet.</summary>
    public event Action? Requesting;

    /// <exception cref="ChainException">It says no.</exception>
    internal void Agree(JsonObject answer)
    {
        if ((bool?)answer["approved"] != true || answer["accounts"] is not JsonArray { Count: > 0 } accounts)
            throw new ChainException("The wallet has refused the connection.");
        Accounts = [.. accounts.Select(static account => $"{account}").Where(Coins.IsAddress)];
        if (Accounts.Count == 0) throw new ChainException("The wallet has no address.");
        (ChainId, NetworkId) = ((int?)answer["chainId"] ?? 1, (int?)answer["networkId"] ?? 1);
        Line.Peer = $"{answer["peerId"]}";
        var meta = answer["peerMeta"] as JsonObject;
        Wallet = new($"{meta?["description"]}", $"{meta?["url"]}", [], $"{meta?["name"]}");
    }

    /// <summary>What the wallet says unasked: only that it ends, or has another chain.</summary>
    Task<JsonNode?> Hear(string method, JsonArray given)
    {
        if (method != "wc_sessionUpdate" || given.FirstOrDefault() is not JsonObject update) throw new ChainException($"There is no {method}.", -32601);
        if ((bool?)update["approved"] == false) End();
        else ChainId = (int?)update["chainId"] ?? ChainId;
        return Task.FromResult<JsonNode?>(null);
    }

    /// <exception cref="ChainException">The player has refused it in the wallet, or it can't be done.</exception>
    public async Task<JsonNode?> Request(string method, params JsonNode?[] given)
    {
        Requesting?.Invoke();
        try
        {
            if (!Line.IsOpen) await Line.Open();
        }
        catch (Exception error) when (error is IOException or System.Net.WebSockets.WebSocketException or OperationCanceledException)
        {
            throw new ChainException("The wallet can't be reached.");
        }
        try
        {
            return await Line.Ask(method, given);
        }
        finally
        {
            Screen.Current.CallForth(); // the wallet may stand before the game
        }
    }

    public async Task Disconnect()
    {
        try
        {
            // Nobody answers this one: the wallet ends.
            _ = Line.Ask("wc_sessionUpdate", new JsonObject { ["approved"] = false, ["chainId"] = null, ["accounts"] = null })
                .ContinueWith(static told => told.Exception, TaskScheduler.Default);
            await World.Current.Scheduler.Delay(0.2, realTime: true);
        }
        finally
        {
            End();
        }
    }

    void End()
    {
        HangUp();
        OnSessionDisconnect?.Invoke(this);
    }

    public void HangUp() => Line.Dispose();
}
