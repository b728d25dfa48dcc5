namespace Backend.Economy;

/// <summary>What a player owns, and how its cards grow.</summary>
static class Inventory
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        var inventory = players.MapGroup("api/services/app/InventoryClient");
        inventory.MapGet("GetAll", GetAll);
        inventory.MapGet("GetCards", (PlayerId me, BackendDb db, GameTables tables) => CardsOf(me, db, tables));
        inventory.MapPost("UpgradeCard", Upgrade);
        matchServers.MapGet("api/services/app/Inventory/GetUserInventoryById",
            (long userId, BackendDb db, GameTables tables) => CardsOf(userId, db, tables));
    }

    /// <summary>A page of everything, kind by kind in the order in which they were asked for.</summary>
    static async Task<GetAllInventoryOutput> GetAll(
        PlayerId me, BackendDb db, GameTables tables, int[] itemTypes, int maxResultCount = 100, int skipCount = 0)
    {
        var player = await db.Player(me);
        var all = new List<InventoryDto>();
        foreach (var type in itemTypes is [] ? [2, 3, 1, 0] : itemTypes.Distinct())
            switch ((ItemType)type)
            {
                case ItemType.Gem: all.Add(new() { ItemType = ItemType.Gem, Amount = player.Gems }); break;
                case ItemType.Coin: all.Add(new() { ItemType = ItemType.Coin, Amount = player.Coins }); break;
                case ItemType.Card: all.AddRange(await CardsOf(me, db, tables)); break;
                case ItemType.Chest:
                    var chests = await db.Chests.Where(chest => chest.PlayerId == me.Value && chest.Slot != null)
                        .OrderBy(chest => chest.Slot).ToListAsync();
                    all.AddRange(chests.Select(chest => ChestSlots.Describe(chest, tables)));
                    break;
            }
        return new()
        {
            TotalCount = all.Count,
            Items = [.. all.Skip(skipCount).Take(Math.Clamp(maxResultCount, 0, 1000))],
        };
    }

    static async Task<InventoryDto> Upgrade(
        PlayerId me, UpgradeCardInput input, BackendDb db, GameTables tables, Deeds deeds)
    {
        var card = await db.Cards.FindAsync(me.Value, input.CardId ?? "") ?? throw new Refusal(ErrorCode.NotOwned);
        if (input.Level is { } wanted)
        {
            if (card.Level >= wanted) return Describe(card, tables); // the first answer got lost
            if (card.Level < wanted - 1) throw new Refusal(ErrorCode.NotReached);
        }
        if (card.Level >= Levels.Highest) throw new Refusal(ErrorCode.HighestLevel);
        var price = tables.Record(card.CardId).UpgradeRequirements[card.Level - 1];
        if (card.Spare < price.CardCount) throw new Refusal(ErrorCode.NotEnoughCards);
        var deed = await deeds.Begin(await db.Player(me), $"upgrade/{card.CardId}/{card.Level + 1}");
        deed.Pay(ItemType.Coin, price.CoinCount);
        await deed.AddCards(card.CardId, -price.CardCount);
        deed.AddExperience(tables.Upgrades.Experience[card.Level - 1]);
        card.Level++;
        return Describe(card, tables);
    }

    static async Task<List<InventoryDto>> CardsOf(long player, BackendDb db, GameTables tables)
    {
        var cards = await db.Cards.AsNoTracking().Where(card => card.PlayerId == player).ToListAsync();
        return [.. cards.Where(card => tables.CardById(card.CardId) is not null)
            .Select(card => Describe(card, tables))];
    }

    static InventoryDto Describe(OwnedCard card, GameTables tables) => new()
    {
        ItemType = ItemType.Card,
        CardId = card.CardId,
        Card = tables.Record(card.CardId),
        Amount = card.Spare + 1,
        Level = card.Level,
        NextLevelExp = card.Level < Levels.Highest ? tables.Upgrades.Experience[card.Level - 1] : null,
    };
}
