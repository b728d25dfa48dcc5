using InventorySystem;

namespace GameCore.Multiplayer;

/// <summary>What the server has asked the backend about a human player.</summary>
public sealed class ServerUserInfo
{
    public long UserId;
    public int ConnectionId;

    /// <summary>The match has begun without the player, who is connected but was never ready.</summary>
    public bool IsOverdue;

    /// <summary>Stands for the player when the match is recorded.</summary>
    public string UserMatchToken = "";
    public ServerPlayerInventory Inventory = new();
    public UserGameStateDto? GameState;

    /// <summary>The backend's ids of the cards that the player has brought.</summary>
    public List<string> Deck = [];

    /// <summary>
    /// What the player holds, as far as the deck is known. It is dealt by chance, once for the match: of anything that the
    /// player knows beforehand he could try many, until the cards are good.
    /// </summary>
    public DealtHand? Hand => Deck.Count == 0 ? null : field ??= DealtHand.Deal(
        AllCardsList.Instance!.AllCards.FindAll(card => Deck.Contains(card.backendID)), World.Current.Random);

    /// <summary>Ends when the backend has told all of it, and says whether it has.</summary>
    public Task<bool> Data = Task.FromResult(true);

    public int UserHighestTrophies => (int)(GameState?.HighestScore ?? 0);
    public int UserCurrentTrophies => (int)(GameState?.TrophyScore ?? 0);

    /// <summary>Whether the player may bring a card. While no deck is known, any card that is owned will do.</summary>
    public bool Brings(Card card) =>
        Deck.Count > 0 ? Deck.Contains(card.backendID) : Inventory.GetUserCardLevelByCardID(card.backendID) > 0;
}
