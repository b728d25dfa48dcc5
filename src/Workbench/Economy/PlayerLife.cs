using GameData;
using Microsoft.Extensions.DependencyInjection;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;
using Workbench.Battle;

namespace Workbench.Economy;

/// <summary>What a player is ready to pay for.</summary>
enum Spending { Free, Pass, All }

/// <summary>
/// A player who comes four times a day: fights, opens chests, lets cards rise and takes whatever is there to take, from
/// a real backend. Each battle is fought, with the cards that the player has by then against the bot that he would meet.
/// </summary>
sealed partial class PlayerLife(BackendHost host, BackendClient player, BackendClient server, Spending spending, Random chance)
{
    const string Inventory = "InventoryClient/";
    static readonly int[] visits = [8, 13, 18, 22];

    /// <summary>Battles a day, and how well the player fights in them: 0.5 is as good as people are on average.</summary>
    public int Matches { get; init; } = 8;
    public float Skill { get; init; } = 0.5f;

    /// <summary>Every second battle is won, without being fought: enough to see what a table brings.</summary>
    public bool DrawsLots { get; init; }

    GameTables Tables { get; } = host.App.Services.GetRequiredService<GameTables>();

    /// <summary>The battles of the day: won or not.</summary>
    readonly List<bool> results = [];
    bool hasRisen;
    int opened;

    public static async Task<List<Day>> Live(Spending spending, int days, Arguments arguments)
    {
        await using var host = await BackendHost.Start();

        // A month of the calendar: the pass lasts as long.
        var now = host.Clock.GetUtcNow().UtcDateTime;
        var first = new DateTime(now.Year, now.Month, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(1);
        host.Clock.JumpTo(first.AddHours(visits[0]));
        using var line = BackendClient.LineTo(host.Keys);
        var player = await BackendClient.NewPlayer(host.Keys, line);
        var life = new PlayerLife(host, player, BackendClient.MatchServer(host.Keys, line), spending,
            new((int)arguments.Number("seed", 1)))
        {
            Matches = (int)arguments.Number("matches", 8), Skill = (float)arguments.Number("skill", 0.5),
            DrawsLots = arguments.Has("quick"),
        };
        var all = new List<Day>();
        await life.Learn();
        for (var day = 0; day < days; day++)
        {
            for (var visit = 0; visit < visits.Length; visit++) await life.Visit(first.AddDays(day), visit);
            all.Add(await life.Look(all.LastOrDefault()));
        }
        await Books.Check(host, player);
        return all;
    }

    /// <summary>The lessons: each brings a chest, which opens for nothing.</summary>
    async Task Learn()
    {
        for (var lesson = 0; lesson < 2; lesson++)
        {
            var state = await player.Post<UserGameStateDto>("TutorialClient/ClaimCurrentTutorialReward");
            await OpenNow(state.ChestSlot1!);
        }
    }

    async Task Visit(DateTime day, int visit)
    {
        host.Clock.JumpTo(day.AddHours(visits[visit]));
        if (visit == 0) hasRisen = false;
        await player.Renew();
        var away = TimeSpan.FromHours((visits[(visit + 1) % visits.Length] - visits[visit] + 24) % 24);
        await TakeRewards();
        if (spending != Spending.Free) await Shop();
        await BuyDeals();
        await Grow();
        for (var match = Matches * visit / visits.Length; match < Matches * (visit + 1) / visits.Length; match++)
        {
            await OpenChests(away);
            await Fight();
            await Grow();
        }
        await OpenChests(away);
        await TakeRewards();
        await Grow();
        if (visit == visits.Length - 1 && !hasRisen) await Grow(saves: false);
    }

    async Task Fight()
    {
        var state = await player.State();
        var foe = Fighter.Bot((int)state.HighestScore, state.SkillModifierRange ?? 0.5f);
        var me = Fighter.Person(await Deck(state), (int)state.LevelPoint, Skill);
        var match = await server.OpenMatch(player);
        if (DrawsLots)
        {
            var hasWon = chance.Next(2) == 0;
            await server.CloseMatch(match, hasWon ? chance.Next(1, 4) : chance.Next(2), hasWon ? 0 : 3);
            results.Add(hasWon);
            return;
        }
        using var duel = await Task.Run(() =>
        {
            var duel = new Duel((ulong)chance.Next(), me, foe);
            duel.Play();
            return duel;
        });
        var (own, others) = (duel.Result!.TeamBlueRecord!, duel.Result.TeamRedRecord!);
        await server.CloseMatch(match, own.CrownCount, others.CrownCount, duel.Winner switch
        {
            Duel.Blue => Team.Blue,
            Duel.Red => Team.Red,
            _ => null,
        });
        results.Add(duel.Winner == Duel.Blue);
    }

    /// <summary>The cards of the deck that is played, with their levels.</summary>
    async Task<List<(string Card, int Level)>> Deck(UserGameStateDto state)
    {
        var cards = (await Cards()).ToDictionary(card => card.CardId!);
        return [.. state.Decks.First(deck => deck.IsActive).CardIds.Select(id => (Tables.CardById(id)!.Name, cards[id].Level))];
    }

    Task<List<InventoryDto>> Cards() => player.Get<List<InventoryDto>>(Inventory + "GetCards");

    // ---- Chests ----

    async Task OpenChests(TimeSpan away)
    {
        var now = host.Clock.GetUtcNow().UtcDateTime;
        var slots = Slots(await player.State());
        foreach (var ready in slots.Where(slot => slot.EndTime <= now).ToList())
        {
            await OpenNow(ready);
            slots.Remove(ready);
        }

        // Who has no place for the next chest, or too many gems, doesn't wait.
        var gems = (await player.Purse()).Gems;
        foreach (var slot in slots.ToList())
            if (Kind(slot).GemsFor(slot.EndTime - now ?? Kind(slot).Lock) is var price && price <= gems
                && (spending == Spending.All || slots.Count == 4 && price <= 10))
            {
                await OpenNow(slot);
                slots.Remove(slot);
                gems -= price;
            }
        if (slots.Count == 0 || slots.Exists(slot => slot.IsOpening)) return;

        // The longest that is open by the next visit.
        var best = slots.OrderBy(slot => Kind(slot).Lock > away).ThenByDescending(slot => Kind(slot).Lock).First();
        await player.Post<InventoryDto>(Inventory + "OpenChestRequest", new OpenChestRequestInput { Id = best.InventoryId });
    }

    Task OpenNow(ChestSlot slot) => player.Post<ClaimChestItemOutput>(Inventory + "OpenChestNow",
        new OpenChestRequestInput { Id = slot.InventoryId });

    ChestRow Kind(ChestSlot slot) => Tables.Chests.First(chest => chest.Id.ToString() == slot.ChestId);

    static List<ChestSlot> Slots(UserGameStateDto state) =>
        [.. new[] { state.ChestSlot1, state.ChestSlot2, state.ChestSlot3, state.ChestSlot4 }.OfType<ChestSlot>()];

    // ---- Cards ----

    /// <summary>Lets cards rise: first those of the deck, and others with what the deck doesn't need soon, or for little.</summary>
    /// <param name="saves">Nobody saves on for the deck who would go to bed without having let anything rise.</param>
    async Task Grow(bool saves = true)
    {
        var state = await player.State();
        var deck = state.Decks.First(deck => deck.IsActive).CardIds.ToHashSet();
        while (true)
        {
            var coins = (await player.Purse()).Coins;
            var cards = (await Cards()).Where(card => card.Level < Levels.Highest).ToList();
            var next = cards.Where(card => deck.Contains(card.CardId!) && HasCopies(card, 0.6)).Select(card => Price(card).CoinCount)
                .DefaultIfEmpty().Min();
            var card = cards.Where(card => HasCopies(card)
                && Price(card).CoinCount <= Math.Max(coins / 5, coins - (saves && !deck.Contains(card.CardId!) ? next : 0)))
                .OrderByDescending(card => deck.Contains(card.CardId!)).ThenBy(card => Price(card).CoinCount).FirstOrDefault();
            if (card is null) break;
            await player.Post<InventoryDto>(Inventory + "UpgradeCard", new UpgradeCardInput { CardId = card.CardId });
            (hasRisen, saves) = (true, true);
        }
        await ChooseDeck(state, deck);
    }

    static UpgradeRequirement Price(InventoryDto card) => card.Card!.UpgradeRequirements[card.Level - 1];
    static bool HasCopies(InventoryDto card, double share = 1) => card.Amount - 1 >= Price(card).CardCount * share;

    /// <summary>The eight highest, the rarer first, with enough of them that march.</summary>
    async Task ChooseDeck(UserGameStateDto state, HashSet<string> now)
    {
        var deck = new List<string>();
        var (spells, buildings) = (0, 0);
        foreach (var card in (await Cards()).OrderByDescending(card => card.Level)
            .ThenByDescending(card => now.Contains(card.CardId!)).ThenByDescending(card => card.Card!.Rarity))
        {
            var row = Tables.CardById(card.CardId!)!;
            if (row.Plays is "Spell" or "Buff" ? ++spells > 2 : row.Type == CardType.Building && ++buildings > 2) continue;
            deck.Add(card.CardId!);
            if (deck.Count == 8) break;
        }
        if (now.SetEquals(deck)) return;
        await player.Post<UserGameStateDto>("UserGameStateClient/UpdateDeckCards", new UpdateDeckCardsInput
        {
            DeckId = state.Decks.First(deck => deck.IsActive).DeckId, CardIds = deck,
        });
    }
}
