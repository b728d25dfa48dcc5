namespace GameCore.Multiplayer;

/// <summary>Sends the player's emotes to the server, and hands out those that it passes on.</summary>
public sealed class ClientEmoteManager : AutoGlobalEventListenerSingleton<ClientEmoteManager>
{
    public delegate void EmoteHandler(int senderPlayer, int receivedEmote);

    sealed class State
    {
        public event EmoteHandler? Received;
        public void Tell(int sender, int emote) => Received?.Invoke(sender, emote);
    }

    /// <summary>Someone has sent an emote: the sender's team, and the emote's id.</summary>
    public static event EmoteHandler OnEmoteReceived_Client
    {
        add => World.Current.Slot<State>().Received += value;
        remove => World.Current.Slot<State>().Received -= value;
    }

    public void Client_SendEmote(int team, int sentEmote)
    {
        if (!Architecture.IsClient) return;
        var emote = ClientEmoteEvent.Create();
        (emote.PlayerID, emote.EmoteID) = (team, sentEmote);
        emote.Send();
    }

    public override void OnEvent(ServerEmoteEvent evnt)
    {
        if (Architecture.IsClient) Client_HandleIncomingEmotes(evnt.PlayerID, evnt.EmoteID);
    }

    public void Client_HandleIncomingEmotes(int senderPlayer, int receivedEmote) =>
        World.Slot<State>().Tell(senderPlayer, receivedEmote);
}
