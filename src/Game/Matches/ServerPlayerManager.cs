using InventorySystem;
using VelnorHttpService;

namespace GameCore.Multiplayer;

/// <summary>
/// The players of the match as the server knows them: the blue one first, then the red one or the bot.
/// </summary>
public sealed class ServerPlayerManager : PersistentAutoGlobalEventListenerSingleton<ServerPlayerManager>
{
    /// <summary>The bot's id, which is also its team.</summary>
    public const int PracticeDummyConnectionId = 3;

    public readonly List<PlayerInfo> playerInfos = [];
    public readonly List<ServerUserInfo> serverUserInfos = [];

    /// <summary>What the bot of the match plays with. Set it before the battle scene, and the bot is there.</summary>
    public BotProfile? CurrentBotProfile;

    /// <summary>Whom the bot plays against, as the backend knows the player; the bot is as good as that says.</summary>
    public UserGameStateDto? BotOpponentPlayer;

    public bool InMatchWithBot => playerInfos.Exists(static player => player.IsBot);

    public PlayerInfo? GetPlayerInfoByConnectionId(int id) => playerInfos.Find(player => player.Id == id);

    public ServerUserInfo? GetUserInfoByConnectionID(int id) => serverUserInfos.Find(user => user.ConnectionId == id);

    /// <summary>-1 when nobody has the id.</summary>
    public int IndexOfPlayer(int connectionId) => playerInfos.FindIndex(player => player.Id == connectionId);

    /// <summary>Forgets who played.</summary>
    public void ClearPlayerInfos() => playerInfos.Clear();
}

/// <summary>What the server has asked the backend about a human player.</summary>
public sealed class ServerUserInfo
{
    public long UserId;
    public int ConnectionId;
    public string UserMatchToken = "";
    public ServerPlayerInventory Inventory = new();

    /// <summary>The backend's ids of the cards that the player has brought.</summary>
    public List<string> Deck = [];

    /// <summary>Whether the player may play a card. While no deck is known, any card that is owned will do.</summary>
    public bool Holds(Card card) =>
        Deck.Count > 0 ? Deck.Contains(card.backendID) : Inventory.GetUserCardLevelByCardID(card.backendID) > 0;
}
