using System.Text.Json;
using Backend.Hosting;

namespace Backend.Matches;

/// <summary>
/// Settles matches that ended while no backend was there: their servers have left a note. Those of which nobody tells
/// are closed after a while, and bring nothing; a result that comes later still counts.
/// </summary>
sealed class LooseEnds(
    BackendSettings settings, GameTables tables, IServiceScopeFactory scopes, Changes changes, TimeProvider time,
    ILogger<LooseEnds> log) : Chore(TimeSpan.FromMinutes(1), scopes, time, log)
{
    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        var servers = new DirectoryInfo(Path.Combine(settings.Folder, "servers"));
        foreach (var note in servers.Exists ? servers.GetFiles(MatchServerEnvironment.EndFile, SearchOption.AllDirectories) : [])
            await Settle(note, services.GetRequiredService<MatchEnd>(), db);

        var now = Now;
        var begin = now - tables.Match.Longest;
        if (await db.Matches.AnyAsync(match => match.EndedAt == null && match.StartedAt < begin))
            await changes.Make(db, () => db.Matches.Where(match => match.EndedAt == null && match.StartedAt < begin)
                .ExecuteUpdateAsync(set => set.SetProperty(match => match.EndedAt, now)
                    .SetProperty(match => match.IsAbandoned, true)));
    }

    async Task Settle(FileInfo note, MatchEnd matches, BackendDb db)
    {
        try
        {
            var end = JsonSerializer.Deserialize<HistoryEndDto>(await File.ReadAllBytesAsync(note.FullName), WireFormat.Options);
            await changes.Make(db, () => matches.End(end ?? throw new JsonException("It is empty.")));
            note.Delete();
        }
        catch (Exception error) when (error is Refusal or JsonException)
        {
            log.LogWarning("{Note} can't be settled: {Reason}", note.FullName, error.Message);
            note.MoveTo($"{note.FullName}.refused", overwrite: true);
        }
    }
}
