namespace Backend.Social;

/// <summary>Messages to one player, however they are shown.</summary>
static class Letters
{
    /// <summary>A page of those that have not been thrown away, the newest first.</summary>
    public static async Task<PagedResultDto<T>> Page<T>(
        PlayerId me, BackendDb db, int maxResultCount, int skipCount, Func<Letter, T> describe)
    {
        var letters = db.Letters.AsNoTracking().Where(letter => letter.PlayerId == me.Value && !letter.IsDeleted);
        var page = await letters.OrderByDescending(letter => letter.CreatedAt).ThenBy(letter => letter.Id)
            .Skip(Math.Max(0, skipCount)).Take(Math.Clamp(maxResultCount, 0, 200)).ToListAsync();
        return new() { totalCount = await letters.CountAsync(), items = [.. page.Select(describe)] };
    }

    /// <summary>
    /// A player's own letter, also when it has been thrown away: a game that was offline tells later, and twice, what has
    /// become of it.
    /// </summary>
    public static async Task<Letter> Find(PlayerId me, string? id, BackendDb db) =>
        Guid.TryParse(id, out var guid) && await db.Letters.FindAsync(guid) is { } letter && letter.PlayerId == me
            ? letter : throw new Refusal(ErrorCode.Unknown);
}
