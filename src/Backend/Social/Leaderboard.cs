/*
 * Answers with the caller's own entry first, then up to 50 of the best players who have played a
 * match. The caller's rank is counted in the database, so it is also known far below the fiftieth
 * place. A caller who is among the best appears twice.
 */
namespace Backend.Social;

/// <summary>The best players, after whoever asks.</summary>
static class Leaderboard
{
    const int Length = 50;

    public static void Map(IEndpointRouteBuilder players) =>
        players.MapPost("api/services/app/LeaderBoardService/BestTrophyScore", async (
            PlayerId me, BackendDb db, GameTables tables) =>
        {
            var own = await db.Player(me);
            var ranked = db.Players.AsNoTracking().Where(player => player.MatchesPlayed > 0);
            // Ties go to the lower id, as in the ordering below; both must agree. With 300
            // trophies and id 7, rivals at 320, at 300 with id 3 and at 300 with id 9 give 1 + 2 =
            // 3.
            var rank = 1 + await ranked.CountAsync(player => player.Trophies > own.Trophies
                || player.Trophies == own.Trophies && player.Id < own.Id);
            var best = await ranked.OrderByDescending(player => player.Trophies).ThenBy(player => player.Id)
                .Take(Length).ToListAsync();
            return best.Select((player, index) => Describe(player, index + 1, tables))
                .Prepend(Describe(own, rank, tables));
        });

    static GetBestTrophScoreDto Describe(Player player, int rank, GameTables tables)
    {
        // The arena follows the highest score, not the current trophies.
        var arena = tables.ArenaAt(player.HighestTrophies);
        return new()
        {
            UserId = player.Id,
            Name = player.Name,
            IsActive = true,
            CrownCount = player.Crowns,
            LevelPoint = player.Level,
            TrophyScore = player.Trophies,
            HighestScore = player.HighestTrophies,
            Experience = player.Experience,
            ArenaId = arena.Id,
            ArenaType = arena.Type,
            CurrentUserRank = rank,
        };
    }
}
