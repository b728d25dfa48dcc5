namespace Backend.Players;

/// <summary>The first matches. Each brings a chest, so that there is something to open.</summary>
static class Tutorial
{
    /// <summary>The stage at which the tutorial has been played, or skipped.</summary>
    public const int Over = 3;

    public static void Map(IEndpointRouteBuilder players) =>
        players.MapPost("api/services/app/TutorialClient/ClaimCurrentTutorialReward", async (
            PlayerId me, ClaimTutorialInput input, BackendDb db, GameTables tables, Deeds deeds, GameState states) =>
        {
            var player = await db.Player(me);
            if (player.Tutorial >= Over || input.Stage is { } played && (int)played != player.Tutorial) return await states.Of(player);
            var deed = await deeds.Begin(player, $"tutorial/{player.Tutorial}");
            var rewards = tables.NewPlayer.Tutorial[player.Tutorial - 1];
            foreach (var chest in rewards.Where(reward => reward.Chest is not null))
                await deed.Store(tables.Chest(chest.Chest!));
            await deed.Give(rewards.Where(reward => reward.Chest is null));
            player.Tutorial++;
            await db.SaveChangesAsync();
            return await states.Of(player);
        });
}
