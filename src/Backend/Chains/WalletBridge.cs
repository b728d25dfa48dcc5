using System.Text.Json;

namespace Backend.Chains;

/// <summary>
/// Passes sealed messages between a game and a wallet, which meet by a topic that only they know. It can't read them. What
/// comes before its reader is kept for a while.
/// </summary>
sealed class WalletBridge(TimeProvider time)
{
    const int MostTopics = 10_000, MostKept = 20;
    static readonly TimeSpan silence = TimeSpan.FromMinutes(10), keeping = TimeSpan.FromMinutes(5);

    public sealed record Message(string topic, string type, string payload, bool silent);

    sealed class Topic
    {
        public TextSocket? Reader;
        public readonly Queue<Message> Kept = new();
        public DateTimeOffset Used;
    }

    readonly Dictionary<string, Topic> topics = new(StringComparer.Ordinal);
    readonly Lock door = new();

    public static void Map(WebApplication app) => app.Map("bridge", async (HttpContext context, WalletBridge bridge, TimeProvider time) =>
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await bridge.Serve(new(socket, time), context.RequestAborted);
    });

    async Task Serve(TextSocket line, CancellationToken stopping)
    {
        try
        {
            await line.Listen(silence, text => Handle(line, text), stopping);
        }
        finally
        {
            lock (door)
                foreach (var topic in topics.Values)
                    if (topic.Reader == line) topic.Reader = null;
        }
    }

    async Task Handle(TextSocket line, ReadOnlyMemory<byte> text)
    {
        var message = JsonSerializer.Deserialize<Message>(text.Span, WireFormat.Options);
        if (message is not { topic.Length: > 0 and <= 100, type: "sub" or "pub" }) throw new JsonException("This is no message of a bridge.");
        var passed = new List<(TextSocket To, Message Message)>();
        lock (door)
        {
            Forget();
            if (!topics.TryGetValue(message.topic, out var topic))
            {
                if (topics.Count >= MostTopics) return;
                topics[message.topic] = topic = new();
            }
            topic.Used = time.GetUtcNow();
            if (message.type == "sub")
            {
                topic.Reader = line;
                while (topic.Kept.TryDequeue(out var kept)) passed.Add((line, kept));
            }
            else if (topic.Reader is { } reader) passed.Add((reader, message));
            else if (topic.Kept.Count < MostKept) topic.Kept.Enqueue(message);
        }
        foreach (var (to, one) in passed) await to.Send(one);
    }

    void Forget()
    {
        if (topics.Count < 100) return;
        var oldest = time.GetUtcNow() - keeping;
        foreach (var (name, topic) in topics.Where(item => item.Value.Reader is null && item.Value.Used < oldest).ToList()) topics.Remove(name);
    }
}
