using System.Collections.Concurrent;

namespace Backend.Matchmaking;

/// <summary>All match servers that have a line to the backend, whoever started them.</summary>
sealed class MatchServers
{
    readonly ConcurrentDictionary<string, MatchServer> all = new();
    TaskCompletionSource change = NewSignal();

    public IEnumerable<MatchServer> All => all.Values;

    /// <summary>Ends with the next change of any server.</summary>
    public Task Change => Volatile.Read(ref change).Task;

    public ListedSession[] Listed =>
    [
        .. all.Values.Where(server => server.IsListed).Select(server => server.Session!).OrderBy(one => one.SessionId),
    ];

    /// <summary>A server whose line was lost comes back under its old id.</summary>
    public void Join(MatchServer server)
    {
        all.TryGetValue(server.Own.SessionId, out var older);
        all[server.Own.SessionId] = server;
        older?.Close();
        Tell();
    }

    public void Leave(MatchServer server)
    {
        if (server.Own is { } own && all.TryRemove(new(own.SessionId, server))) Tell();
    }

    /// <summary>
    /// Finds a server for a match: in the nearest region, and there the one that would wait longest for players.
    /// </summary>
    public async Task<MatchServer?> Allocate(AllocateServer match, Func<string, int> distanceTo)
    {
        var idle = all.Values.Where(server => server.IsIdle)
            .OrderBy(server => distanceTo(server.Own.Region)).ThenByDescending(server => server.TimeLeft).ToList();
        foreach (var server in idle)
            if (await server.Take(match)) return server;
        return null;
    }

    public void Tell() => Interlocked.Exchange(ref change, NewSignal()).TrySetResult();

    static TaskCompletionSource NewSignal() => new(TaskCreationOptions.RunContinuationsAsynchronously);
}
