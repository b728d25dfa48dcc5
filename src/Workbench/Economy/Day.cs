using Backend.Storage;
using GameData;
using Microsoft.EntityFrameworkCore;
using Microsoft.Extensions.DependencyInjection;

namespace Workbench.Economy;

/// <summary>What came in and went out in a day, and what is left.</summary>
readonly record struct Flow(long In, long Out, long Left);

/// <summary>How a day has ended for a player, and what it has brought.</summary>
sealed record Day
{
    public required int Trophies { get; init; }
    public required int Arena { get; init; }
    public required int Level { get; init; }

    /// <summary>Its battles: won or not.</summary>
    public required List<bool> Results { get; init; }
    public int Fought => Results.Count;
    public int Won => Results.Count(static won => won);
    public required int Chests { get; init; }
    public required Flow Coins { get; init; }
    public required Flow Gems { get; init; }
    public required int Upgrades { get; init; }

    /// <summary>Rewards of trophy road, journey, pass and calendar.</summary>
    public required int Rewards { get; init; }

    /// <summary>Cards of the deck that could rise but for the coins, and those that lack copies.</summary>
    public required int WaitForCoins { get; init; }
    public required int WaitForCopies { get; init; }
    public required List<(string Card, int Level)> Deck { get; init; }

    /// <summary>The level of each card that the player has.</summary>
    public required Dictionary<string, int> Cards { get; init; }

    /// <summary>Chests of each kind that have been won so far.</summary>
    public required Dictionary<string, int> Kinds { get; init; }

    /// <summary>Coins and gems by where they came from.</summary>
    public required Dictionary<(string Item, string From), long> Sources { get; init; }
    public required List<string> News { get; init; }

    public double DeckLevel => Deck.Average(card => card.Level);
}

sealed partial class PlayerLife
{
    /// <summary>Looks back on the day.</summary>
    async Task<Day> Look(Day? before)
    {
        var state = await player.State();
        var cards = await Cards();
        await using var scope = host.App.Services.CreateAsyncScope();
        var db = scope.ServiceProvider.GetRequiredService<BackendDb>();
        var since = host.Clock.GetUtcNow().UtcDateTime.Date;
        var lines = await db.Ledger.Where(line => line.PlayerId == player.Id && line.At >= since).ToListAsync();
        var (gems, coins) = await player.Purse();
        var deck = state.Decks.First(deck => deck.IsActive).CardIds;
        var rising = cards.Where(card => deck.Contains(card.CardId!) && card.Level < Levels.Highest).ToList();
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
        if (day.Arena > (before?.Arena ?? 1)) day.News.Add(Tables.Arenas[day.Arena - 1].Name);
        if (day.Level > (before?.Level ?? 1)) day.News.Add($"level {day.Level}");
        day.News.AddRange(day.Cards.Keys.Except(before?.Cards.Keys ?? (IEnumerable<string>)Tables.NewPlayer.Deck));
        return day;

        Flow Of(string item, long left) => new(lines.Where(line => line.Item == item && line.Change > 0).Sum(line => line.Change),
            -lines.Where(line => line.Item == item && line.Change < 0).Sum(line => line.Change), left);
    }
}
