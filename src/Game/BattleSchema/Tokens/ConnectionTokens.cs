/// <summary>A client's request to be let in. It travels sealed, and its text shows no secret.</summary>
public sealed class PlayerConnectToken : ProtocolToken
{
    /// <summary>The match token from the backend.</summary>
    public string MatchTokenData { get; set; } = "";
    public string PlayerName { get; set; } = "";

    /// <summary>The backend's access token, by which the server knows who it is.</summary>
    public string UserTokenData { get; set; } = "";
    public bool WantsToPlayWithBot { get; set; }
    public int MatchedMapIndex { get; set; }
    public int UserHighestTrophies { get; set; }
    public int UserCurrentTrophies { get; set; }
    public int UserGameMode { get; set; }

    protected override void Fields(Packet packet)
    {
        MatchTokenData = packet.Text(MatchTokenData);
        PlayerName = packet.Text(PlayerName);
        UserTokenData = packet.Text(UserTokenData);
        WantsToPlayWithBot = packet.Flag(WantsToPlayWithBot);
        MatchedMapIndex = packet.Int(MatchedMapIndex);
        UserHighestTrophies = packet.Int(UserHighestTrophies);
        UserCurrentTrophies = packet.Int(UserCurrentTrophies);
        UserGameMode = packet.Int(UserGameMode);
    }

    public override string ToString() => $"PlayerName: {PlayerName}";
}

public sealed class PlayerAcceptToken : ProtocolToken
{
    public string data = "AcceptTokenData";
    public string playerName = "";

    protected override void Fields(Packet packet)
    {
        data = packet.Text(data);
        playerName = packet.Text(playerName);
    }
}

public sealed class ConnectionRefuseToken : ProtocolToken
{
    /// <summary>In plain words.</summary>
    public string RefuseReason = "";

    protected override void Fields(Packet packet) => RefuseReason = packet.Text(RefuseReason);
}
