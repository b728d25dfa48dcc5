using GameCore.Multiplayer;
using GameData;
using VelnorHttpService.Velnor.CardService.Dto;

/// <summary>The card catalogue: the game's cards, joined by their names with what the backend knows of them.</summary>
public sealed class AllCardsList : Asset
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
    public List<Card> Towers = [], CaptureAreaTowers = [];

    /// <summary>The backend's records. Units that only others bring along have one too.</summary>
    public List<CardDto> AvailableCards = [];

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
        return new()
        {
            Name = nameof(AllCardsList),
            CompleteList = cards,
            AllCards = cards.FindAll(card => card.manaCost > 0),
            AvailableCards = [.. tables.Catalogue],
        };
    }

    public Card? GetCardByName(string cardName) => CompleteList.Find(card => card.Name == cardName);

    public Card? GetCardByBackendID(string cardID) => CompleteList.Find(card => card.backendID == cardID);

    public string? GetBackendIDOfCardByName(string cardName) => GetCardByName(cardName)?.backendID;

    /// <summary>The numbers of a unit by its name.</summary>
    public StatDefinition? GetStatDefinition(string unitName) =>
        AvailableCards.Find(card => card.Name == unitName)?.StatDefinitions;
}
