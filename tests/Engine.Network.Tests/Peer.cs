using System.Diagnostics;
using System.Net;

namespace Engine.Network.Tests;

/// <summary>A world with a network, and a diary of what its listener heard.</summary>
sealed class Peer : IDisposable, IEntityTemplates
{
    public const int WalkerTemplate = 7;

    readonly Template walker = new("Walker", () => new() { new NetworkEntity(WalkerType.Instance), new Walker() });

    public Peer(string name)
    {
        World.Logger.Written += line => Log.Add(line.Text);
        World.Scenes.Define("Lobby", () => [new SceneObject("Lobby")]);
        World.Scenes.Define("Arena", () => [new SceneObject("Arena")]);
        World.Run(() =>
        {
            Network = Network.Current;
            Network.Entities.Templates = this;
            World.Spawn(new SceneObject(name) { (Ear = new Ear()) }).KeepAcrossScenes();
        });
    }

    public World World { get; } = new(new WorldOptions { StartUtc = DateTime.UnixEpoch });
    public Network Network { get; private set; } = null!;
    public Ear Ear { get; private set; } = null!;
    public List<string> Log { get; } = [];

    public List<Walker> Walkers
    {
        get
        {
            var walkers = new List<Walker>();
            foreach (var root in World.Scenes.Active.Roots)
                if (root.Get<Walker>() is { } walker) walkers.Add(walker);
            return walkers;
        }
    }

    public Walker Spawn(Vector3 place = default) =>
        Within(() => Network.Entities.Instantiate(WalkerTemplate, place).Get<Walker>()!);

    public T Within<T>(Func<T> work)
    {
        T result = default!;
        World.Run(() => result = work());
        return result;
    }

    public Template? LoadPrefab(int id) => id == WalkerTemplate ? walker : null;
    public SceneObject Instantiate(int id, Vector3 place, Quaternion rotation) => walker.Instantiate(place, rotation);
    public void Destroy(SceneObject copy) => copy.Destroy();

    public void Dispose() => World.Dispose();
}

/// <summary>Hears everything, notes it, and lets in whoever has a pass.</summary>
sealed class Ear : NetworkListener, IShoutListener, IVerdictListener
{
    public List<string> Heard { get; } = [];
    public Action<ConnectRequest>? Answer;
    public Action<Shout>? OnShout;
    public Action? OnDropped;

    protected override void OnStartDone() => Heard.Add("started");

    protected override void OnConnectRequest(ConnectRequest request)
    {
        if (Answer is not null) Answer(request);
        else if (request.Token is Pass pass) request.Accept(new Pass { Name = $"Welcome, {pass.Name}" });
        else request.Refuse(new Pass { Name = "No pass" });
    }

    protected override void OnConnected(Connection connection) => Heard.Add($"connected {connection.Id}");

    protected override void OnDisconnected(Connection connection)
    {
        Heard.Add($"disconnected {connection.Id}");
        OnDropped?.Invoke();
    }

    protected override void OnConnectRefused(IPEndPoint endPoint, ProtocolToken? token) =>
        Heard.Add($"refused: {(token as Pass)?.Name}");

    protected override void OnConnectFailed(IPEndPoint endPoint) => Heard.Add("failed");
    protected override void OnSessionConnectFailed(NetworkSession session, string reason) =>
        Heard.Add($"no session: {reason}");

    protected override void OnSceneLoadLocalDone(string scene) => Heard.Add($"loaded {scene}");

    protected override void OnSceneLoadRemoteDone(Connection connection, string scene) =>
        Heard.Add($"{connection.Id} loaded {scene}");

    public void OnEvent(Shout shout)
    {
        Heard.Add($"{shout.Words} from {shout.RaisedBy?.Id.ToString() ?? "here"}");
        OnShout?.Invoke(shout);
    }

    public void OnEvent(Verdict verdict) => Heard.Add($"verdict {verdict.Pass?.Name}");
}

/// <summary>A unit that notes what happens to it.</summary>
sealed class Walker : EntityBehaviour<IWalkerState>, IShoutListener
{
    public List<string> Diary { get; } = [];
    public Vector3 Speed;
    public int Steps;

    protected override void OnAttached()
    {
        Diary.Add($"attached {State.Hp}");
        State.Transform.Bind(Self);
        State.AddCallback("Hp", () => Diary.Add($"hp {State.Hp} of team {State.Team}"));
        State.AddCallback("Team", () => Diary.Add($"team {State.Team}"));
    }

    protected override void OnDetached() => Diary.Add("detached");

    protected override void OnSimulateOwner()
    {
        Steps++;
        Self.LocalPosition += Speed * Network.TickSeconds;
    }

    public void OnEvent(Shout shout) => Diary.Add($"hears {shout.Words}");
}

/// <summary>A server and its clients in one process, over real sockets, stepped together.</summary>
public abstract class NetworkTest : IDisposable
{
    readonly List<RoughLink> links = [];
    private protected readonly List<Peer> peers = [];

    private protected Peer Server { get; }

    protected NetworkTest()
    {
        Server = Join("server");
        Assert.True(Server.Within(() => Server.Network.StartServer(Settings)));
    }

    private protected static NetworkSettings Settings => new() { Schema = TestSchema.Table };

    Peer Join(string name)
    {
        var peer = new Peer(name);
        peers.Add(peer);
        return peer;
    }

    private protected Peer Client(string name, string? pass = null, RoughLink? link = null)
    {
        var client = Join(name);
        client.World.Run(() =>
        {
            client.Network.StartClient(Settings);
            Connect(client, pass ?? name, link);
        });
        return client;
    }

    private protected void Connect(Peer client, string pass, RoughLink? link = null)
    {
        var endPoint = link?.EndPoint ?? new IPEndPoint(IPAddress.Loopback, Server.Network.Port);
        var token = pass.Length > 0 ? new Pass { Name = pass } : null;
        client.World.Run(() => client.Network.Connect(endPoint, token, Server.Network.Key.Public));
    }

    private protected RoughLink Link(double loss, double delay = 0, double jitter = 0)
    {
        links.Add(new(Server.Network.Port, (ulong)links.Count + 1) { Loss = loss, Delay = delay, Jitter = jitter });
        return links[^1];
    }

    /// <summary>Steps all worlds as fast as they can: what is sent on a local socket is there at once.</summary>
    private protected void Step(int times = 1)
    {
        for (; times > 0; times--)
            foreach (var peer in peers) peer.World.Step();
    }

    /// <summary>Steps all worlds at the pace of real time, which rough links and lost packets need.</summary>
    private protected void Live(double seconds, Func<bool>? until = null)
    {
        var clock = Stopwatch.StartNew();
        for (var steps = 0; steps < seconds * 50 && until?.Invoke() != true; steps++)
        {
            Step();
            while (clock.Elapsed.TotalSeconds < steps * 0.02)
            {
                foreach (var link in links) link.Run();
                Thread.Sleep(1);
            }
        }
    }

    public void Dispose()
    {
        foreach (var peer in peers) peer.Dispose();
        foreach (var link in links) link.Dispose();
        GC.SuppressFinalize(this);
    }
}
