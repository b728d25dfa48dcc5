namespace Backend.Economy;

/// <summary>Begins what changes the belongings of players, and knows what has been done already.</summary>
sealed class Deeds(BackendDb db, GameTables tables, TimeProvider time)
{
    /// <summary>One moment for the whole request: nothing falls between two days.</summary>
    public DateTime Now { get; } = time.GetUtcNow().UtcDateTime;

    /// <summary>Begins something that a player can do once. The name says what: "road/150".</summary>
    public async Task<Deed> Begin(Player player, string name) =>
        await db.Ledger.AnyAsync(line => line.PlayerId == player.Id && line.Deed == name)
            ? throw new Refusal(ErrorCode.AlreadyTaken)
            : new(player, name, db, tables, Now);

    /// <summary>The deeds of a player in a folder, such as "road/".</summary>
    public async Task<HashSet<string>> Done(long player, string folder)
    {
        // The index finds a range, not a beginning: "0" comes right after "/".
        var end = folder[..^1] + "0";
        var lines = db.Ledger.Where(line => line.PlayerId == player
            && string.Compare(line.Deed, folder) > 0 && string.Compare(line.Deed, end) < 0);
        return [.. await lines.Select(line => line.Deed).ToListAsync()];
    }
}
