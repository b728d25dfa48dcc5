using Backend.Hosting;

namespace Backend.Matches;

/// <summary>Closes matches of which nobody has told for long. They bring nothing; a result that comes later still counts.</summary>
sealed class AbandonedMatches(
    GameTables tables, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<AbandonedMatches> log)
    : Chore(TimeSpan.FromMinutes(1), scopes, time, log)
{
    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        var now = Now;
        var begin = now - tables.Match.Longest;
        var lost = db.Matches.Where(match => match.EndedAt == null && match.StartedAt < begin);
        if (await lost.AnyAsync())
            await changes.Make(db, () => lost.ExecuteUpdateAsync(set => set
                .SetProperty(match => match.EndedAt, now).SetProperty(match => match.IsAbandoned, true)));
    }
}
