using GameCore.ProfileSystem;
using GameCore.Tutorial;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService.Velnor.InventoryService.Dto;

/// <summary>The player's decks, and how far his cards have come. The state is read anew whenever the inventory has changed.</summary>
public sealed partial class UserCardManager : AThirdPartyServiceController
{
    public const int TopLevel = Levels.Highest;

    sealed class State
    {
        public UserCardManager? Instance;
    }

    public static UserCardManager? Instance
    {
        get => World.Current.Slot<State>().Instance.OrNone();
        set => World.Current.Slot<State>().Instance = value;
    }

    static InventoryManager? Inventory => InventoryManager.Instance;

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        if (Instance != this && Inventory is { } inventory) inventory.OnChangeInventory += LoadUserDecks;
        Instance = this;
        LoadUserDecks();
    }

    public override void OnServiceFail(string serviceError) => Log.Info($"Deck Service Manager Failed: {serviceError}");
    public override void OnServiceConnect() => Log.Info("Deck Service Manager Connected");

    public void LoadUserDecks()
    {
        ThirdPartyServiceManager.TutorialCheckerCallback = TutorialManager.CheckTutorialAndEnter;
        ThirdPartyServiceManager.ProfileLoaderTask = Load();
    }

    /// <summary>Without an answer, whoever waits for it goes on with what was known before.</summary>
    async Task Load()
    {
        if (await ProfileManager.Instance.Refresh())
        {
            RuntimeData.Instance!.Name = ProfileManager.Instance.UserGameStateDto?.Name ?? "";
            CurrentServiceState = ServiceState.Connected;
            return;
        }
        OnServiceFail("no answer");
        if (CurrentServiceState == ServiceState.Waiting) CurrentServiceState = ServiceState.Failed;
    }

    /// <summary>0 for a card that the player doesn't own.</summary>
    public int LevelOfCard(Card card) => Inventory?.GetCardLevel(card.Name) ?? 0;

    /// <summary>Copies beyond the first; -1 for a card that the player doesn't own.</summary>
    public int NumberOfCardsInInventory(Card card) => Inventory?.GetCardCount(card.Name) ?? -1;

    public int UnlockedCardsCount() => AllCardsList.Instance?.AllCards.Count(card => NumberOfCardsInInventory(card) >= 0) ?? 0;

    /// <summary>Whether there are copies and coins for the next level. One that can't be had costs 1 and 1.</summary>
    public bool CanUpgradeCard(
        Card card, out int goldNeededToUpgrade, out int cardsNeededToUpgrade, out bool goldEnough, out bool cardsEnough)
    {
        var price = NextLevelOf(card);
        (goldNeededToUpgrade, cardsNeededToUpgrade) = ((int)(price?.CoinCount ?? 1), price?.CardCount ?? 1);
        goldEnough = price is not null && Inventory!.GetItemCount(ItemType.Coin) >= price.CoinCount;
        cardsEnough = price is not null && NumberOfCardsInInventory(card) >= price.CardCount;
        return goldEnough && cardsEnough;
    }

    /// <summary>Whether there are copies for the next level.</summary>
    public bool ShowUpgradeCard(Card card, out int cardsNeededToUpgrade, out bool cardsEnough)
    {
        CanUpgradeCard(card, out _, out cardsNeededToUpgrade, out _, out cardsEnough);
        return cardsEnough;
    }

    VelnorHttpService.Velnor.CardService.Dto.UpgradeRequirement? NextLevelOf(Card card) =>
        LevelOfCard(card) is > 0 and < TopLevel ? AllCardsList.Instance?.GetUpgradeRequirements(card.Name) : null;

    /// <summary>Tells whether the card has risen: only the backend grants a level.</summary>
    /// <exception cref="Refusal">It has said why not.</exception>
    public async Task<bool> UpgradeCard(Card card)
    {
        if (!CanUpgradeCard(card, out _, out _, out _, out _)) return false;
        var before = LevelOfCard(card);
        var reply = await Inventory!.UpgradeCard(card.Name);
        if (LevelOfCard(card) == before) reply.OrRefuse();
        return LevelOfCard(card) > before;
    }
}
