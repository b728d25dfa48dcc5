using VersionSystem;

namespace GameCore.Multiplayer;

/// <summary>Which of the listed servers a player can join who will fight the bot.</summary>
public static class BotServers
{
    /// <summary>
    /// What a server must be, in the order in which it is asked. What has no words is passed over in silence. Developers
    /// are also shown those of other versions, and full ones.
    /// </summary>
    static readonly (Func<NetworkSession, bool> Is, Func<NetworkSession, string>? Otherwise, bool IsForPlayers)[] demands =
    [
        (static server => server.IsOpen, static _ => "is closed to players.", false),
        (static server => Has(server, SessionProperties.ListingMode, (int)MatchmakingManager.CurrentServerListingMode),
            static _ => "is not in the same listing mode.", false),
        (static server => server.Properties.ContainsKey(SessionProperties.DevChannel), static _ => "doesn't belong to any channel.", false),
        (static server => Has(server, SessionProperties.ServerVersion, VersionSettings.Instance.CompatibleServerVersion), null, true),
        (static server => MatchmakingManager.CurrentPlayfabRegion.Length == 0
            || Has(server, SessionProperties.ServerRegion, MatchmakingManager.CurrentPlayfabRegion), null, false),
        (static server => Has(server, SessionProperties.SlotReservedToPlayer, ""), static _ => "has a reserved slot.", false),
        (static server => Has(server, SessionProperties.ListingMode, (int)ServerListingMode.Live)
            || Has(server, SessionProperties.DevChannel, MatchmakingManager.MyDevChannel), static _ => "server isn't in the selected channel.", false),
        (static server => server.Source == "relay", static _ => "isn't a plexo session.", false),
        (static server => server.Connections < server.MaxConnections, static server =>
            $"server reached max connections. (Current: {server.Connections}, Max: {server.MaxConnections})", true),
        (static server => server.Connections == 1, null, true), // nobody but the server itself
    ];

    static bool Has(NetworkSession server, string property, object value) =>
        value.Equals(server.Properties.GetValueOrDefault(property));

    /// <param name="lastTried">The server that has just turned the player away.</param>
    public static List<NetworkSession> Free(IEnumerable<NetworkSession> listed, string lastTried) =>
        [.. listed.Where(server => server.HostName != lastTried && Passes(server, forPlayers: true))];

    public static List<NetworkSession> ForDevelopers(IEnumerable<NetworkSession> listed) =>
        [.. listed.Where(static server => Passes(server, forPlayers: false))];

    static bool Passes(NetworkSession server, bool forPlayers)
    {
        foreach (var (isSo, otherwise, isForPlayers) in demands)
        {
            if ((isForPlayers && !forPlayers) || isSo(server)) continue;
            if (otherwise is not null)
                Log.Info($"MatchmakingManager: <color=red>Server {server.HostName} {otherwise(server)}</color>");
            return false;
        }
        return true;
    }
}
