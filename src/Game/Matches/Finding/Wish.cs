namespace GameCore.Multiplayer;

/// <summary>What a player has asked for. A search keeps to it, whoever asks for something else meanwhile.</summary>
/// <param name="Road">How the search goes about it.</param>
/// <param name="FriendToken">Stands for the battle that a friend has agreed to; none for any opponent.</param>
/// <param name="Map">The map of a running match that the player returns to.</param>
public sealed record Wish(GameMode Mode, MatchmakingMode Road = MatchmakingMode.PlayfabMatchmaking, string? FriendToken = null, int Map = 0)
{
    public bool IsFriendly => FriendToken is not null;
    public bool IsReturn => Road == MatchmakingMode.Reconnection;
}
