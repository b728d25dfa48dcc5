using Backend.Hosting;

namespace Backend.Players;

/// <summary>Gives the leaderboard of a new backend some names to overtake, once its first player is in. They never play.</summary>
sealed class Rivals(BackendSettings settings, Changes changes, IServiceScopeFactory scopes, TimeProvider time, ILogger<Rivals> log)
    : Chore(TimeSpan.FromMinutes(10), scopes, time, log)
{
    const int Best = 1300, First = 50;
    const string Deed = "rival";

    protected override bool IsDue => settings is { IsDevelopment: true, Rivals: > 0 };

    protected override async Task Do(IServiceProvider services, BackendDb db)
    {
        // They are among the first, so nobody has to look further.
        if (await db.Players.AnyAsync(static player => player.Id > First)
            || await db.Ledger.AnyAsync(static line => line.PlayerId <= First && line.Deed == Deed)) return;
        await changes.Make(db, () => Invite(services.GetRequiredService<NewPlayers>(), services.GetRequiredService<Deeds>()));
    }

    async Task Invite(NewPlayers newcomers, Deeds deeds)
    {
        for (var rank = 1; rank <= settings.Rivals; rank++)
        {
            var rival = await newcomers.Create(null);
            (await deeds.Begin(rival, Deed)).AddTrophies((long)(Best * Math.Pow(1 - (rank - 1.0) / settings.Rivals, 1.5)));
            rival.MatchesPlayed = 1;
        }
    }
}
