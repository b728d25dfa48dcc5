using System.Text.Json;

namespace GameCore.Multiplayer;

/// <summary>Tells the backend how this server is doing, and does what the backend asks.</summary>
public sealed class SessionPublisher : GlobalEventListener, ISessionDirectory
{
    const double HeartbeatSeconds = 1, PatienceSeconds = 5;

    readonly string id = Guid.NewGuid().ToString("N");
    ServerLine? line;
    double heard;

    protected override void OnStartDone()
    {
        if (line is not null) return;
        Network.Current.Sessions.Directory = this;
        heard = World.Time.RealNow;
        line = new(OnOpened, Obey);
        line.Run();
        StartRoutine(Live());
    }

    protected override void OnDestroyed() => line?.Dispose();

    /// <summary>Without a backend nobody finds an idle server: it ends. A match goes on.</summary>
    IEnumerator<Wait> Live()
    {
        while (true)
        {
            yield return Wait.RealSeconds(HeartbeatSeconds);
            if (line!.IsOpen) heard = World.Time.RealNow;
            line.Send(new ServerHeartbeat());
            if (World.Time.RealNow - heard < PatienceSeconds || Network.Current.Connections.Count > 0) continue;
            Log.Info("The backend is gone, and so is this server.");
            World.Quit();
            yield break;
        }
    }

    // ---- What the backend hears ----

    void OnOpened()
    {
        var network = Network.Current;
        line!.Send(new ServerRegister(
            id, RuntimeData.Instance!.Name, network.Port, MatchmakingManager.CurrentPlayfabRegion,
            GeneralSettings.Instance.ServerIdleTimeout, Convert.ToBase64String(network.Key.Public)));
        Tell();
    }

    public Task<bool> Publish(NetworkSession session)
    {
        Tell();
        return Task.FromResult(true); // when there is no line now, the next one begins with it
    }

    protected override void OnConnected(Connection connection) => Tell();
    protected override void OnDisconnected(Connection connection) => Tell();

    void Tell()
    {
        var network = Network.Current;
        if (network.Sessions.Own is not { } session) return;
        line!.Send(new ServerSession(session.HostName, session.IsOpen, session.IsVisible,
            network.Connections.Count + 1, network.Settings.ConnectionLimit,
            session.Properties.ToDictionary(own => own.Key, own => JsonSerializer.SerializeToElement(own.Value)))
        {
            Players = [.. network.Connections.Select(static one => one.ConnectToken).OfType<PlayerConnectToken>()
                .Select(static token => AccessTokens.Verify(token.UserTokenData)?.sub).OfType<long>()],
            Overdue = ServerPlayerManager.Instance?.serverUserInfos.FindAll(static user => user.IsOverdue).ConvertAll(static user => user.UserId),
        });
    }

    // ---- What it asks ----

    void Obey(ServerOrder order)
    {
        var allocation = ServerAllocation.Current;
        switch (order)
        {
            case AllocateServer match:
                var isBusy = allocation.Match is not null || Network.Current is
                    not { Connections.Count: 0, Sessions.Own.IsOpen: true };
                if (!isBusy) allocation.Match = match;
                line!.Send(new ServerAnswer(match.MatchId, isBusy));
                break;
            case ReleaseServer release when release.MatchId == allocation.Match?.MatchId:
                allocation.Match = null;
                break;
            case StopServer:
                World.Quit();
                break;
        }
    }
}
