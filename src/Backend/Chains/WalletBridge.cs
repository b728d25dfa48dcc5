using System.Text.Json;

namespace Backend.Chains;

/// <summary>
/// Passes sealed messages between a game and a wallet, which meet by a topic that only they know. It can't read them. What
/// comes before its reader waits for a while. Anybody may come here, so nobody may leave much behind.
/// </summary>
sealed class WalletBridge(TimeProvider time)
{
    /// <summary>So many topics one line may read, and so many messages of it may wait.</summary>
    const int MostOfALine = 20;

    /// <summary>In characters. Then the oldest message goes, and the newest has its chance.</summary>
    const int MostWaiting = 8 << 20;

    static readonly TimeSpan silence = TimeSpan.FromMinutes(10), keeping = TimeSpan.FromMinutes(5);

    public sealed record Message(string topic, string type, string payload, bool silent);

    static int CostOf(Message message) => message.topic.Length + message.payload.Length + 200;

    sealed class Line(TextSocket socket)
    {
        public TextSocket Socket => socket;
        public readonly Queue<string> Topics = new();
        public int Waiting;
    }

    sealed record Kept(Message Message, Line From, DateTimeOffset At);

    readonly Dictionary<string, Line> readers = new(StringComparer.Ordinal);
    readonly Dictionary<string, Queue<LinkedListNode<Kept>>> unread = new(StringComparer.Ordinal);
    readonly LinkedList<Kept> byAge = [];
    readonly Lock door = new();

    /// <summary>What all that waits takes.</summary>
    public int Waiting { get; private set; }

    public static void Map(WebApplication app) => app.Map("bridge", async (HttpContext context, WalletBridge bridge, TimeProvider time) =>
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await bridge.Serve(new(new(socket, time)), context.RequestAborted);
    });

    async Task Serve(Line line, CancellationToken stopping)
    {
        try
        {
            await line.Socket.Listen(silence, text => Handle(line, text), stopping);
        }
        finally
        {
            lock (door)
                while (line.Topics.Count > 0) StopReading(line);
        }
    }

    async Task Handle(Line line, ReadOnlyMemory<byte> text)
    {
        var message = JsonSerializer.Deserialize<Message>(text.Span, WireFormat.Options);
        if (message is not { topic.Length: > 0 and <= 100, payload: not null, type: "sub" or "pub" })
            throw new JsonException("This is no message of a bridge.");
        var passed = new List<(Line To, Message Message)>();
        lock (door)
            if (message.type == "sub")
            {
                Read(line, message.topic);
                while (unread.ContainsKey(message.topic)) passed.Add((line, TakeOldest(message.topic)));
            }
            else if (readers.TryGetValue(message.topic, out var reader)) passed.Add((reader, message));
            else Keep(line, message);
        foreach (var (to, one) in passed) await to.Socket.Send(one);
    }

    void Read(Line line, string topic)
    {
        if (readers.GetValueOrDefault(topic) == line) return;
        readers[topic] = line;
        line.Topics.Enqueue(topic);
        if (line.Topics.Count > MostOfALine) StopReading(line);
    }

    /// <summary>Its first topic, unless somebody else reads that by now.</summary>
    void StopReading(Line line)
    {
        var topic = line.Topics.Dequeue();
        if (readers.GetValueOrDefault(topic) == line) readers.Remove(topic);
    }

    void Keep(Line line, Message message)
    {
        var now = time.GetUtcNow();
        while (byAge.First is { Value: var oldest } && (oldest.At + keeping < now || Waiting + CostOf(message) > MostWaiting))
            TakeOldest(oldest.Message.topic);
        if (line.Waiting == MostOfALine) return;
        if (!unread.TryGetValue(message.topic, out var waiting)) unread.Add(message.topic, waiting = new());
        waiting.Enqueue(byAge.AddLast(new Kept(message, line, now)));
        line.Waiting++;
        Waiting += CostOf(message);
    }

    Message TakeOldest(string topic)
    {
        var waiting = unread[topic];
        var node = waiting.Dequeue();
        if (waiting.Count == 0) unread.Remove(topic);
        byAge.Remove(node);
        node.Value.From.Waiting--;
        Waiting -= CostOf(node.Value.Message);
        return node.Value.Message;
    }
}
