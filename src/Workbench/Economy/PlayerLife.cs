using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Economy;

/// <summary>
/// A player who comes every day: plays, opens chests, upgrades cards and takes whatever is there to take. Shows how
/// fast the game lets such a player grow.
/// </summary>
sealed class PlayerLife(BackendHost host, BackendClient player, BackendClient server, Random chance, int matches)
{
    const string Inventory = "InventoryClient/";

    int upgrades;

    public static void Run(Arguments arguments) => Task.Run(async () =>
    {
        await using var host = await BackendHost.Start();
        using var line = BackendClient.LineTo(host.Keys);
        var player = await BackendClient.NewPlayer(host.Keys, line);
        var server = BackendClient.MatchServer(host.Keys, line);
        var chance = new Random((int)arguments.Number("seed", 1));
        await new PlayerLife(host, player, server, chance, (int)arguments.Number("matches", 8))
            .Live((int)arguments.Number("days", 30));
    }).GetAwaiter().GetResult();

    async Task Live(int days)
    {
        Console.WriteLine(
            Row("day", "level", "trophies", "arena", "coins", "gems", "cards", "copies", "best", "upgrades"));
        for (var claim = 0; claim < 2; claim++)
        {
            await player.Post<UserGameStateDto>("TutorialClient/ClaimCurrentTutorialReward");
            await OpenChests();
        }
        for (var day = 1; day <= days; day++)
        {
            await Day();
            await Show(day);
            host.Clock.Jump(TimeSpan.FromDays(1) - TimeSpan.FromHours(2) * matches / 2);
            await player.Renew();
        }
        Console.WriteLine(await Books.Check(host, player));
    }

    async Task Day()
    {
        await TakeRewards();
        for (var match = 0; match < matches; match++)
        {
            await Play();
            await OpenChests();
            await Upgrade();

            // Two matches, then something else for a while.
            if (match % 2 == 1) host.Clock.Jump(TimeSpan.FromHours(2));
        }
        await TakeRewards();
        await Upgrade();
    }

    async Task Play()
    {
        var (own, others) = chance.NextDouble() < 0.55 ? (chance.Next(1, 4), 0) : (chance.Next(2), 2);
        await server.CloseMatch(await server.OpenMatch(player), own, others);
    }

    async Task OpenChests()
    {
        var state = await player.State();
        ChestSlot?[] all = [state.ChestSlot1, state.ChestSlot2, state.ChestSlot3, state.ChestSlot4];
        var slots = all.OfType<ChestSlot>().ToList();
        var isFree = state.CurrentTutorial < TutorialTypes.Tutorial3;
        foreach (var ready in slots.Where(slot => isFree || slot.EndTime <= host.Clock.GetUtcNow().UtcDateTime)
            .ToList())
        {
            await player.Post<ClaimChestItemOutput>(Inventory + "OpenChestNow",
                new OpenChestRequestInput { Id = ready.InventoryId });
            slots.Remove(ready);
        }
        if (slots.Count > 0 && !slots.Exists(slot => slot.IsOpening))
            await player.Post<InventoryDto>(Inventory + "OpenChestRequest",
                new OpenChestRequestInput { Id = slots[0].InventoryId });
    }

    /// <summary>Upgrades whatever there are copies and coins for, the cheapest first.</summary>
    async Task Upgrade()
    {
        while (true)
        {
            var coins = (await player.Purse()).Coins;
            var card = (await player.Get<List<InventoryDto>>(Inventory + "GetCards"))
                .Where(card => card.Level < Levels.Highest && Price(card).CardCount < card.Amount
                    && Price(card).CoinCount <= coins)
                .MinBy(card => Price(card).CoinCount);
            if (card is null) return;
            await player.Post<InventoryDto>(Inventory + "UpgradeCard", new UpgradeCardInput { CardId = card.CardId });
            upgrades++;
        }

        static UpgradeRequirement Price(InventoryDto card) => card.Card!.UpgradeRequirements[card.Level - 1];
    }

    async Task TakeRewards()
    {
        var state = await player.State();
        foreach (var step in await player.Get<List<TrophyDto>>("TrophyClient/GetTrophies"))
            if (step.IsObtain != true && step.ReachPoint <= state.HighestScore) await player.Claim(step);
        var journey = await player.Get<List<KingsJourneyDto>>("ExperienceLevelPointClient/GetAllJourneyRewards");
        foreach (var level in journey)
            if (!level.IsTaken && level.ExperienceLevelPoint!.ExperienceLevel <= state.LevelPoint)
                await player.Post<ExperienceLevelPointDto>("ExperienceLevelPointClient/ClaimRewards",
                    new ClaimRewardsDto { ExpId = level.ExperienceLevelPoint.Id });
        var pass = await player.Get<VevovuPassDto>("VevovuPassClient/GetActivePassByType");
        foreach (var point in pass.FreePoints.Where(point => point.CanBeObtain == true))
            await player.Post<VevovuPassDto>("VevovuPassClient/ObtainReward",
                new ObtainRewardInput { Id = pass.Id, CheckPointId = point.Id });
        var calendar = await player.Get<DailyRewardUserDto>("DailyRewardUser/GetRewardStreakStatus");
        if (!calendar.IsClaimed) await player.Post<ClaimRewardDto>("DailyRewardUser/ClaimReward");
        var offer = await player.Get<DailyOfferDto>("DailyOfferClient/GetDailyOffer");
        foreach (var gift in offer.Items.Where(item => item is { Price: 0, IsClaim: false, IsLock: false }))
            await player.Post<DailyOfferDto>("DailyOfferClient/ClaimOffer",
                new ClaimDailyOfferInput { Id = offer.Id, ItemId = gift.Id });
    }

    async Task Show(int day)
    {
        var state = await player.State();
        var (gems, coins) = await player.Purse();
        var cards = await player.Get<List<InventoryDto>>(Inventory + "GetCards");
        Console.WriteLine(Row(day, state.LevelPoint, state.TrophyScore, (int)state.ArenaType + 1, coins, gems,
            cards.Count, cards.Sum(card => card.Amount), cards.Max(card => card.Level), upgrades));
    }

    static string Row(params object[] cells) => string.Concat(cells.Select(cell => $"{cell,9}"));
}
