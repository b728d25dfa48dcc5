/*
 * Relays emotes on the server. OnEvent takes a client's event, posts it again as a
 * ServerEmoteEvent, then tells the subscribers of PlayerEmoteReceived. Those live in the current
 * world's slot, so subscribing and unsubscribing must happen in the same world.
 */
using GameArchitecture;

namespace GameCore.Multiplayer;

/// <summary>Passes on what players say, and lets the bot hear its opponent.</summary>
public sealed class ServerEmoteManager : AutoGlobalEventListenerSingleton<ServerEmoteManager>
{
    sealed class State
    {
        public Action<int>? PlayerEmoteReceived;
    }

    /// <summary>A person has said something: tells the emote's id.</summary>
    public static event Action<int> PlayerEmoteReceived
    {
        add => World.Current.Slot<State>().PlayerEmoteReceived += value;
        remove => World.Current.Slot<State>().PlayerEmoteReceived -= value;
    }

    public static void Server_SendEmote(int team, int emote)
    {
        if (Architecture.IsServer) ServerEmoteEvent.Post(team, emote);
    }

    public override void OnEvent(ClientEmoteEvent evnt)
    {
        if (Architecture.IsServer) Server_HandleClientEmotes(evnt.PlayerID, evnt.EmoteID);
    }

    static void Server_HandleClientEmotes(int team, int emote)
    {
        Server_SendEmote(team, emote);
        // The connection id serves as the team number; an emote from a bot, or from an id without
        // player info, is posted but not announced.
        if (ServerPlayerManager.Instance?.GetPlayerInfoByConnectionId(team) is { IsBot: false })
            World.Current.Slot<State>().PlayerEmoteReceived?.Invoke(emote);
    }
}
