/*
 * Sums up a day from the player's state and purse, the results and chest count that PlayerLife
 * keeps, and the ledger lines in the backend's database. Live calls Look after the last visit,
 * before the clock jumps to the next morning, and passes the Day before for comparison. Look then
 * resets the results and the chest count, so it must run just once a day.
 */
using Backend.Storage;
using GameData;
using Microsoft.EntityFrameworkCore;
using Microsoft.Extensions.DependencyInjection;

namespace Workbench.Economy;

/// <summary>What the player thinks of in the evening.</summary>
sealed partial class PlayerLife
{
    /// <summary>Looks back on the day.</summary>
    async Task<Day> Look(Day? before)
    {
        var state = await player.State();
        var cards = await Cards();
        await using var scope = host.App.Services.CreateAsyncScope();
        var db = scope.ServiceProvider.GetRequiredService<BackendDb>();
        // Midnight in UTC by the host's clock, which is still on the same day at the last visit.
        var since = host.Clock.GetUtcNow().UtcDateTime.Date;
        var lines = await db.Ledger.Where(line => line.PlayerId == player.Id && line.At >= since).ToListAsync();
        var (gems, coins) = await player.Purse();
        var deck = state.Decks.First(deck => deck.IsActive).CardIds;
        var rising = cards.Where(card => deck.Contains(card.CardId!) && card.Level < Levels.Highest).ToList();
        // Chests is a difference: 17 opened in all, less 12 up to yesterday, gives 5. Rewards
        // counts different deeds, so one that brought both coins and gems, and thus two lines,
        // counts once. Results is copied, because the list is cleared below.
        var day = new Day
        {
            Trophies = (int)state.TrophyScore, Arena = (int)state.ArenaType + 1, Level = (int)state.LevelPoint,
            Results = [.. results],
            Chests = (int)state.HowManyTimeChestOpened! - opened,
            Coins = Of("coin", coins), Gems = Of("gem", gems),
            Rewards = lines.Select(line => line.Deed).Distinct().Count(deed => deed.Split('/')[0] is "road" or "journey" or "pass" or "day"),
            Upgrades = lines.Count(line => line.Item == "experience"),
            WaitForCoins = rising.Count(card => HasCopies(card) && Price(card).CoinCount > coins),
            WaitForCopies = rising.Count(card => !HasCopies(card)),
            Deck = await Deck(state),
            Cards = cards.ToDictionary(card => Tables.CardById(card.CardId!)!.Name, card => card.Level),
            Kinds = await db.Chests.Where(chest => chest.PlayerId == player.Id).GroupBy(chest => chest.Kind)
                .ToDictionaryAsync(kind => kind.Key, kind => kind.Count()),
            Sources = lines.Where(line => line.Item is "coin" or "gem" && line.Change > 0)
                .GroupBy(line => (line.Item, line.Deed.Split('/')[0])).ToDictionary(line => line.Key, line => line.Sum(one => one.Change)),
            News = [],
        };
        opened = (int)state.HowManyTimeChestOpened;
        results.Clear();
        // Without a day before, arena and level are measured against 1, where players start. Arena
        // counts from 1 but the table from 0, hence the -1.
        if (day.Arena > (before?.Arena ?? 1)) day.News.Add(Tables.Arenas[day.Arena - 1].Name);
        if (day.Level > (before?.Level ?? 1)) day.News.Add($"level {day.Level}");
        // On the first day all cards outside the starting deck are news, later those that
        // yesterday's Day didn't have.
        day.News.AddRange(day.Cards.Keys.Except(before?.Cards.Keys ?? (IEnumerable<string>)Tables.NewPlayer.Deck));
        return day;

        // Spending has a minus sign in the ledger and is turned round: lines of +300 and -120 give
        // In 300 and Out 120. Left is the purse as read, not worked out from the lines.
        Flow Of(string item, long left) => new(lines.Where(line => line.Item == item && line.Change > 0).Sum(line => line.Change),
            -lines.Where(line => line.Item == item && line.Change < 0).Sum(line => line.Change), left);
    }
}
