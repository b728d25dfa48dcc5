/*
 * Checks the tables of the economy against each other and against the places that the menus have.
 * Run makes one instance and calls six checks, one for each area, which all add sentences to the
 * shared list of faults. A fault doesn't stop the run, so one pass can report many. Rewards from
 * all areas go through CheckReward, which also looks up the chests and cards that they name.
 */
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameData;

/// <summary>Finds what would pay too much, nothing at all, or leave the menus without something to show.</summary>
public sealed class EconomyCheck
{
    // The shop and the profile show as many as they have places for.
    static readonly string[] gemPacks = ["50_gem", "240_gem", "720_gem", "1600_gem", "4000_gem", "10000_gem"];
    /// <summary>
    /// StepsBetween is in trophies: steps of the road stand at multiples of 50. The others are
    /// exact counts, so more is as wrong as fewer.
    /// </summary>
    const int CoinPacks = 3, DailyOffers = 6, Days = 7, StepsBetween = 50;

    readonly GameTables tables;
    readonly List<string> faults = [];

    EconomyCheck(GameTables tables) => this.tables = tables;

    /// <summary>Sentences that say where to look; none when all is well.</summary>
    public static List<string> Run(GameTables tables)
    {
        var check = new EconomyCheck(tables);
        check.CheckArenas();
        check.CheckChests();
        check.CheckLevels();
        check.CheckNewPlayers();
        check.CheckCalendar();
        check.CheckShop();
        return check.faults;
    }

    /// <summary>
    /// Takes the condition that is wrong, not the one that must hold. The text is built before the
    /// call even when all is well, so whatever stands in it must also work for good rows.
    /// </summary>
    void Fault(bool isWrong, string text)
    {
        if (isWrong) faults.Add(text);
    }

    void CheckArenas()
    {
        var arenas = tables.Arenas;
        Fault(arenas[0].Trophies != 0, "arenas: the first one must be open from the start.");
        for (var i = 0; i < arenas.Count; i++)
        {
            var arena = arenas[i];
            // The last arena has no upper end, so any number of trophies below int.MaxValue fits
            // it.
            var next = i + 1 < arenas.Count ? arenas[i + 1].Trophies : int.MaxValue;
            // The place in the list must equal the number of the ArenaType, and trophies must rise
            // strictly from arena to arena.
            Fault(arena.Type != (ArenaType)i || arena.Trophies >= next, $"arenas: {arena.Name} is out of order.");
            var before = arena.Trophies;
            foreach (var step in arena.Road)
            {
                var place = $"arenas: the step at {step.At}";
                // A step lies strictly between the trophies of its arena and those of the next.
                // With arenas at 0 and 300, steps at 50 to 250 pass, while 0, 300 and 120 don't.
                Fault(step.At <= before || step.At >= next || step.At % StepsBetween != 0,
                    $"{place} has no place on the map of {arena.Name}.");
                CheckReward(place, step.Reward);
                if (step.Or is null) continue;
                CheckReward(place, step.Or);
                Fault(step.Reward.Cards == 0 || step.Or.Cards == 0, $"{place} may only offer a card for a card.");
            }
        }
    }

    void CheckChests()
    {
        CheckNames("chests", tables.Chests.Select(chest => chest.Name));
        foreach (var chest in tables.Chests)
        {
            var place = $"chests: {chest.Name}";
            Fault(chest.Lock >= TimeSpan.FromDays(1), $"{place} must open within a day: its clock shows no more.");
            // The pattern wants exactly two numbers, the first not negative and the second no
            // smaller: [0, 0] and [10, 40] pass, [40, 10] and [10] don't.
            var isRange = chest.Coins is [>= 0, var most] && most >= chest.Coins[0];
            Fault(!isRange, $"{place} needs the least and the most coins.");
            // There must be a copy for each stack, and stacks and weights come together or not at
            // all. Ten cards in three stacks with weights pass; two cards in three stacks don't,
            // nor do three stacks without weights.
            var canShare = chest.Cards >= chest.Stacks && chest.Stacks > 0 == chest.Weights.Values.Sum() > 0;
            Fault(!canShare, $"{place} can't share out its cards.");
            Fault(chest.First is { } card && tables.Card(card) is not { Rarity: CardRarityType.Common },
                $"{place} begins with {chest.First}, which is no common card.");
        }
        // Wrapping the name in a Reward lets CheckReward find out whether the chest exists.
        foreach (var chest in tables.Match.Chests) CheckReward("match: the chests", new() { Chest = chest });
        var won = tables.Chests.Where(chest => tables.Match.Chests.Contains(chest.Name)).ToList();
        // Each rarity that players can own needs a weight above 0 in at least one chest won in a
        // match. Only Weights count here, not Fixed.
        foreach (var rarity in tables.Cards.Where(card => card.IsCollectible).Select(card => card.Rarity).Distinct())
            Fault(!won.Exists(chest => chest.Weights.GetValueOrDefault(rarity) > 0),
                $"chests: none that is won in a match holds {rarity} cards.");
    }

    void CheckLevels()
    {
        Fault(tables.Levels.Rows.Count != Levels.Highest, $"levels: there must be {Levels.Highest}.");
        foreach (var (row, level) in tables.Levels.Rows.Select((row, index) => (row, index + 1)))
        {
            // Without experience two levels would begin at the same point, and LevelTable.At would
            // skip one: with begins of 0, 100 and 100, 100 experience gives level 3 at once.
            Fault(row.Experience <= 0, $"levels: level {level} needs some experience.");
            Fault(row.Perks.Count > 3, $"levels: level {level} has more perks than can be shown.");
            CheckRewards($"levels: level {level}", row.Rewards);
        }
        var upgrades = tables.Upgrades;
        CheckRise("copies", upgrades.Copies);
        CheckRise("coins", upgrades.Coins);
        CheckRise("experience", upgrades.Experience);
        // UpgradeTable.Of looks the rarity up directly and throws when it is missing.
        foreach (var rarity in Enum.GetValues<CardRarityType>())
            Fault(!upgrades.Rarities.ContainsKey(rarity), $"upgrades: {rarity} cards have no price.");

        // There is one price fewer than levels, as the highest has no next. Equal neighbours pass:
        // 2, 4, 4 is in order, 4, 2 isn't. The length matters because UpgradeTable.Of zips copies
        // with coins and would silently stop at the shorter row.
        void CheckRise(string name, IReadOnlyList<int> row) =>
            Fault(row.Count != Levels.Highest - 1 || !row.SequenceEqual(row.Order()),
                $"upgrades: {name} must rise {Levels.Highest - 1} times.");
    }

    void CheckNewPlayers()
    {
        var rules = tables.NewPlayer;
        var deck = rules.Deck.Select(tables.Card).ToList();
        // A name without a card fails too, since null doesn't match the pattern.
        Fault(deck.Distinct().Count() != 8
            || !deck.TrueForAll(card => card is { IsCollectible: true, Arena: ArenaType.Arena1 }),
            "new-player: the deck must have eight different cards of the first arena.");
        Fault(rules.Tutorial.Count != 2
            || !rules.Tutorial.All(rewards => rewards.Count(reward => reward.Chest is not null) == 1),
            "new-player: each of the two matches of the tutorial must bring a chest.");
        foreach (var rewards in rules.Tutorial) CheckRewards("new-player: the tutorial", rewards);
        var price = tables.Upgrades.Of(CardRarityType.Common)[0];
        // The coins must be there from the start, and a single reward must bring enough copies of
        // a card in the deck. If the first upgrade takes 2 copies, two rewards of one copy each
        // don't count.
        var canUpgrade = rules.Coins >= price.CoinCount && rules.Tutorial.SelectMany(rewards => rewards)
            .Any(reward => reward.Card is { } card && rules.Deck.Contains(card) && reward.Cards >= price.CardCount);
        Fault(!canUpgrade, "new-player: after the tutorial the player must be able to upgrade a card.");
        if (rules.Welcome.Reward is { } welcome) CheckReward("new-player: the welcome", welcome);
        CheckReward("new-player: the linked account", rules.LinkedAccount);
    }

    void CheckCalendar()
    {
        Fault(tables.DailyRewards.Count != Days, $"daily-rewards: there must be {Days} days.");
        foreach (var rewards in tables.DailyRewards) CheckRewards("daily-rewards", rewards);
        Fault(tables.DailyOffer.Count != DailyOffers, $"daily-offer: there must be {DailyOffers} things.");
        foreach (var offer in tables.DailyOffer) CheckReward("daily-offer", offer.Reward);
        // Neither row may be empty: PassTable.Of takes the step modulo the row's length, which
        // would divide by zero.
        CheckRewards("pass: the free row", tables.Pass.Free);
        CheckRewards("pass: the premium row", tables.Pass.Premium);
    }

    void CheckShop()
    {
        CheckNames("products", tables.Products.Select(product => product.Name));
        foreach (var pack in gemPacks)
            Fault(!tables.Products.Any(product => product.Name == pack), $"products: {pack} is missing.");
        // Only products outside special offers that give coins and nothing else count as packs.
        Fault(tables.Products.Count(product => product is { Offer: null, Gives: [{ Coins: > 0 }] }) != CoinPacks,
            $"products: there must be {CoinPacks} packs of coins: upgrades offer one of them to who lacks some.");
        foreach (var product in tables.Products)
        {
            Fault(product.Price <= 0, $"products: {product.Name} has no price.");
            // A pass may give nothing of its own, because what it brings is the premium row.
            if (!product.IsPass) CheckRewards($"products: {product.Name}", product.Gives);
            // Only real money has fractions: 4.99 passes for Iap and fails for gems or coins.
            var isWhole = product.Currency == ItemType.Iap || product.Price % 1 == 0;
            Fault(!isWhole, $"products: {product.Name} costs parts of a coin.");
        }
        CheckNames("shelves", tables.Shelves.Select(shelf => shelf.Product));
        foreach (var name in tables.Products.Select(product => product.Name).Except(tables.Shelves.Select(shelf => shelf.Product)))
            faults.Add($"shelves: {name} is sold, and stands nowhere.");
        // Gathers every product name that boosters, conditions and shelves mention. Together with
        // the check above, products and shelves must match both ways. Distinct keeps a missing
        // name from being reported once for each mention.
        var named = tables.Boosters.SelectMany(booster => booster.With.Concat(booster.Without).Append(booster.Product))
            .Concat(tables.Products.SelectMany(product => product.With)).Concat(tables.Shelves.Select(shelf => shelf.Product));
        foreach (var product in named.Distinct())
            Fault(!tables.Products.Any(known => known.Name == product), $"products, boosters and shelves: there is no product {product}.");
    }

    /// <summary>
    /// Chests and products make their ids from their names, so twins would share an id. A name is
    /// reported once, however often it is repeated.
    /// </summary>
    void CheckNames(string place, IEnumerable<string> names)
    {
        foreach (var name in names.GroupBy(name => name).Where(name => name.Count() > 1))
            faults.Add($"{place}: {name.Key} stands there twice.");
    }

    void CheckRewards(string place, IReadOnlyList<Reward> rewards)
    {
        Fault(rewards.Count == 0, $"{place} gives nothing.");
        foreach (var reward in rewards) CheckReward(place, reward);
    }

    void CheckReward(string place, Reward reward)
    {
        // Exactly one kind must be there: 100 coins pass, 100 coins with 10 gems don't, and
        // neither does a Card or Rarity without a number of Cards.
        bool[] kinds = [reward.Coins > 0, reward.Gems > 0, reward.Cards > 0, reward.Chest is not null];
        Fault(kinds.Count(isThere => isThere) != 1, $"{place} must name one thing for each reward.");
        if (reward.Chest is { } chest)
            Fault(!tables.Chests.Any(known => known.Name == chest),
                $"{place} gives a chest {chest}, which does not exist.");
        // A reward that leaves the card to be picked names none and skips this. A card without a
        // cost fails, as does an unknown one.
        if (reward.Card is { } card)
            Fault(tables.Card(card) is not { IsCollectible: true },
                $"{place} gives a card {card}, which nobody can own.");
    }
}
