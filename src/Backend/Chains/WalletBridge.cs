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

    /// <summary>In characters. Then one goes of those who have left the most: first by address, then by line.</summary>
    const int MostWaiting = 8 << 20;

    static readonly TimeSpan silence = TimeSpan.FromMinutes(10), keeping = TimeSpan.FromMinutes(5);

    public sealed record Message(string topic, string type, string payload, bool silent);

    static int CostOf(Message message) => message.topic.Length + message.payload.Length + 200;

    /// <summary>How much somebody has left here, and who of him the most.</summary>
    class Share
    {
        static long count;
        readonly long number = Interlocked.Increment(ref count);
        readonly SortedSet<Share> parts = new(Comparer<Share>.Create(static (a, b) => (a.Size, a.number).CompareTo((b.Size, b.number))));

        /// <summary>Whom it belongs to. It may change while there is nothing.</summary>
        public Share? Of;
        public int Size { get; private set; }
        public Share Largest => parts.Max!;

        public void Grow(int more)
        {
            Of?.parts.Remove(this);
            Size += more;
            if (Size > 0) Of?.parts.Add(this);
            Of?.Grow(more);
        }
    }

    sealed class Line(TextSocket socket, string address) : Share
    {
        public TextSocket Socket => socket;
        public string Address => address;
        public readonly Queue<string> Topics = new();

        /// <summary>What it has said and nobody has read yet.</summary>
        public readonly List<Kept> Letters = [];
    }

    sealed class Kept(Message message, Line from, DateTimeOffset at)
    {
        public Message Message => message;
        public Line From => from;
        public DateTimeOffset At => at;
        public LinkedListNode<Kept> InTopic = null!, ByAge = null!;
    }

    readonly Dictionary<string, Line> readers = new(StringComparer.Ordinal);
    readonly Dictionary<string, LinkedList<Kept>> unread = new(StringComparer.Ordinal);
    readonly LinkedList<Kept> byAge = [];
    readonly Dictionary<string, Share> addresses = [];
    readonly Share all = new();
    readonly Lock door = new();

    /// <summary>What all that waits takes.</summary>
    public int Waiting => all.Size;

    public static void Map(WebApplication app) => app.Map("bridge", async (HttpContext context, WalletBridge bridge, TimeProvider time) =>
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await bridge.Serve(new(new(socket, time), $"{context.Connection.RemoteIpAddress}"), context.RequestAborted);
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
        while (byAge.First is { Value: var oldest } && oldest.At + keeping < now) Drop(oldest);
        if (line.Letters.Count == MostOfALine) return;
        if (!unread.TryGetValue(message.topic, out var waiting)) unread.Add(message.topic, waiting = []);
        var letter = new Kept(message, line, now);
        (letter.InTopic, letter.ByAge) = (waiting.AddLast(letter), byAge.AddLast(letter));
        line.Letters.Add(letter);
        if (line.Size == 0 && !addresses.TryGetValue(line.Address, out line.Of)) addresses.Add(line.Address, line.Of = new() { Of = all });
        line.Grow(CostOf(message));
        while (Waiting > MostWaiting) Drop(((Line)all.Largest.Largest).Letters[0]);
    }

    Message TakeOldest(string topic)
    {
        var letter = unread[topic].First!.Value;
        Drop(letter);
        return letter.Message;
    }

    void Drop(Kept letter)
    {
        var (topic, line) = (letter.Message.topic, letter.From);
        unread[topic].Remove(letter.InTopic);
        if (unread[topic].Count == 0) unread.Remove(topic);
        byAge.Remove(letter.ByAge);
        line.Letters.Remove(letter);
        line.Grow(-CostOf(letter.Message));
        if (line.Of!.Size == 0) addresses.Remove(line.Address);
    }
}
