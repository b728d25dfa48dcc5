namespace GameCore.Bots;

/// <summary>
/// How well each card answers each other one, from 0 (not at all) to 1 (fully). `workbench counters` writes the table.
/// </summary>
public sealed class CardCounterMatrix : ScriptableSingleton<CardCounterMatrix>
{
    public const float Unknown = 0.5f;

    /// <summary>Towers as columns: the side towers and the main base.</summary>
    public const string SideTower = "SideTower", BaseTower = "BaseTower";

    /// <summary>The cards that are answered, in the order in which the rows have their values.</summary>
    public List<string> Columns = [];

    /// <summary>By the card that answers, in hundredths.</summary>
    public Dictionary<string, int[]> Rows = [];

    Dictionary<string, int>? places;

    /// <summary>None for a pair that the table doesn't know.</summary>
    public float? this[string card, string against]
    {
        get
        {
            places ??= Columns.Index().ToDictionary(static column => column.Item, static column => column.Index);
            return Rows.TryGetValue(card, out var row) && places.TryGetValue(against, out var place) && place < row.Length
                ? row[place] / 100f : null;
        }
    }

    /// <summary>All that a card may have to answer.</summary>
    public static IEnumerable<string> ColumnsOf(AllCardsList cards) =>
        cards.CompleteList.Select(static card => card.Name).Concat([SideTower, BaseTower]);

    public IEnumerable<string> Check(AllCardsList cards)
    {
        foreach (var card in cards.AllCards)
            if (!Rows.ContainsKey(card.Name)) yield return $"The counter table has no row for {card}.";
        foreach (var column in ColumnsOf(cards).Except(Columns)) yield return $"The counter table has no column for {column}.";
        foreach (var (card, row) in Rows)
            if (row.Length != Columns.Count || row.Any(static value => value is < 0 or > 100))
                yield return $"The counter table's row for {card} is broken.";
    }
}
