/// <summary>The players of a match, blue first, as the server tells them to the clients.</summary>
public sealed class GameInfo : Byteable<GameInfo>
{
    public List<PlayerInfo> PlayerInfos = [];

    public PlayerInfo? MyPlayerInfo => PlayerInfos.Find(player => player.IsMe);
    public PlayerInfo? EnemyPlayerInfo => PlayerInfos.Find(player => !player.IsMe);
    public PlayerInfo? WinnerPlayerInfo => PlayerInfos.Find(player => player.IsWinner);

    protected override void Fields(Packet packet) => PlayerInfos = packet.List(PlayerInfos, static (packet, player) =>
    {
        player ??= new();
        player.Fields(packet);
        return player;
    });

    public override string ToString() => string.Concat(PlayerInfos.Select(player => $"{player}\n"));
}

public sealed class PlayerInfo
{
    /// <summary>The player's connection id on the server, which is also the team of all that belongs to it.</summary>
    public int Id;

    /// <summary>The player's id in the backend.</summary>
    public long UserID;

    /// <summary>Known to the server only: a copy holds none.</summary>
    public string MatchToken = "";
    public string Name = "";
    public bool IsConnected = true;
    public bool LoadedGameScene;
    public int TotalCrownCount;
    public bool IsBot;

    /// <summary>Set by the client that receives the record.</summary>
    public bool IsMe;
    public bool IsWinner;
    public TeamStateInfo? TeamState;
    public int HighestTrophies;
    public int CurrentTrophies;
    public int XPPoint;
    public int Level;

    /// <summary>A copy to be sent. It shares the team's state, and has no match token.</summary>
    public PlayerInfo Clone()
    {
        var copy = (PlayerInfo)MemberwiseClone();
        copy.MatchToken = "";
        return copy;
    }

    internal void Fields(Packet packet)
    {
        Id = packet.Int(Id);
        UserID = packet.Long(UserID);
        MatchToken = packet.Text(MatchToken);
        Name = packet.Text(Name);
        IsConnected = packet.Flag(IsConnected);
        LoadedGameScene = packet.Flag(LoadedGameScene);
        TotalCrownCount = packet.Int(TotalCrownCount);
        IsBot = packet.Flag(IsBot);
        IsMe = packet.Flag(IsMe);
        IsWinner = packet.Flag(IsWinner);
        TeamState = packet.Flag(TeamState is not null) ? TeamState ?? new() : null;
        TeamState?.Fields(packet);
        HighestTrophies = packet.Int(HighestTrophies);
        CurrentTrophies = packet.Int(CurrentTrophies);
        XPPoint = packet.Int(XPPoint);
        Level = packet.Int(Level);
    }

    public override string ToString() => $"PlayerID: {Id}, Name: {Name}";
}

/// <summary>Which of a team's objectives stand.</summary>
public sealed class TeamStateInfo
{
    bool _isBaseAlive = true;

    public int NegativeXSideTowerAlive = 1;
    public int PositiveXSideTowerAlive = 1;
    public int UnitsDestroyed;

    /// <summary>A base that has fallen never stands again.</summary>
    public bool IsBaseAlive
    {
        get => _isBaseAlive;
        set => _isBaseAlive &= value;
    }

    public int AliveTowerCount => NegativeXSideTowerAlive + PositiveXSideTowerAlive;
    public int AliveObjectiveCount => AliveTowerCount + (IsBaseAlive ? 1 : 0);

    internal void Fields(Packet packet)
    {
        NegativeXSideTowerAlive = packet.Int(NegativeXSideTowerAlive);
        PositiveXSideTowerAlive = packet.Int(PositiveXSideTowerAlive);
        _isBaseAlive = packet.Flag(_isBaseAlive);
        UnitsDestroyed = packet.Int(UnitsDestroyed);
    }
}
