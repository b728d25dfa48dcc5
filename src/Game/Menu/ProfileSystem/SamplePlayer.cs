/*
 * Puts a made-up player into the game's shared managers, with everything drawn from the current
 * game tables. Enter sets up the catalogue and the managers first, because the cards, decks and
 * chests after them are looked up there. The small methods below it turn table rows into the
 * records that a backend would send. What varies from card to card comes from its index and not
 * from chance, so the same tables give the same cards, levels and amounts each time.
 */
using _Scripts.ShopSystem;
using ChestSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.ProfileSystem;

/// <summary>Somebody who has played for a while. Pictures and tests of screens show him where there is no backend.</summary>
public static class SamplePlayer
{
    static readonly string[] deck = ["Knight", "Howitzer", "Wasp", "Ozuren", "BazookaTroop", "Ufo", "MiningMech", "Mine"];

    /// <summary>
    /// Trophies also set the best score, 24 higher, and how much of the road has been collected:
    /// 432 gives a best of 456.
    /// </summary>
    public static void Enter(int trophies = 432)
    {
        // A manager that already exists is kept, here and below; only a missing one is made.
        var catalogue = AllCardsList.Instance ??= AllCardsList.Of(GameTables.Current);
        var inventory = InventoryManager.Instance ??= new() { Name = "Inventory" };
        var shop = ShopManager.Instance ??= new() { Name = "Shop" };
        shop.LoadShopItems(GameTables.Current.Products.Select(static product => product.ToDto(GameTables.Current)));
        UserCardManager.Instance ??= new() { Name = "UserCards" };
        // The filter comes before the index, so i counts found cards only. Owned uses it to spread
        // levels and amounts.
        inventory.Take([Item(ItemType.Gem, 365), Item(ItemType.Coin, 12480)],
            [.. catalogue.AllCards.Where(IsFound).Select((card, i) => Owned(catalogue, card, i))]);

        // BigFist alone is left out, so one card remains that he has not seen.
        SeenCards.Data.Names = [.. catalogue.AllCards.Where(static card => card.Name != "BigFist").Select(static card => card.Name)];

        var ids = catalogue.AllCards.Where(IsFound).Select(static card => card.backendID).ToList();
        // Each name in the deck must be in the catalogue; a missing one throws here.
        var first = deck.Select(name => catalogue.GetCardByName(name)!.backendID).ToList();
        // The experience lies 310 past the beginning of level 7, to agree with LevelPoint. Deck 1
        // is the active one; decks 2 and 3 share cards when fewer than sixteen are found. The
        // chests show three states: time run out a minute ago, 192 minutes left, and not begun.
        ProfileManager.Instance.UserGameStateDto = new()
        {
            Name = "Mara", LevelPoint = 7, Experience = GameTables.Current.Levels.BeginOf(7) + 310, TrophyScore = trophies, HighestScore = trophies + 24,
            CurrentTutorial = TutorialTypes.Tutorial3, TotalPlayerWin = 61, TotalBotWin = 44, ThreeStarWinCount = 38,
            Decks = [Deck(1, first), Deck(2, [.. ids.Take(8)]), Deck(3, [.. ids.TakeLast(8)])],
            ChestSlot1 = Chest("Hyper", -1), ChestSlot2 = Chest("Mega", 192), ChestSlot3 = Chest("Super", null),
        };
        // Steps within the last 40 trophies stay uncollected: with 432, a step at 391 has been
        // taken, while one at 400 is reached and still waits. The optional reward asks for card
        // number 3, so that it differs from the first when both are cards of one rarity.
        ProfileManager.Instance.OnTrophyDataLoaded([.. GameTables.Current.Arenas.SelectMany(arena => arena.Road.Select(step => new TrophyDto
        {
            Id = $"{step.Id}", ArenaId = $"{arena.Id}", ReachPoint = step.At, IsObtain = step.At < trophies - 40,
            TrophyContents = [Content(step.Reward)], OptionalTrophyContents = step.Or is { } other ? [Content(other, 3)] : [],
        }))]);
        // The same level as LevelPoint above; change both together.
        AllTowerList.Instance.TowerDtos = GameTables.Current.TowersAt(7);
    }

    /// <summary>Cards of his first two arenas, and those of his deck.</summary>
    static bool IsFound(Card card) => GameTables.Current.Card(card.Name)!.Arena <= ArenaType.Arena2 || deck.Contains(card.Name);

    static InventoryDto Item(ItemType type, long amount) => new() { ItemType = type, Amount = amount };

    static InventoryDto Owned(AllCardsList catalogue, Card card, int i)
    {
        var record = catalogue.GetCard(card)!;
        // Rarer cards are lower, and neighbours differ by up to two levels: rarity 0 gives 7, 6, 5
        // and then 7 again. The floor of 1 keeps the index level - 1 valid in the lists below.
        var level = Math.Max(1, 7 - (int)record.Rarity - i % 3);
        // The amount is 3 to 11 tenths of this, plus one. If 20 are needed, card 0 has 7 and card
        // 7 has 23, so some cards can be upgraded and others cannot.
        var needed = record.UpgradeRequirements[level - 1].CardCount;
        return new()
        {
            ItemType = ItemType.Card, CardId = record.Id, Card = record, Level = level, NextLevelExp = GameTables.Current.Upgrades.Experience[level - 1],
            Amount = 1 + needed * (3 + i * 5 % 9) / 10,
        };
    }

    static UserDeck Deck(int id, List<string> cards) => new() { DeckId = id, IsActive = id == 1, CardIds = cards };

    /// <param name="minutes">What is left of its time; none while nobody has begun to open it.</param>
    static ChestSlot Chest(string name, double? minutes) => new()
    {
        ChestId = ChestListManager.Instance.chests.Find(chest => chest.name == name)!.id, InventoryId = name,
        IsOpening = minutes is not null, EndTime = World.Current.Time.UtcNow.AddMinutes(minutes ?? 0), Second = Math.Max(0, minutes * 60 ?? 0),
    };

    /// <summary>
    /// The first kind that fits wins, in the order coins, gems, chest; whatever is left counts as
    /// cards. The number picks among the collectible cards of that rarity, counted from 0, and
    /// throws when there are too few.
    /// </summary>
    static TrophyContent Content(Reward reward, int number = 0) => reward switch
    {
        { Coins: > 0 } => new() { ItemType = ItemType.Coin, Amount = reward.Coins },
        { Gems: > 0 } => new() { ItemType = ItemType.Gem, Amount = reward.Gems },
        { Chest: { } chest } => new() { ItemType = ItemType.Chest, ItemId = $"{GameTables.Current.Chests.First(row => row.Name == chest).Id}", Amount = 1 },
        _ => new()
        {
            ItemType = ItemType.Card, Amount = reward.Cards,
            ItemId = GameTables.Current.Cards.Where(card => card.IsCollectible && card.Rarity == reward.Rarity).ElementAt(number).Id,
        },
    };
}
