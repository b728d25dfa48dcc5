namespace Backend.Economy;

/// <summary>Rewards for trophies. What a player has reached once stays reached.</summary>
static class TrophyRoad
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var road = players.MapGroup("api/services/app/TrophyClient");
        road.MapGet("GetTrophies", async (PlayerId me, GameTables tables, Deeds deeds) =>
        {
            var taken = await deeds.Given(me, "road/");
            return tables.Arenas.SelectMany(arena =>
                arena.Road.Select(step => Describe(tables, arena, step, [.. taken[Deed(step)]])));
        });
        road.MapPost("ObtainTrophy", async (
            PlayerId me, ObtainTrophyInput input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var step = tables.Arenas.SelectMany(arena => arena.Road)
                .FirstOrDefault(step => step.Id.ToString() == input.Id)
                ?? throw new Refusal(ErrorCode.Unknown);
            var arena = tables.ArenaAt(step.At).Type;
            var player = await db.Player(me);
            if (player.HighestTrophies < step.At) throw new Refusal(ErrorCode.NotReached);
            var (reward, number) = input.IsObtainOptionalContent == true && step.Or is { } other
                ? (other, 1) : (step.Reward, 0);
            var promised = tables.Item(reward, Deed(step), arena, number);
            var got = await deeds.Once(player, Deed(step), async deed =>
            {
                if (reward.Chest is not null) return await deed.Give(reward);
                await deed.Add([promised]);
                return [promised];
            });
            return new ObtainResponseDto
            {
                Result = true,
                ObtainedTrophyId = input.Id,

                // Who asks again may name the other choice: what was taken stays taken.
                ObtainableIds = [reward.Chest is null ? got[0].ItemId?.ToString() ?? "" : promised.ItemId.ToString()!],
                RewardItems = [.. got.Select(tables.Travelling)],
            };
        });
    }

    static string Deed(RoadStep step) => $"road/{step.At}";

    /// <param name="taken">What the step has brought already: of two things, only the one that was chosen is still shown.</param>
    static TrophyDto Describe(GameTables tables, ArenaRow arena, RoadStep step, string[] taken)
    {
        List<TrophyContent> contents = [Content(tables, arena, step, step.Reward, 0)];
        if (step.Or is { } other) contents.Add(Content(tables, arena, step, other, 1));
        if (contents.Find(content => taken.Contains(content.ItemId)) is { } chosen) contents = [chosen];
        return new()
        {
            Id = step.Id.ToString(),
            Name = $"{arena.Name} {step.At}",
            ReachPoint = step.At,
            ArenaId = arena.Id.ToString(),
            Arena = new()
            {
                Name = arena.Name,
                ArenaType = arena.Type,
                MinArenaPoint = arena.Trophies,
                MaxArenaPoint = tables.Arenas.FirstOrDefault(next => next.Trophies > arena.Trophies)?.Trophies - 1
                    ?? arena.Road[^1].At,
            },
            TrophyContents = contents[..1],
            OptionalTrophyContents = contents[1..],
            IsActive = true,
            IsObtain = taken.Length > 0,
        };
    }

    static TrophyContent Content(GameTables tables, ArenaRow arena, RoadStep step, Reward reward, int number)
    {
        var item = tables.Item(reward, Deed(step), arena.Type, number);
        return new()
        {
            ItemType = item.Type,
            ItemId = item.ItemId?.ToString(),
            Amount = item.Amount,
            ObtainableItems = [item],
        };
    }
}
