using GameCore.Multiplayer;

/// <summary>The card catalogue.</summary>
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

    public List<Card> AllCards = [], Towers = [], CaptureAreaTowers = [];

    /// <summary>The cards have been joined with what the backend knows of them.</summary>
    public static event Action AllCardsLoaded
    {
        add => Now.AllCardsLoaded += value;
        remove => Now.AllCardsLoaded -= value;
    }

    public static void OnAllCardsLoaded() => Now.AllCardsLoaded?.Invoke();
}
