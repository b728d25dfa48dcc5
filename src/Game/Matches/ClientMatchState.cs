namespace GameCore.Multiplayer;

/// <summary>The players of the match as this client knows them.</summary>
public static class ClientPlayerManager
{
    sealed class State
    {
        public List<PlayerInfo> PlayerInfos = [];
    }

    public static List<PlayerInfo> PlayerInfos
    {
        get => World.Current.Slot<State>().PlayerInfos;
        set => World.Current.Slot<State>().PlayerInfos = value;
    }

    /// <summary>None before the list has arrived.</summary>
    public static PlayerInfo? MyPlayerInfo => PlayerInfos.Find(static player => player.IsMe);
    public static PlayerInfo? EnemyPlayerInfo => PlayerInfos.Find(static player => !player.IsMe);

    /// <summary>The second player sees the field from the other side.</summary>
    public static bool IsPlayer2 => PlayerInfos.FindIndex(static player => player.IsMe) == 1;
}

/// <summary>How the running match stands.</summary>
public static class ClientMatchManager
{
    sealed class State
    {
        public bool IsBaseAlive = true;
        public RoundStatus StatusOfRound;
    }

    /// <summary>Whether the last one who died was no main base.</summary>
    public static bool IsBaseAlive
    {
        get => World.Current.Slot<State>().IsBaseAlive;
        set => World.Current.Slot<State>().IsBaseAlive = value;
    }

    public static RoundStatus StatusOfRound
    {
        get => World.Current.Slot<State>().StatusOfRound;
        set => World.Current.Slot<State>().StatusOfRound = value;
    }
}
