using System.Text.Json;

namespace Backend.Realtime;

/// <summary>
/// A player's connection. Messages are arrays of a join's reference, a reference, a topic, an event and its content.
/// </summary>
sealed class Channel(long player, TextSocket socket, Channels channels)
{
    static readonly TimeSpan longestSilence = TimeSpan.FromSeconds(60);

    string? joinReference;

    public long Player => player;

    /// <summary>The scene that the player's game shows.</summary>
    public string Scene { get; private set; } = "";

    string Topic => $"quorvid:{player}";

    /// <summary>Listens until the player leaves, falls silent or connects anew.</summary>
    public async Task Run(CancellationToken stopping)
    {
        try
        {
            await socket.Listen(longestSilence, Handle, stopping);
        }
        finally
        {
            channels.Leave(this);
        }
    }

    public Task Dismiss() => socket.Dismiss("The player is here on another device.");

    public Task Push(string name, object content) => Send(null, name, content);

    Task Handle(ReadOnlyMemory<byte> text)
    {
        using var message = JsonDocument.Parse(text);
        var parts = message.RootElement;
        if (parts.GetArrayLength() != 5) throw new JsonException("A message has five parts.");
        var (reference, topic, name, content) =
            (parts[1].GetString(), parts[2].GetString(), parts[3].GetString(), parts[4]);
        switch (name)
        {
            case "heartbeat" when topic == "phoenix":
                return Reply(reference, topic, null, "ok");
            case "phx_join":
                if (topic != Topic) return Reply(reference, topic, parts[0].GetString(), "error");
                joinReference = parts[0].GetString();
                channels.Join(this);
                return Reply(reference, topic, joinReference, "ok");
            case "phx_leave" when topic == Topic:
                channels.Leave(this);
                return Reply(reference, topic, joinReference, "ok");
            case "message:scene" when topic == Topic:
                Scene = content.TryGetProperty("scene", out var scene) ? scene.GetString() ?? "" : "";
                break;
        }
        return Task.CompletedTask;
    }

    Task Reply(string? reference, string? topic, string? join, string status) =>
        Send([join, reference, topic, "phx_reply", new { status, response = new { } }]);

    Task Send(string? reference, string name, object content) => Send([joinReference, reference, Topic, name, content]);

    Task Send(object?[] message) => socket.Send(message);
}
