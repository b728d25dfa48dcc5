namespace GameCore.Multiplayer;

/// <summary>Passes the players' emotes on to everybody, and tells the bot of those of its opponent.</summary>
public sealed class ServerEmoteManager : AutoGlobalEventListenerSingleton<ServerEmoteManager>
{
    const double SecondsBetween = 0.25;

    readonly Dictionary<int, double> silentUntil = [];

    sealed class Subscribers
    {
        public event Action<int>? Received;
        public void Tell(int emote) => Received?.Invoke(emote);
    }

    /// <summary>A human has sent an emote.</summary>
    public static event Action<int> PlayerEmoteReceived
    {
        add => World.Current.Slot<Subscribers>().Received += value;
        remove => World.Current.Slot<Subscribers>().Received -= value;
    }

    public static void Server_SendEmote(int team, int emote)
    {
        if (Architecture.IsServer) ServerEmoteEvent.Post(team, emote);
    }

    /// <summary>An emote is its sender's, whatever the event says. Nobody taps faster than they are passed on.</summary>
    public override void OnEvent(ClientEmoteEvent evnt)
    {
        var (sender, now) = (evnt.RaisedBy?.Id ?? evnt.PlayerID, World.Time.RealNow);
        if (!Architecture.IsServer || now < silentUntil.GetValueOrDefault(sender)) return;
        silentUntil[sender] = now + SecondsBetween;
        Server_HandleClientEmotes(sender, evnt.EmoteID);
    }

    public void Server_HandleClientEmotes(int team, int emote)
    {
        Server_SendEmote(team, emote);
        if (ServerPlayerManager.Instance?.GetPlayerInfoByConnectionId(team) is { IsBot: false })
            World.Slot<Subscribers>().Tell(emote);
    }
}
