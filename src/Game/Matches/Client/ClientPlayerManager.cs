namespace GameCore.Multiplayer;

/// <summary>The players of the match as this client knows them.</summary>
public static class ClientPlayerManager
{
    sealed class State
    {
        public List<PlayerInfo> PlayerInfos = [];
        public IReadOnlyList<Card> Deck = [];
    }

    public static List<PlayerInfo> PlayerInfos
    {
        get => World.Current.Slot<State>().PlayerInfos;
        set => World.Current.Slot<State>().PlayerInfos = value;
    }

    /// <summary>Takes over what the server says of the players.</summary>
    public static void Apply(GameInfo info)
    {
        foreach (var player in info.PlayerInfos) player.IsMe = player.Id == Architecture.ConnectionID;
        PlayerInfos = info.PlayerInfos;
    }

    /// <summary>The cards that the player brings to the match.</summary>
    public static IReadOnlyList<Card> Deck
    {
        get => World.Current.Slot<State>().Deck;
        set => World.Current.Slot<State>().Deck = value;
    }

    /// <summary>None before the list has arrived.</summary>
    public static PlayerInfo? MyPlayerInfo => PlayerInfos.Find(static player => player.IsMe);
    public static PlayerInfo? EnemyPlayerInfo => PlayerInfos.Find(static player => !player.IsMe);

    public static void ClearPlayerInfos() => PlayerInfos = [];

    /// <summary>The second player sees the field from the other side.</summary>
    public static bool IsPlayer2 => PlayerInfos is [_, { IsMe: true }];
}
