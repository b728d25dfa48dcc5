namespace GameCore.Multiplayer;

/// <summary>
/// For whom the backend keeps this server. Ask once a player's token is verified: without an allocation anybody may
/// come.
/// </summary>
public sealed class ServerAllocation
{
    public static ServerAllocation Current => World.Current.Slot<ServerAllocation>();

    public AllocateServer? Match { get; set; }

    public bool Admits(long userId) => Match is null || Match.UserIds.Contains(userId);

    /// <summary>A friendly match changes no trophies.</summary>
    public bool IsFriendly => Match is { IsFriendly: true };
}
