namespace GameCore.Multiplayer;

/// <summary>Who sees this server, and who may come.</summary>
public sealed partial class ServerPlayerManager
{
    /// <summary>The player whose place in the running match is kept; empty for none.</summary>
    public static string ReservedSlotPlayerName
    {
        get => World.Current.Slot<Reservation>().Name;
        set => World.Current.Slot<Reservation>().Name = value;
    }

    sealed class Reservation
    {
        public string Name = "";
    }

    /// <summary>The match on this server is over, so nobody may come any more.</summary>
    public static bool IsSessionEnded =>
        Network.Current.Sessions.Own?.Properties.GetValueOrDefault(SessionProperties.Ended) is true;

    public void OpenServerToPlayers() => _ = Network.Current.Sessions.Update(isOpen: true, isVisible: true);

    /// <summary>The players are complete: nobody else finds the server.</summary>
    public void MakeRoomPrivate() => _ = Network.Current.Sessions.Update(
        isOpen: false, isVisible: false, [new(SessionProperties.Ended, false)]);

    /// <summary>Lists the running match again, for the one player who dropped out of it.</summary>
    public void ReserveSlotToPlayer(string playerName)
    {
        ReservedSlotPlayerName = playerName;
        _ = Network.Current.Sessions.Update(
            isOpen: true, isVisible: true, [new(SessionProperties.SlotReservedToPlayer, playerName)]);
    }
}
