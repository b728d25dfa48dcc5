using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Game.BackendClient.Web;

namespace Game.Wallet;

/// <summary>Where a game and a wallet meet: a topic, the bridge that passes messages on, and the key that only both know.</summary>
public sealed record WalletLink(string Topic, string Bridge, byte[] Key)
{
    public static WalletLink New(string bridge) => new($"{Guid.NewGuid()}", bridge, RandomNumberGenerator.GetBytes(32));

    /// <summary>Holds the key: it belongs to the wallet and into no log.</summary>
    public override string ToString() => $"wc:{Topic}@1?bridge={Uri.EscapeDataString(Bridge)}&key={Convert.ToHexStringLower(Key)}";

    /// <summary>The backend of this machine takes another port at each start.</summary>
    public WalletLink Now => new Uri(Bridge).IsLoopback ? this with { Bridge = OwnBridge } : this;

    /// <summary>The backend's.</summary>
    public static string OwnBridge => $"{VelnorHttpService.HttpUtils.SocketAddress("bridge")}";

    /// <summary>What may be told: all before the first "@".</summary>
    public string Name => $"wc:{Topic}";

    public static WalletLink? Read(string text)
    {
        if (!text.StartsWith("wc:", StringComparison.Ordinal) || text.Split('@', 2) is not [var topic, var rest]
            || !rest.StartsWith("1?", StringComparison.Ordinal)) return null;
        var parts = rest[2..].Split('&').Select(static part => part.Split('=', 2)).Where(static part => part.Length == 2)
            .DistinctBy(static part => part[0]).ToDictionary(static part => part[0], static part => Uri.UnescapeDataString(part[1]));
        return parts.GetValueOrDefault("key") is { Length: 64 } key && key.All(char.IsAsciiHexDigit) && parts.TryGetValue("bridge", out var bridge)
            && Uri.TryCreate(bridge, UriKind.Absolute, out _) ? new(topic[3..], bridge, Convert.FromHexString(key)) : null;
    }
}

/// <summary>
/// One end of the line between game and wallet. What goes over it is sealed: the bridge in between can neither read nor
/// change it. Requests are JSON-RPC, in both directions; all callbacks come on the world's own thread.
/// </summary>
public sealed class WalletLine : IDisposable
{
    const int LongestMessage = 16 * 1024;

    sealed record Frame(string topic, string type, string payload, bool silent);
    sealed record Sealed(string data, string hmac, string iv);

    readonly WalletLink link;
    readonly CancellationTokenSource stop = new();
    readonly Dictionary<long, TaskCompletionSource<JsonNode?>> asked = [];
    ClientWebSocket socket = new();
    Task sending = Task.CompletedTask, listening = Task.CompletedTask;
    long lastId;

    public WalletLine(WalletLink link, string? id = null, long lastId = 0) => (this.link, Id, this.lastId) = (link, id ?? $"{Guid.NewGuid()}", lastId);

    public WalletLink Link => link;

    /// <summary>The topic under which this end is reached.</summary>
    public string Id { get; }

    /// <summary>The topic of the other end, once it is known.</summary>
    public string Peer { get; set; } = "";

    public long LastId => lastId;
    public bool IsOpen => socket.State == WebSocketState.Open;

    /// <summary>The other end still owes an answer.</summary>
    public bool Waits => asked.Count > 0;

    /// <summary>Answers the other end. It has to be set before the line opens, or a request is lost.</summary>
    public Func<string, JsonArray, Task<JsonNode?>>? Answer { get; set; }

    public Action? Closed { get; set; }

    /// <summary>Opens it, or opens it again: the bridge hangs up on lines that have been silent for long.</summary>
    /// <param name="topics">What to listen for besides the own one.</param>
    public async Task Open(params string[] topics)
    {
        await listening;
        if (socket.State != WebSocketState.None) socket = new();
        socket.Options.RemoteCertificateValidationCallback = WebConnections.Current.Trusts;
        await socket.ConnectAsync(new(link.Bridge), stop.Token);
        foreach (var topic in (string[])[.. topics, Id]) await Write(new(topic, "sub", "", true));
        listening = Listen();
    }

    async Task Listen()
    {
        try
        {
            while (await socket.ReceiveMessage(stop.Token) is { } text)
                if (JsonSerializer.Deserialize<Frame>(text) is { } frame && Unseal(frame.payload) is { } message) Handle(message);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException
            or JsonException or InvalidDataException or IOException)
        {
            // The line is gone; whoever waits is told below.
        }
        foreach (var waiting in asked.Values.ToList()) waiting.TrySetException(new ChainException("The line to the wallet is gone.", ChainException.NoAnswer));
        asked.Clear();
        socket.Dispose();
        Closed?.Invoke();
    }

    async void Handle(JsonObject message)
    {
        if (message["id"]?.GetValueKind() != JsonValueKind.Number) return;
        var id = message["id"]!.GetValue<long>();
        if (message["method"] is not JsonValue method)
        {
            if (!asked.Remove(id, out var waiting)) return;
            if (message["error"] is JsonObject error) waiting.TrySetException(new ChainException($"{error["message"]}", (int?)error["code"] ?? 0));
            else waiting.TrySetResult(message["result"]?.DeepClone());
            return;
        }
        var reply = new JsonObject { ["id"] = id, ["jsonrpc"] = "2.0" };
        try
        {
            reply["result"] = Answer is { } answer ? await answer(method.GetValue<string>(), message["params"] as JsonArray ?? []) : null;
        }
        catch (Exception error) when (error is ChainException or FormatException or InvalidOperationException or ArgumentException)
        {
            reply["error"] = new JsonObject { ["code"] = (error as ChainException)?.Code ?? -32000, ["message"] = error.Message };
        }
        if (Peer.Length > 0) await Send(Peer, reply);
    }

    /// <exception cref="ChainException">The other end has refused, or is gone.</exception>
    public Task<JsonNode?> Ask(string method, params JsonNode?[] given) => AskAt(Peer, method, given);

    public async Task<JsonNode?> AskAt(string topic, string method, params JsonNode?[] given)
    {
        var answer = asked[++lastId] = new(TaskCreationOptions.RunContinuationsAsynchronously);
        await Send(topic, new() { ["id"] = lastId, ["jsonrpc"] = "2.0", ["method"] = method, ["params"] = new JsonArray(given) });
        return await answer.Task;
    }

    // ---- Sealing ----

    Task Send(string topic, JsonObject message) => Write(new(topic, "pub", Seal(message.ToJsonString()), true));

    /// <summary>A socket sends one message at a time.</summary>
    Task Write(Frame frame)
    {
        var bytes = JsonSerializer.SerializeToUtf8Bytes(frame);
        if (bytes.Length > LongestMessage) throw new ChainException("This message is too long for a wallet.");
        return sending = WriteAfter(sending, bytes);
    }

    async Task WriteAfter(Task before, byte[] frame)
    {
        await before;
        try
        {
            await socket.SendAsync(frame, WebSocketMessageType.Text, true, stop.Token);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The listening side notices and tells.
        }
    }

    string Seal(string text)
    {
        using var cipher = Aes.Create();
        cipher.Key = link.Key;
        var data = cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.IV);
        return JsonSerializer.Serialize(new Sealed(
            Convert.ToHexStringLower(data), Convert.ToHexStringLower(Mark(data, cipher.IV)), Convert.ToHexStringLower(cipher.IV)));
    }

    byte[] Mark(byte[] data, byte[] iv) => HMACSHA256.HashData(link.Key, (byte[])[.. data, .. iv]);

    /// <summary>None where the message was not sealed with this key.</summary>
    JsonObject? Unseal(string payload)
    {
        if (payload.Length == 0 || JsonSerializer.Deserialize<Sealed>(payload) is not { data: { } data, hmac: { } mark, iv: { } iv }) return null;
        try
        {
            var (bytes, start) = (Convert.FromHexString(data), Convert.FromHexString(iv));
            if (!CryptographicOperations.FixedTimeEquals(Mark(bytes, start), Convert.FromHexString(mark))) return null;
            using var cipher = Aes.Create();
            cipher.Key = link.Key;
            return JsonNode.Parse(cipher.DecryptCbc(bytes, start)) as JsonObject;
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        stop.Cancel();
        socket.Dispose();
    }
}
