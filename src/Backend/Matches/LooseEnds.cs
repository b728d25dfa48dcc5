using System.Text.Json;
using Backend.Hosting;

namespace Backend.Matches;

/// <summary>Settles matches that ended while no backend was there: their servers have left a note.</summary>
sealed class LooseEnds : Chore
{
    readonly DirectoryInfo servers;
    readonly Changes changes;
    readonly ILogger log;

    public LooseEnds(
        BackendSettings settings, IServiceScopeFactory scopes, Changes changes, TimeProvider time, ILogger<LooseEnds> log)
        : base(TimeSpan.FromMinutes(1), scopes, time, log)
    {
        (this.changes, this.log) = (changes, log);
        servers = new(Path.Combine(settings.Folder, "servers"));
        FirstPause = TimeSpan.Zero; // the player is looking at the result
    }

    protected override bool IsDue => Notes.Length > 0;

    FileInfo[] Notes => Directory.Exists(servers.FullName)
        ? servers.GetFiles(MatchServerEnvironment.EndFile, SearchOption.AllDirectories) : [];

    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        foreach (var note in Notes)
            try
            {
                var text = await File.ReadAllBytesAsync(note.FullName);
                var end = JsonSerializer.Deserialize<HistoryEndDto>(text, WireFormat.Options);
                var matches = services.GetRequiredService<MatchEnd>();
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
