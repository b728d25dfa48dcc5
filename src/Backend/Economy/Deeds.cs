using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Economy;

/// <summary>Begins what changes the belongings of players, and knows what has been done already.</summary>
sealed class Deeds(BackendDb db, GameTables tables, TimeProvider time)
{
    /// <summary>One moment for the whole request: nothing falls between two days.</summary>
    public DateTime Now { get; } = time.GetUtcNow().UtcDateTime;

    /// <summary>Begins something that a player can do once. The name says what: "road/150".</summary>
    public async Task<Deed> Begin(Player player, string name) =>
        await IsDone(player.Id, name)
            ? throw new Refusal(ErrorCode.AlreadyTaken)
            : new(player, name, db, tables, Now);

    /// <summary>Gives something that a player can claim once. Whoever asks again, because the answer got lost, is told the same.</summary>
    public async Task<List<ObtainableItem>> Once(
        Player player, string name, Func<Deed, Task<List<ObtainableItem>>> give)
    {
        var lines = await db.Ledger.AsNoTracking()
            .Where(line => line.PlayerId == player.Id && line.Deed == name).ToListAsync();
        return lines.Count == 0 ? await give(new(player, name, db, tables, Now))
            : tables.InOrder(lines.Where(line => line.Change > 0).Select(Told).OfType<ObtainableItem>());
    }

    /// <summary>What a line of the ledger gave; nothing when it is of another kind.</summary>
    ObtainableItem? Told(LedgerLine line) => line.Item switch
    {
        "coin" => new() { Type = ItemType.Coin, Amount = line.Change },
        "gem" => new() { Type = ItemType.Gem, Amount = line.Change },
        _ when tables.CardById(line.Item) is not null =>
            new() { Type = ItemType.Card, ItemId = Guid.Parse(line.Item), Amount = line.Change },
        _ => null,
    };

    public Task<bool> IsDone(long player, string name) =>
        db.Ledger.AnyAsync(line => line.PlayerId == player && line.Deed == name);

    /// <summary>The deeds of a player in a folder, such as "road/".</summary>
    public async Task<HashSet<string>> Done(long player, string folder) => [.. (await Given(player, folder)).Select(static deed => deed.Key)];

    /// <summary>The same with the items that each of them changed.</summary>
    public async Task<ILookup<string, string>> Given(long player, string folder)
    {
        // The index finds a range, not a beginning: "0" comes right after "/".
        var end = folder[..^1] + "0";
        var lines = db.Ledger.Where(line => line.PlayerId == player
            && string.Compare(line.Deed, folder) > 0 && string.Compare(line.Deed, end) < 0);
        return (await lines.Select(line => new { line.Deed, line.Item }).ToListAsync()).ToLookup(line => line.Deed, line => line.Item);
    }
}
