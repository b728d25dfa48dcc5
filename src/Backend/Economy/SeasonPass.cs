using System.Globalization;
using Backend.Shop;

namespace Backend.Economy;

/// <summary>The pass of the month. Its crowns are those that the ledger has for this season.</summary>
static class SeasonPass
{
    public static string Season(DateTime now) => now.ToString("yyyy-MM", CultureInfo.InvariantCulture);
    public static string Crowns(DateTime now) => $"crown/{Season(now)}";
    public static string Premium(DateTime now) => $"premium/{Season(now)}";

    public static void Map(IEndpointRouteBuilder players)
    {
        var pass = players.MapGroup("api/services/app/VevovuPassClient");
        pass.MapGet("GetActivePassByType", (PlayerId me, BackendDb db, GameTables tables, Deeds deeds, BackendSettings settings) =>
            Describe(me, db, tables, deeds, settings));
        pass.MapPost("ObtainReward", async (
            PlayerId me, ObtainRewardInput input, BackendDb db, GameTables tables, Deeds deeds, BackendSettings settings) =>
        {
            var now = deeds.Now;
            var isPremium = Find(isPremium: true) >= 0;
            var step = Find(isPremium);
            if (step < 0 || input.Id != PassId(now)) throw new Refusal(ErrorCode.Unknown);
            if (await CrownsOf(me, db, now) < (step + 1) * tables.Pass.CrownsPerStep)
                throw new Refusal(ErrorCode.NotReached);
            if (isPremium && !await HasPremium(me, db, now)) throw new Refusal(ErrorCode.NeedsPremium);
            var got = await deeds.Once(await db.Player(me), Deed(now, step, isPremium),
                deed => deed.Give(tables.Pass.Of(step, isPremium)));
            await db.SaveChangesAsync();
            var after = await Describe(me, db, tables, deeds, settings);
            after.RewardItems = [.. got.Select(tables.Travelling)];
            return after;

            int Find(bool isPremium) =>
                Enumerable.Range(0, tables.Pass.Steps)
                    .FirstOrDefault(step => Id(now, step, isPremium) == input.CheckPointId, -1);
        });
    }

    public static async Task<bool> HasPremium(long player, BackendDb db, DateTime now)
    {
        var premium = Premium(now);
        return await db.Ledger.Where(line => line.PlayerId == player && line.Item == premium).SumAsync(line => line.Change) > 0;
    }

    /// <summary>Passes that were bought while the clock was ahead, and would be gone until then.</summary>
    public static IQueryable<string> BoughtForLater(long player, BackendDb db, DateTime now)
    {
        var (premium, end) = (Premium(now), "premium/9");
        return db.Ledger.Where(line => line.PlayerId == player && string.Compare(line.Item, premium) > 0 && string.Compare(line.Item, end) < 0)
            .GroupBy(line => line.Item).Where(lines => lines.Sum(line => line.Change) > 0).Select(lines => lines.Key);
    }

    static Task<long> CrownsOf(long player, BackendDb db, DateTime now)
    {
        var crowns = Crowns(now);
        return db.Ledger.Where(line => line.PlayerId == player && line.Item == crowns).SumAsync(line => line.Change);
    }

    static string PassId(DateTime now) => Ids.Of($"pass/{Season(now)}").ToString();
    static string Id(DateTime now, int step, bool isPremium) => Ids.Of(Deed(now, step, isPremium)).ToString();
    static string Deed(DateTime now, int step, bool isPremium) =>
        $"pass/{Season(now)}/{(isPremium ? "premium" : "free")}/{step + 1}";

    static async Task<VevovuPassDto> Describe(long me, BackendDb db, GameTables tables, Deeds deeds, BackendSettings settings)
    {
        var now = deeds.Now;
        var crowns = await CrownsOf(me, db, now);
        var hasPremium = await HasPremium(me, db, now);
        var taken = await deeds.Done(me, $"pass/{Season(now)}/");
        var arena = tables.ArenaAt((await db.Player(me)).HighestTrophies).Type;
        return new()
        {
            Id = PassId(now),
            Name = $"Season {Season(now)}",
            Type = VevovuPassType.CrownPass,
            IsActive = true,
            FreePoints = Row(isPremium: false),
            PremiumPoints = hasPremium || tables.ForSale(settings).Any(static product => product.IsPass) ? Row(isPremium: true) : [],
            UserRecord = new()
            {
                UserId = me,
                VevovuPassId = PassId(now),
                CrownCount = (int)crowns,
                IsPremium = hasPremium,
            },
        };

        List<CheckPoint> Row(bool isPremium) => [.. Enumerable.Range(0, tables.Pass.Steps).Select(step =>
        {
            var deed = Deed(now, step, isPremium);
            var isTaken = taken.Contains(deed);
            return new CheckPoint
            {
                Id = Id(now, step, isPremium),
                IsObtain = isTaken,
                CanBeObtain = !isTaken && crowns >= (step + 1) * tables.Pass.CrownsPerStep
                    && (hasPremium || !isPremium),
                IsFree = !isPremium,
                ReachCrownCount = tables.Pass.CrownsPerStep,
                Rewards = tables.Items([tables.Pass.Of(step, isPremium)], deed, arena),
            };
        })];
    }
}
