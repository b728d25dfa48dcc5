using DataManagement;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService.Velnor.CardService.Dto;

/// <summary>The card catalogue: the game's cards, joined by their names with what the backend knows of them.</summary>
public sealed class AllCardsList : AThirdPartyServiceController
{
    sealed class State
    {
        public AllCardsList? Instance;
        public Action? AllCardsLoaded;
    }

    static State Now => World.Current.Slot<State>();

    public static AllCardsList? Instance
    {
        get => Now.Instance.OrNone();
        set => Now.Instance = value;
    }

    /// <summary>Cards that players collect, in the collection's order.</summary>
    public List<Card> AllCards = [];

    /// <summary>Every card there is.</summary>
    public List<Card> CompleteList = [];

    /// <summary>Those that players may meet.</summary>
    public List<Card> ActiveCards => AllCards;

    /// <summary>Those that can be built on captured ground.</summary>
    public List<Card> CaptureAreaTowers => CompleteList.FindAll(static card => card.type == Card.CardType.Objective);

    /// <summary>The backend's records. Units that only others bring along have one too.</summary>
    public List<CardDto> AvailableCards = [];

    /// <summary>The records of cards that the game has.</summary>
    public Dictionary<CardDto, Card> CardsDictionary = [];

    Dictionary<string, CardDto> byName = [];

    /// <summary>The cards have been joined with what the backend knows of them.</summary>
    public static event Action AllCardsLoaded
    {
        add => Now.AllCardsLoaded += value;
        remove => Now.AllCardsLoaded -= value;
    }

    public static void OnAllCardsLoaded() => Now.AllCardsLoaded?.Invoke();

    /// <summary>The catalogue as the shipped tables have it, for a match that needs no backend.</summary>
    public static AllCardsList Of(GameTables tables)
    {
        var cards = tables.Cards.Select(row => new Card(row)).ToList();
        var catalogue = new AllCardsList
        {
            Name = nameof(AllCardsList), CompleteList = cards, AllCards = cards.FindAll(card => card.manaCost > 0),
        };
        catalogue.Join([.. tables.Catalogue]);
        return catalogue;
    }

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        Instance = this;
        if (ThirdPartyServiceManager.IsOnServerMode)
        {
            CurrentServiceState = ServiceState.Connected; // a match is played by the shipped tables
            return;
        }
        DataHandler.Instance.RequestAllCardsData(records =>
        {
            Join(records);
            CurrentServiceState = ServiceState.Connected;
            OnAllCardsLoaded();
        }, error =>
        {
            OnServiceFail(error.Error?.Message ?? "");
            CurrentServiceState = ServiceState.Failed;
        });
    }

    public override void OnServiceFail(string serviceError) =>
        Log.Info($"All Cards Service Manager Failed: {serviceError}");
    public override void OnServiceConnect() => Log.Info("All Cards Service Manager Connected");

    void Join(List<CardDto> records)
    {
        AvailableCards = records;
        byName = records.DistinctBy(static record => record.Name).ToDictionary(static record => record.Name, StringComparer.Ordinal);
        CardsDictionary = AllCards.Where(card => byName.ContainsKey(card.Name)).ToDictionary(card => byName[card.Name]);
    }

    public CardDto? GetCard(Card card) =>
        byName.GetValueOrDefault(card.Name) is { } record && GetCard(record) == card ? record : null;
    public Card? GetCard(CardDto cardDto) => CardsDictionary.GetValueOrDefault(cardDto);
    public Card? GetCard(string cardId) =>
        AvailableCards.Find(record => record.Id == cardId) is { } record ? GetCard(record) : null;

    public Card? GetCardByName(string cardName) => CompleteList.Find(card => card.Name == cardName);

    public Card? GetCardByBackendID(string cardID) => CompleteList.Find(card => card.backendID == cardID);

    public string? GetBackendIDOfCardByName(string cardName) => GetCardByName(cardName)?.backendID;

    /// <summary>The numbers of a unit by its name.</summary>
    public StatDefinition? GetStatDefinition(string unitName) =>
        byName.GetValueOrDefault(unitName)?.StatDefinitions;

    /// <summary>What the card's next level costs; none for one that can't be raised.</summary>
    public UpgradeRequirement? GetUpgradeRequirements(string unitName) =>
        byName.GetValueOrDefault(unitName)?.UpgradeRequirements
            .ElementAtOrDefault((InventoryManager.Instance?.GetCardLevel(unitName) ?? 0) - 1);

    /// <summary>
    /// Whether a card of the collection is in a deck. One that the backend doesn't know counts as if: nobody can add
    /// it.
    /// </summary>
    public bool CheckCardInDeck(List<string> cardIds, int index) =>
        GetCard(AllCards[index]) is not { } record || cardIds.Contains(record.Id);
}
