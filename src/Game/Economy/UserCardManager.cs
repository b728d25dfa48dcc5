using DataManagement;
using GameCore.Tutorial;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;

/// <summary>Where the player stands, and the decks. Read anew whenever the inventory has changed.</summary>
public sealed class UserCardManager : AThirdPartyServiceController
{
    sealed class State
    {
        public UserCardManager? Instance;
    }

    public static UserCardManager? Instance
    {
        get => World.Current.Slot<State>().Instance.OrNone();
        set => World.Current.Slot<State>().Instance = value;
    }

    public UserGameStateDto? GameState { get; private set; }

    /// <summary>The player's state has been read.</summary>
    public event Action? GameStateChanged;

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        if (Instance != this
            && InventoryManager.Instance is { } inventory) inventory.OnChangeInventory += LoadUserDecks;
        Instance = this;
        LoadUserDecks();
    }

    public override void OnServiceFail(string serviceError) =>
        Log.Info($"User Card Service Manager Failed: {serviceError}");
    public override void OnServiceConnect() => Log.Info("User Card Service Manager Connected");

    public void LoadUserDecks()
    {
        var loaded = new TaskCompletionSource();
        ThirdPartyServiceManager.TutorialCheckerCallback = TutorialManager.CheckTutorialAndEnter;
        ThirdPartyServiceManager.ProfileLoaderTask = loaded.Task;
        DataHandler.Instance.RequestUserGameState(state =>
        {
            GameState = state;
            TutorialManager.CurrentTutorial = state.CurrentTutorial;
            RuntimeData.Instance!.Name = state.Name ?? "";
            CurrentServiceState = ServiceState.Connected;
            loaded.SetResult();
            GameStateChanged?.Invoke();
        }, error =>
        {
            OnServiceFail(error.Error?.Message ?? "");
            if (CurrentServiceState == ServiceState.Waiting) CurrentServiceState = ServiceState.Failed;
            loaded.SetResult(); // whoever waits goes on with what was known before
        });
    }

    /// <summary>The cards that the player plays with, in the deck's order.</summary>
    public List<Card> GetChosenDeck() =>
        [.. (GameState?.Decks.Find(deck => deck.IsActive)?.CardIds ?? []).Select(id =>
            AllCardsList.Instance?.GetCardByBackendID(id)).OfType<Card>()];
}
