using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Players;

/// <summary>Gives without a reason. Only in development, and coins and gems never on a player's own word.</summary>
static class Grants
{
    public static void Map(IEndpointRouteBuilder matchServers, IEndpointRouteBuilder development)
    {
        development.MapPost("api/services/app/InventoryClient/AddAllCardsToUser", async (
            PlayerId me, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var deed = await Begin(await db.Player(me), deeds);
            foreach (var card in tables.Cards.Where(card => card.IsCollectible)) await deed.AddCards(card.Id, 1);
            return true;
        });
        var inventory = matchServers.MapGroup("api/services/app/Inventory");
        inventory.MapPost("AddCoinToUserInventoryV2", (AddCoinToUserInventoryInput input, BackendDb db, Deeds deeds) =>
            Add(input.UserId, new() { Type = ItemType.Coin, Amount = input.Amount }, db, deeds));
        inventory.MapPost("AddGemToUserInventoryV2", (AddGemToUserInventoryInput input, BackendDb db, Deeds deeds) =>
            Add(input.UserId, new() { Type = ItemType.Gem, Amount = input.Amount }, db, deeds));
        inventory.MapPost("AddChestToUserInventoryV2", async (
            AddChestToUserInventoryInput input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var kind = tables.Chests.FirstOrDefault(chest => chest.Id == input.ChestId)
                ?? throw new Refusal(ErrorCode.Unknown);
            var deed = await Begin(await db.Player(input.UserId ?? 0), deeds);
            return ChestSlots.Describe(await deed.Store(kind) ?? throw new Refusal(ErrorCode.NotReached), tables);
        });
    }

    static async Task<InventoryDto> Add(long? id, ObtainableItem item, BackendDb db, Deeds deeds)
    {
        if (item.Amount is < 1 or > 1_000_000) throw new Refusal(ErrorCode.BadRequest);
        var player = await db.Player(id ?? 0);
        await (await Begin(player, deeds)).Add([item]);
        return new() { ItemType = item.Type, Amount = item.Type == ItemType.Gem ? player.Gems : player.Coins };
    }

    static Task<Deed> Begin(Player player, Deeds deeds) => deeds.Begin(player, $"granted/{Guid.NewGuid()}");
}
