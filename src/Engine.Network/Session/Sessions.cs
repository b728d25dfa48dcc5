using System.Collections.Immutable;
using System.Net;

namespace Engine.Network;

/// <summary>A server as clients find it: a name, an address, its public key, and what it says about itself.</summary>
public sealed record NetworkSession(string HostName, string Address, byte[] ServerKey)
{
    /// <summary>Whether players may join.</summary>
    public bool IsOpen { get; init; } = true;

    /// <summary>Whether it is listed.</summary>
    public bool IsVisible { get; init; } = true;

    public int Connections { get; init; }
    public int MaxConnections { get; init; }

    /// <summary>Who lists it.</summary>
    public string Source { get; init; } = "";

    public ImmutableDictionary<string, object> Properties { get; init; } = ImmutableDictionary<string, object>.Empty;
}

/// <summary>The service that lists sessions. It passes each new list to <see cref="Sessions.Show"/>.</summary>
public interface ISessionDirectory
{
    /// <summary>Lists the session or replaces what was listed of it; false when that failed.</summary>
    Task<bool> Publish(NetworkSession session);
}

/// <summary>The sessions that clients see, and the one that this server shows.</summary>
public sealed class Sessions(Network network)
{
    public ISessionDirectory? Directory { get; set; }

    /// <summary>What the directory listed last.</summary>
    public IReadOnlyList<NetworkSession> Listed { get; private set; } = [];

    /// <summary>This server's session.</summary>
    public NetworkSession? Own { get; private set; }

    public void Show(IReadOnlyList<NetworkSession> sessions)
    {
        Listed = sessions;
        network.Listeners.Tell(l => l.OnSessionListUpdated(sessions));
    }

    /// <summary>Leads players another way to their server, such as over a <see cref="RoughLink"/>.</summary>
    public Func<IPEndPoint, IPEndPoint>? Detour { get; set; }

    /// <summary>Asks the server of a listed session to be let in.</summary>
    public void Join(NetworkSession session, ProtocolToken? token)
    {
        if (!session.IsOpen) Fail("it is closed");
        else if (!IPEndPoint.TryParse(session.Address, out var endPoint)) Fail($"'{session.Address}' is no address");
        else network.Connect(Detour?.Invoke(endPoint) ?? endPoint, token, session.ServerKey);

        void Fail(string reason) => network.Listeners.Tell(l => l.OnSessionConnectFailed(session, reason));
    }

    /// <summary>Makes the server findable under a name.</summary>
    public Task Create(string hostName, IEnumerable<KeyValuePair<string, object>> properties) =>
        Publish(new(hostName, $":{network.Port}", network.Key.Public)
        {
            Properties = properties.ToImmutableDictionary(),
        });

    /// <summary>Replaces the flags and merges the properties.</summary>
    public Task Update(bool isOpen, bool isVisible, IEnumerable<KeyValuePair<string, object>>? properties = null) =>
        Own is null ? Task.CompletedTask : Publish(Own with
        {
            IsOpen = isOpen,
            IsVisible = isVisible,
            Connections = network.Connections.Count,
            Properties = Own.Properties.SetItems(properties ?? []),
        });

    async Task Publish(NetworkSession session)
    {
        Own = session;
        if (Directory is null || await Directory.Publish(session))
            network.Listeners.Tell(l => l.OnSessionCreatedOrUpdated(session));
        else network.Listeners.Tell(l => l.OnSessionCreationFailed(session));
    }
}
