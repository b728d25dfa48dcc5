namespace Backend.Players;

/// <summary>Gives the leaderboard of a new backend some names to overtake. They never play.</summary>
sealed class Rivals(BackendDb db, NewPlayers newcomers, Deeds deeds, BackendSettings settings)
{
    const int Best = 1300;

    public async Task Invite()
    {
        if (settings is not { IsDevelopment: true, Rivals: > 0 and var count } || await db.Players.AnyAsync()) return;
        for (var rank = 1; rank <= count; rank++)
        {
            var rival = await newcomers.Create(null);
            (await deeds.Begin(rival, "rival")).AddTrophies((long)(Best * Math.Pow(1 - (rank - 1.0) / count, 1.5)));
            rival.MatchesPlayed = 1;
        }
    }
}
