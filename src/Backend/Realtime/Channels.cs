using System.Collections.Concurrent;

namespace Backend.Realtime;

/// <summary>The players who are here now.</summary>
sealed class Channels
{
    readonly ConcurrentDictionary<long, Channel> joined = new();

    public IReadOnlyCollection<Channel> Joined => (IReadOnlyCollection<Channel>)joined.Values;

    public bool IsOnline(long player) => joined.ContainsKey(player);

    /// <summary>Lets a player in. An older connection of the same player ends, and isn't made again.</summary>
    public void Join(Channel channel)
    {
        joined.TryGetValue(channel.Player, out var older);
        joined[channel.Player] = channel;
        if (older is not null && older != channel) _ = older.Dismiss();
    }

    public void Leave(Channel channel) => joined.TryRemove(new(channel.Player, channel));

    public Task Tell(long player, string type, string content) =>
        joined.TryGetValue(player, out var channel)
            ? channel.Push("message:new", new { type, content }) : Task.CompletedTask;
}
