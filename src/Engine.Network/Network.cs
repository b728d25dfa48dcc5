using System.Net;

namespace Engine.Network;

/// <summary>
/// This world's part in the network: its role, its connections, its entities and who listens. A single player is server
/// and client at once, without a socket, and everything takes the same way.
/// </summary>
public sealed class Network : IDisposable
{
    readonly World world = World.Current;
    readonly List<Action<string>> whenEnded = [];
    NetworkSettings? settings;
    ServerKey? ownKey;
    bool isStarting, isEnding;

    public Network()
    {
        Log = new(world);
        Entities = new(this);
        Events = new(this);
        Sessions = new(this);
        world.On(Phase.Receive, Receive);
        world.On(Phase.Simulate, Simulate);
        world.On(Phase.Send, Send);
        world.On(Phase.Animate, Show);
    }

    public static Network Current => World.Current.Slot<Network>();

    /// <summary>Seconds of a tick, in which owners simulate their entities.</summary>
    public const float TickSeconds = Clock.FixedStep;

    public bool IsRunning { get; private set; }
    public bool IsServer { get; private set; }
    public bool IsClient { get; private set; }
    public bool IsSinglePlayer => IsServer && IsClient;

    public EntityRegistry Entities { get; }
    public Events Events { get; }
    public Sessions Sessions { get; }

    public NetworkLog Log { get; }

    /// <summary>How the network runs when whoever starts it does not say.</summary>
    public NetworkSettings? Defaults { get; set; }

    public NetworkSettings Settings => settings ?? throw new NetworkException("The network has not been started.");

    internal Listeners Listeners { get; } = new();
    internal ServerSession? Server { get; private set; }
    internal ClientSession? Client { get; private set; }
    Session? Session => (Session?)Server ?? Client;

    // ---- Connections ----

    /// <summary>A client's connection to the server, once it has been let in.</summary>
    public Connection? ServerConnection => Client?.Server;

    /// <summary>The clients of a server.</summary>
    public IReadOnlyList<Connection> Connections => Server?.Connections ?? [];

    public bool IsConnected => ServerConnection is not null || Connections.Count > 0;

    /// <summary>The id by which the server knows this client; 0 without a connection.</summary>
    public int ConnectionId => ServerConnection?.Id ?? 0;

    /// <summary>The port that this end is bound to; 0 without a socket.</summary>
    public int Port => Session?.Port ?? 0;

    /// <summary>All bytes sent and received, without the headers of UDP and IP.</summary>
    public (long Sent, long Received, long PacketsSent) Traffic =>
        Session is { Traffic: var t } ? (t.BytesSent, t.BytesReceived, t.PacketsSent) : default;

    /// <summary>The server's key pair; clients need its public half.</summary>
    public ServerKey Key => Settings.ServerKey ?? (ownKey ??= ServerKey.Create());

    /// <summary>Asks a server to be let in. Listeners hear of the outcome.</summary>
    public void Connect(IPEndPoint endPoint, ProtocolToken? token = null, byte[]? serverKey = null)
    {
        if (Client is null) throw new NetworkException("Only a running client connects.");
        var key = serverKey ?? Settings.ServerPublicKey ?? throw new NetworkException("The server's key is not known.");
        Client.Connect(endPoint, key, token);
        Listeners.Tell(l => l.OnConnectAttempt(endPoint));
    }

    // ---- Time ----

    /// <summary>Ticks of real time since the start.</summary>
    internal int Ticks { get; private set; }

    internal double RealTime => world.Time.RealNow;

    /// <summary>Seconds since the server started, the same on all peers but for some milliseconds.</summary>
    public float ServerTime => Client is { Server: { } server } client
        ? (float)client.Clock.At(RealTime) + server.Ping / 2
        : (float)ServerClock.Seconds(Ticks);

    // ---- Start and end ----

    public bool StartServer(NetworkSettings? settings = null) => Start(settings, server: true, client: false);

    public bool StartClient(NetworkSettings? settings = null) => Start(settings, server: false, client: true);

    public bool StartSinglePlayer(NetworkSettings? settings = null) => Start(settings, server: true, client: true);

    bool Start(NetworkSettings? wanted, bool server, bool client)
    {
        if (IsRunning) throw new NetworkException("The network is running already.");
        var settings = this.settings = wanted ?? Defaults ?? throw new NetworkException("The network has no settings.");
        Listeners.Tell(l => l.OnStartBegin());
        if (server && !client) Server = new ServerSession(this);
        if (client && !server) Client = new ClientSession(this);
        if (Session?.Open(server ? settings.Port : 0) == false)
        {
            (Server, Client) = (null, null);
            Log.Error($"Port {settings.Port} could not be opened.");
            Listeners.Tell(l => l.OnStartFailed());
            return false;
        }
        (IsRunning, IsServer, IsClient, isStarting) = (true, server, client, true);
        (Ticks, SceneNumber) = (0, -1);
        return true;
    }

    /// <summary>Ends the network once what was said in this tick is out.</summary>
    public void Shutdown()
    {
        if (!IsRunning || isEnding) return;
        isEnding = true;
        Listeners.Tell(l => l.OnShutdownBegin(whenEnded));
    }

    public void ShutdownNow()
    {
        Shutdown();
        if (IsRunning) End("Shutdown");
    }

    void End(string reason)
    {
        Session?.Close();
        (Server, Client) = (null, null);
        (IsRunning, IsServer, IsClient, isStarting, isEnding) = (false, false, false, false, false);
        Entities.Clear();
        Events.Clear();
        foreach (var done in whenEnded) done(reason);
        whenEnded.Clear();
    }

    public void Dispose()
    {
        if (IsRunning) End("Quit");
        ownKey?.Dispose();
    }

    // ---- Scenes ----

    /// <summary>The scene that the server has brought all peers to; -1 for none.</summary>
    internal int SceneNumber { get; private set; } = -1;

    /// <summary>Loads a scene here and on all clients, also on those that come later.</summary>
    public SceneLoad LoadScene(string name)
    {
        if (!IsServer) throw new NetworkException("Only the server loads scenes on all peers.");
        var number = Settings.Schema.Scenes.IndexOf(name);
        if (number < 0) throw new NetworkException($"The schema lists no scene named {name}.");
        var load = FollowTo(number);
        Server?.LoadScene(number);
        return load;
    }

    internal SceneLoad FollowTo(int number)
    {
        SceneNumber = number;
        var name = Settings.Schema.Scenes[number];
        Listeners.Tell(l => l.OnSceneLoadLocalBegin(name));
        var load = world.Scenes.Load(name);
        load.Completed += load =>
        {
            if (load.Scene is not null) Listeners.Tell(l => l.OnSceneLoadLocalDone(load.Name));
            else Listeners.Tell(l => l.OnSceneLoadLocalFailed(load.Name));
        };
        return load;
    }

    // ---- The steps of a tick ----

    void Receive()
    {
        if (!IsRunning) return;
        Ticks++;
        if (isStarting)
        {
            isStarting = false;
            Listeners.Tell(l => l.OnStartDone());
        }
        Events.Deliver();
        Session?.Receive();
    }

    void Simulate()
    {
        if (IsServer) Entities.Simulate();
    }

    void Send()
    {
        if (!IsRunning) return;
        Session?.Send(withStates: Ticks % Settings.TicksPerSend == 0);
        if (isEnding) End("Shutdown");
    }

    void Show()
    {
        if (Client is { Server: not null } client) Entities.Show(client.Clock.At(RealTime) - Settings.ShowDelay);
    }
}
