namespace Backend.Economy;

/// <summary>The chests that a player has won: each takes its time to open, one after the other, or some gems.</summary>
static class ChestSlots
{
    public const int Count = 4;

    // Clocks of players run a little ahead.
    static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    public static void Map(IEndpointRouteBuilder players)
    {
        var inventory = players.MapGroup("api/services/app/InventoryClient");
        inventory.MapPost("OpenChestRequest", Start);
        inventory.MapPost("ClaimChestItem", Claim);
        inventory.MapPost("OpenChestNow", OpenNow);
    }

    static async Task<InventoryDto> Start(
        PlayerId me, OpenChestRequestInput input, BackendDb db, GameTables tables, Deeds deeds)
    {
        var chest = await Find(db, me, input.Id);
        var now = deeds.Now;
        if (chest.Slot is null) throw new Refusal(ErrorCode.AlreadyTaken);
        if (chest.OpensAt is not null) return Describe(chest, tables);
        if (await db.Chests.AnyAsync(other => other.PlayerId == me && other.Slot != null && other.OpensAt > now))
            throw new Refusal(ErrorCode.OtherChestOpens);
        chest.StartedAt = now;
        chest.OpensAt = now + tables.Chest(chest.Kind).Lock;
        return Describe(chest, tables);
    }

    static async Task<ClaimChestItemOutput> Claim(
        PlayerId me, ClaimChestItemInput input, BackendDb db, GameTables tables, Deeds deeds)
    {
        var chest = await Find(db, me, input.Id);
        if (chest.Contents is null && !(chest.OpensAt <= deeds.Now + patience))
            throw new Refusal(ErrorCode.StillLocked);
        return await Open(chest, 0, db, tables, deeds);
    }

    static async Task<ClaimChestItemOutput> OpenNow(
        PlayerId me, OpenChestRequestInput input, BackendDb db, GameTables tables, Deeds deeds)
    {
        var chest = await Find(db, me, input.Id);
        var kind = tables.Chest(chest.Kind);
        return await Open(chest, kind.GemsFor(chest.OpensAt - deeds.Now ?? kind.Lock), db, tables, deeds);
    }

    /// <summary>Opens a chest. Whoever asks again, because the answer got lost, is told the same.</summary>
    static async Task<ClaimChestItemOutput> Open(Chest chest, int gems, BackendDb db, GameTables tables, Deeds deeds)
    {
        if (chest.Contents is null)
        {
            var player = await db.Player(chest.PlayerId);
            var deed = await deeds.Begin(player, $"opened/{chest.Id}");
            if (player.Tutorial >= Players.Tutorial.Over) deed.Pay(ItemType.Gem, gems);
            chest.Contents = deed.Open(tables.Chest(chest.Kind), new(chest.Seed));
            chest.Slot = null;
            await deed.Add(chest.Contents);
        }
        return new() { InventoryItem = Describe(chest, tables), ObtainedItems = chest.Contents };
    }

    static async Task<Chest> Find(BackendDb db, long player, string? id) =>
        Guid.TryParse(id, out var guid) && await db.Chests.FindAsync(guid) is { } chest && chest.PlayerId == player
            ? chest : throw new Refusal(ErrorCode.Unknown);

    public static ChestSlot? Describe(Chest? chest, GameTables tables, DateTime now) => chest is null ? null : new()
    {
        InventoryId = chest.Id.ToString(),
        ChestId = tables.Chest(chest.Kind).Id.ToString(),
        IsOpening = chest.OpensAt is not null,
        OpenRequestTime = chest.StartedAt,
        EndTime = chest.OpensAt,
        Second = chest.OpensAt is { } end ? Math.Max(0, (end - now).TotalSeconds) : null,
    };

    public static InventoryDto Describe(Chest chest, GameTables tables)
    {
        var kind = tables.Chest(chest.Kind);
        return new()
        {
            ItemType = ItemType.Chest,
            ChestId = kind.Id.ToString(),
            Chest = new() { Name = kind.Name, Type = kind.Type },
            Amount = chest.Slot is null ? 0 : 1,
        };
    }
}
