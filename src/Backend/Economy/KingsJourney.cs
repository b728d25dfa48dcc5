namespace Backend.Economy;

/// <summary>Rewards for the player's levels.</summary>
static class KingsJourney
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var journey = players.MapGroup("api/services/app/ExperienceLevelPointClient");
        journey.MapGet("GetAllJourneyRewards", async (PlayerId me, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var arena = tables.ArenaAt((await db.Player(me)).HighestTrophies).Type;
            var taken = await deeds.Done(me, "journey/");
            return tables.Levels.Rows.Select((row, index) => new KingsJourneyDto
            {
                ExperienceLevelPoint = Describe(tables, index + 1, tables.Items(row.Rewards, Deed(index + 1), arena)),
                IsTaken = taken.Contains(Deed(index + 1)),
            });
        });
        journey.MapPost("ClaimRewards", async (
            PlayerId me, ClaimRewardsDto input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var level = Enumerable.Range(1, tables.Levels.Rows.Count)
                .FirstOrDefault(level => LevelTable.IdOf(level) == input.ExpId);
            if (level == 0) throw new Refusal(ErrorCode.Unknown);
            var player = await db.Player(me);
            if (player.Level < level) throw new Refusal(ErrorCode.NotReached);
            var got = await deeds.Once(player, Deed(level), deed => deed.Give(tables.Levels.Rows[level - 1].Rewards));
            return Describe(tables, level, [.. got.Select(tables.Travelling)]);
        });
    }

    static string Deed(int level) => $"journey/{level}";

    static ExperienceLevelPointDto Describe(GameTables tables, int level, List<RewardItem> rewards)
    {
        var row = tables.Levels.Rows[level - 1];
        return new()
        {
            Id = LevelTable.IdOf(level),
            ExperienceLevel = level,
            ExperienceThisLevel = tables.Levels.BeginOf(level),
            ExperienceNextLevel = tables.Levels.BeginOf(level) + row.Experience,
            UnLock1 = row.Perks.ElementAtOrDefault(0),
            UnLock2 = row.Perks.ElementAtOrDefault(1),
            UnLock3 = row.Perks.ElementAtOrDefault(2),
            RewardItems = rewards,
        };
    }
}
