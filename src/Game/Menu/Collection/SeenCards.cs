namespace GameCore.UI;

/// <summary>The cards that the player has looked at, so that those he has found since then stand out.</summary>
public sealed class SeenCards : Saveable<SeenCards>
{
    public HashSet<string> Names = [];

    static IEnumerable<string> Owned => CardsList.Instance.AllCardsList.AllCards
        .Where(static card => UserCardManager.Instance?.NumberOfCardsInInventory(card) >= 0).Select(static card => card.Name);

    public static bool IsNew(Card card) => !Data.Names.Contains(card.Name);

    /// <summary>Nothing is new to somebody who sees his first cards.</summary>
    public static void Begin()
    {
        if (Data.Names.Count == 0) SeeAll();
    }

    public static void SeeAll()
    {
        var known = Data.Names.Count;
        Data.Names.UnionWith(Owned);
        if (Data.Names.Count > known) Data.Save();
    }
}
