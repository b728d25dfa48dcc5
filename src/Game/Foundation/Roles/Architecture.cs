namespace GameArchitecture;

public enum Relationship { ServerClient, SinglePlayer }

/// <summary>
/// The part that this process plays: a player's client, the match's server, or both at once in a match against nobody
/// but the game itself. Asked anew each time, since it changes from match to match.
/// </summary>
public static class Architecture
{
    /// <summary>The connection id that stands for the player in a single-player match.</summary>
    public const int SinglePlayerID = 2;

    sealed class State
    {
        public Relationship relationship;
        public bool _forceServerMode;
    }

    static State Current => World.Current.Slot<State>();
    static bool IsServerPlatform => CommandLine.Current.IsDedicatedServer;

    public static Relationship CurrentRelationship
    {
        get => Current.relationship;
        set => Current.relationship = value;
    }

    public static bool IsServer => CurrentRelationship == Relationship.SinglePlayer || Network.Current.IsServer;

    public static bool IsClient => CurrentRelationship == Relationship.SinglePlayer || Network.Current.IsClient;

    public static bool IsSingleplayer => !IsServerPlatform
        && (CurrentRelationship == Relationship.SinglePlayer || Network.Current.IsSinglePlayer);

    public static bool IsStandaloneServer => Current._forceServerMode || IsServerPlatform
        || (Network.Current.IsServer && !IsSingleplayer);

    public static bool IsStandaloneClient => Network.Current.IsClient && !IsSingleplayer;

    public static int ConnectionID => IsSingleplayer ? SinglePlayerID : Network.Current.ConnectionId;

    /// <summary>Makes a server of a process that was not started as one.</summary>
    public static void ForceServerMode()
    {
        CurrentRelationship = Relationship.ServerClient;
        Current._forceServerMode = true;
    }
}
