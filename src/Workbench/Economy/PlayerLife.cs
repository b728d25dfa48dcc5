using System.Globalization;
using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Economy;

/// <summary>
/// A player who comes every day: plays, opens chests, upgrades cards and takes whatever is there to take. Shows how fast
/// the game lets such a player grow.
/// </summary>
sealed class PlayerLife(BackendHost host, BackendClient player, BackendClient server, Random chance, int matches)
{
    const string App = "api/services/app/";
    const string Inventory = App + "InventoryClient/";

    int upgrades;

    public static void Run(Arguments arguments) => Task.Run(async () =>
    {
        await using var host = await BackendHost.Start();
        using var line = BackendClient.LineTo(host.Keys);
        var life = new PlayerLife(host, await BackendClient.NewPlayer(host.Keys, line), BackendClient.MatchServer(host.Keys, line),
            new((int)arguments.Number("seed", 1)), (int)arguments.Number("matches", 8));
        await life.Live((int)arguments.Number("days", 30));
    }).GetAwaiter().GetResult();

    async Task Live(int days)
    {
        Console.WriteLine("day  level  trophies  arena     coins   gems  cards  copies  best  upgrades");
        for (var claim = 0; claim < 2; claim++)
        {
            await player.Post<UserGameStateDto>(App + "TutorialClient/ClaimCurrentTutorialReward");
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
        var token = (await player.State()).MatchToken!;
        var history = await server.Post<HistoryDto>(App + "History/HistoryStart", new HistoryStartDto
        {
            Teams = [new() { UserTokens = [token] }, new() { UserTokens = [HistoryTeamInformation.Bot], Team = Team.Red }],
            BotName = "Bench",
        });
        var (own, others) = chance.NextDouble() < 0.55 ? (chance.Next(1, 4), 0) : (chance.Next(2), 2);
        await server.Post<HistoryDto>(App + "History/HistoryEnd", new HistoryEndDto
        {
            Token = history.Token, TeamBlueRecord = new() { CrownCount = own }, TeamRedRecord = new() { CrownCount = others }, MatchTime = 170,
        });
    }

    async Task OpenChests()
    {
        var state = await player.State();
        var slots = new[] { state.ChestSlot1, state.ChestSlot2, state.ChestSlot3, state.ChestSlot4 }.OfType<ChestSlot>().ToList();
        foreach (var ready in slots.Where(slot => state.CurrentTutorial < TutorialTypes.Tutorial3 || slot.EndTime <= host.Clock.GetUtcNow().UtcDateTime).ToList())
        {
            await player.Post<ClaimChestItemOutput>(Inventory + "OpenChestNow", new OpenChestRequestInput { Id = ready.InventoryId });
            slots.Remove(ready);
        }
        if (slots.Count > 0 && !slots.Exists(slot => slot.IsOpening))
            await player.Post<InventoryDto>(Inventory + "OpenChestRequest", new OpenChestRequestInput { Id = slots[0].InventoryId });
    }

    /// <summary>Upgrades whatever there are copies and coins for, the cheapest first.</summary>
    async Task Upgrade()
    {
        while (true)
        {
            var coins = (await player.Purse()).Coins;
            var card = (await player.Get<List<InventoryDto>>(Inventory + "GetCards"))
                .Where(card => card.Level < Levels.Highest && Price(card) is var price && price.CardCount < card.Amount && price.CoinCount <= coins)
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
        foreach (var step in await player.Get<List<TrophyDto>>(App + "TrophyClient/GetTrophies"))
            if (step.IsObtain != true && step.ReachPoint <= state.HighestScore)
                await player.Post<ObtainResponseDto>(App + "TrophyClient/ObtainTrophy", new ObtainTrophyInput { Id = step.Id });
        foreach (var level in await player.Get<List<KingsJourneyDto>>(App + "ExperienceLevelPointClient/GetAllJourneyRewards"))
            if (!level.IsTaken && level.ExperienceLevelPoint!.ExperienceLevel <= state.LevelPoint)
                await player.Post<ExperienceLevelPointDto>(App + "ExperienceLevelPointClient/ClaimRewards", new ClaimRewardsDto { ExpId = level.ExperienceLevelPoint.Id });
        var pass = await player.Get<VevovuPassDto>(App + "VevovuPassClient/GetActivePassByType");
        foreach (var point in pass.FreePoints.Where(point => point.CanBeObtain == true))
            await player.Post<VevovuPassDto>(App + "VevovuPassClient/ObtainReward", new ObtainRewardInput { Id = pass.Id, CheckPointId = point.Id });
        var calendar = await player.Get<DailyRewardUserDto>(App + "DailyRewardUser/GetRewardStreakStatus");
        if (!calendar.IsClaimed) await player.Post<ClaimRewardDto>(App + "DailyRewardUser/ClaimReward");
        var offer = await player.Get<DailyOfferDto>(App + "DailyOfferClient/GetDailyOffer");
        foreach (var gift in offer.Items.Where(item => item is { Price: 0, IsClaim: false, IsLock: false }))
            await player.Post<DailyOfferDto>(App + "DailyOfferClient/ClaimOffer", new ClaimDailyOfferInput { Id = offer.Id, ItemId = gift.Id });
    }

    async Task Show(int day)
    {
        var state = await player.State();
        var (gems, coins) = await player.Purse();
        var cards = await player.Get<List<InventoryDto>>(Inventory + "GetCards");
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{day,3}  {state.LevelPoint,5}  {state.TrophyScore,8}  {state.ArenaType,-6}  {coins,7}  {gems,5}  {cards.Count,5}  {cards.Sum(card => card.Amount),6}  {cards.Max(card => card.Level),4}  {upgrades,8}"));
    }
}
