namespace Backend.Economy;

/// <summary>A week of rewards, one a day. Days without a visit cost nothing.</summary>
static class DailyRewards
{
    public static void Map(IEndpointRouteBuilder players)
    {
        players.MapGet("api/services/app/DailyReward/GetAllDailyRewards", async (
            PlayerId me, BackendDb db, GameTables tables) =>
        {
            var arena = tables.ArenaAt((await db.Player(me)).HighestTrophies).Type;
            return tables.DailyRewards.Select((rewards, day) => new DailyRewardDto
            {
                Name = Name(day),
                Items = [.. tables.Items(rewards, Deed(day), arena).Select(Describe)],
            });
        });
        players.MapGet("api/services/app/DailyRewardUser/GetRewardStreakStatus", async (
            PlayerId me, BackendDb db, GameTables tables, Deeds deeds, RightTime clocks) =>
        {
            await clocks.Restore(me);
            var player = await db.Player(me);
            return new DailyRewardUserDto
            {
                UserId = me,
                DailyRewardId = player.DaysTaken + 1,
                LastClaimDate = player.LastDayTakenAt ?? player.CreatedAt,
                AvailableAt = Next(player),
                IsClaimed = Next(player) > deeds.Now || player.DaysTaken == tables.DailyRewards.Count,
            };
        });
        players.MapPost("api/services/app/DailyRewardUser/ClaimReward", async (
            PlayerId me, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var player = await db.Player(me);

            // A second claim within a day asks for what the first one brought.
            var day = Next(player) > deeds.Now ? player.DaysTaken - 1 : player.DaysTaken;
            if (day == tables.DailyRewards.Count) throw new Refusal(ErrorCode.AlreadyTaken);
            var got = await deeds.Once(player, Deed(day), deed =>
            {
                (player.DaysTaken, player.LastDayTakenAt) = (day + 1, deeds.Now);
                return deed.Give(tables.DailyRewards[day]);
            });
            return new ClaimRewardDto
            {
                DailyRewardId = day + 1,
                DailyRewardName = Name(day),
                Items = [.. got.Select(tables.Travelling).Select(Describe)],
                ObtainableItems = got,
            };
        });
    }

    static string Name(int day) => $"Day {day + 1}";
    static string Deed(int day) => $"day/{day + 1}";

    /// <summary>The midnight after the last visit.</summary>
    static DateTime Next(Player player) => player.LastDayTakenAt?.Date.AddDays(1) ?? player.CreatedAt;

    static Item Describe(RewardItem item) => new()
    {
        ItemType = item.ItemType,
        ItemId = Guid.TryParse(item.ItemId, out var id) ? id : null,
        Amount = item.Amount,
        ChestType = item.ChestType,
    };
}
