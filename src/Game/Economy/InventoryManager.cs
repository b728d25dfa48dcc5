using DataManagement;
using ThirdPartyServiceSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

/// <summary>
/// The player's coins, gems and cards, as the backend keeps them. Nothing is changed here: whoever has changed
/// something there has the inventory read anew.
/// </summary>
public sealed class InventoryManager : AThirdPartyServiceController
{
    const double ShortestPause = 1, LongestPause = 30;

    sealed class State
    {
        public InventoryManager? Instance;
        public Task InventoryLoadingTask = Task.CompletedTask;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>The current inventory; none before the player is signed in.</summary>
    public static InventoryManager? Instance
    {
        get => Now.Instance.OrNone();
        set => Now.Instance = value;
    }

    /// <summary>The load that was started last.</summary>
    public static Task InventoryLoadingTask => Now.InventoryLoadingTask;

    List<InventoryDto>? _inventoryDto;
    Dictionary<string, InventoryDto> _inventoryCardDto = [];
    int loadsBegun, newestLoad;

    public event Action? OnChangeInventory, OnUpgradeSuccess;

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        Instance = this;
        UpdateInventory();
    }

    public override void OnServiceFail(string serviceError) =>
        Log.Info($"Inventory Service Manager Failed: {serviceError}");
    public override void OnServiceConnect() => Log.Info("Inventory Service Manager Connected");

    /// <summary>
    /// Reads the inventory anew. A failure stops the start of the game; later the old one stays until the backend answers.
    /// </summary>
    public async void UpdateInventory()
    {
        var world = World.Current;
        for (var pause = ShortestPause; ; pause = Math.Min(2 * pause, LongestPause))
        {
            var loading = Now.InventoryLoadingTask = LoadInventoryDataAsync();
            try
            {
                await loading;
                return;
            }
            catch (IOException error)
            {
                OnServiceFail(error.Message);
            }
            if (CurrentServiceState == ServiceState.Waiting) CurrentServiceState = ServiceState.Failed;
            if (CurrentServiceState != ServiceState.Connected) return;
            await world.Scheduler.Delay(pause, realTime: true);
            if (Now.InventoryLoadingTask != loading) return; // somebody else has asked meanwhile
        }
    }

    /// <summary>An answer that comes after that to a later question is out of date, and left aside.</summary>
    /// <exception cref="IOException">The backend has not told.</exception>
    public async Task LoadInventoryDataAsync()
    {
        var load = ++loadsBegun;
        var (items, cards) = (DataHandler.Instance.RequestInventoryData(), DataHandler.Instance.RequestInventoryCardData());
        var (itemsNow, cardsNow) = (Told(await items).Items, Told(await cards));
        if (load > newestLoad)
        {
            newestLoad = load;
            Take(itemsNow, cardsNow);
        }
        CurrentServiceState = ServiceState.Connected;
    }

    public void Take(List<InventoryDto> items, List<InventoryDto> cards)
    {
        _inventoryDto = items;
        _inventoryCardDto = cards.DistinctBy(static item => item.Card?.Name ?? "")
            .ToDictionary(static item => item.Card?.Name ?? "", StringComparer.Ordinal);
        OnChangeInventory?.Invoke();
    }

    static T Told<T>(
        HttpResultDto<T> reply) where T : class => reply.Result ?? throw new IOException(reply.Error?.Message);

    /// <summary>How many coins or gems there are.</summary>
    public long GetItemCount(ItemType itemType)
    {
        if (_inventoryDto is null && Now.InventoryLoadingTask.IsCompleted) UpdateInventory();
        if (itemType is ItemType.Gem or ItemType.Coin) return _inventoryDto?.Find(item => item.ItemType == itemType)?.Amount ?? 0;
        AnalyticManager.HandleNetworkError("GetItemCount-Default"); // nothing else is counted here: a fault of whoever asks
        return 0;
    }

    public InventoryDto? GetCard(string itemName) => _inventoryCardDto.GetValueOrDefault(itemName);

    /// <summary>0 for a card that the player doesn't own.</summary>
    public int GetCardLevel(string itemName) => GetCard(itemName)?.Level ?? 0;

    /// <summary>Copies beyond the first; -1 for a card that the player doesn't own.</summary>
    public int GetCardCount(string itemName) => (int)(GetCard(itemName)?.Amount ?? 0) - 1;

    /// <summary>What the player learns by raising the card once more.</summary>
    public long GetUpgradeCardExp(string itemName) => GetCard(itemName)?.NextLevelExp ?? 0;

    /// <summary>Asks for the card's next level. The inventory shows whether it was granted, also when the answer was lost.</summary>
    public async Task<HttpResultDto<InventoryDto>> UpgradeCard(string cardName)
    {
        var before = GetCard(cardName) ?? throw new InvalidOperationException($"The player has no {cardName}.");
        var reply = await Ask.UntilAnswered(() => DataHandler.Instance.RequestCardUpgrade(before));
        if (reply.Result is { } risen) _inventoryCardDto[cardName] = risen;
        try
        {
            await LoadInventoryDataAsync();
        }
        catch (IOException)
        {
            OnChangeInventory?.Invoke(); // the card has risen; what is left of the coins follows
            UpdateInventory();
        }
        if (GetCardLevel(cardName) > before.Level) OnUpgradeSuccess?.Invoke();
        return reply;
    }
}
