namespace GameCore.Multiplayer;

/// <summary>
/// The players of the match as the server knows them: the blue one first, then the red one or the bot. On a match server
/// it lets them in, learns from the backend what they own, and starts the match.
/// </summary>
public sealed partial class ServerPlayerManager : PersistentAutoGlobalEventListenerSingleton<ServerPlayerManager>
{
    /// <summary>The bot's id, which is also its team.</summary>
    public const int PracticeDummyConnectionId = 3;

    public readonly List<PlayerInfo> playerInfos = [];
    public readonly List<ServerUserInfo> serverUserInfos = [];

    /// <summary>What the bot of the match plays with. Set it before the battle scene, and the bot is there.</summary>
    public BotProfile? CurrentBotProfile;

    /// <summary>Whom the bot plays against, as the backend knows the player; the bot is as good as that says.</summary>
    public UserGameStateDto? BotOpponentPlayer;

    public bool InMatchWithBot => GetBotPlayerInfo() is not null;

    public PlayerInfo? GetPlayerInfoByConnectionId(int id) => playerInfos.Find(player => player.Id == id);

    public ServerUserInfo? GetUserInfoByConnectionID(int id) => serverUserInfos.Find(user => user.ConnectionId == id);

    public PlayerInfo? GetBotPlayerInfo() => playerInfos.Find(static player => player.IsBot);

    /// <summary>-1 when nobody has the id.</summary>
    public int IndexOfPlayer(int connectionId) => playerInfos.FindIndex(player => player.Id == connectionId);

    /// <summary>Forgets who played.</summary>
    public void ClearPlayerInfos()
    {
        ReservedSlotPlayerName = "";
        playerInfos.Clear();
    }

    /// <summary>What clients are told of the players.</summary>
    byte[] Record() => new GameInfo { PlayerInfos = playerInfos.ConvertAll(static player => player.Clone()) }.ToByteArray();

    static void Note(string line)
    {
        Log.Info($"ServerPlayerManager: {line}");
        CustomServerLogger.Log(line);
    }
}
