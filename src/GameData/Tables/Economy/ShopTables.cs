using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameData;

/// <summary>Something that the shop sells.</summary>
public sealed record ProductRow
{
    public required string Name { get; init; }

    /// <summary>The key of what players call it.</summary>
    public string Title => $"Product.{Name}";
    public required decimal Price { get; init; }

    /// <summary><see cref="ItemType.Iap"/> is real money.</summary>
    public ItemType Currency { get; init; } = ItemType.Iap;
    public IReadOnlyList<Reward> Gives { get; init; } = [];

    /// <summary>It opens the premium row of this month's pass.</summary>
    public bool IsPass { get; init; }

    /// <summary>The special offer that it belongs to.</summary>
    public string? Offer { get; init; }

    /// <summary>The matches that a player must have played to see it, and what he must have bought.</summary>
    public int After { get; init; }
    public IReadOnlyList<string> With { get; init; } = [];

    /// <summary>How often a player may buy it; 0: as often as wanted.</summary>
    public int Limit { get; init; }

    public Guid Id => field == Guid.Empty ? field = Ids.Of($"product/{Name}") : field;

    public VelnorHttpService.ProductDto ToDto(GameTables tables)
    {
        var (type, amount) = this switch
        {
            { IsPass: true } => (ItemType.BattlePass, 1),
            { Gives: [{ Gems: > 0 and var gems }] } => (ItemType.Gem, gems),
            { Gives: [{ Coins: > 0 and var coins }] } => (ItemType.Coin, coins),
            _ => (ItemType.Chest, 1),
        };
        return new()
        {
            Id = Id.ToString(),
            Name = Name,
            DisplayName = Title,
            CurrencyType = Currency,
            ItemType = type,
            ChestId = Gives is [{ Chest: { } chest }] ? tables.Chests.First(row => row.Name == chest).Id.ToString() : null,
            Amount = amount,
            Price = Price,
            IsInShop = true,
            IsActive = true,
            OfferTemplateId = Offer is { } offer ? Ids.Of($"offer/{offer}").ToString() : null,
        };
    }
}

/// <summary>One of the six things that the shop offers a player for a day.</summary>
public sealed record DailyOfferRow
{
    public required Reward Reward { get; init; }

    /// <summary>0 is a gift.</summary>
    public int Price { get; init; }
    public ItemType Currency { get; init; } = ItemType.Coin;

    /// <summary>The player's level that unlocks it.</summary>
    public int Level { get; init; } = 1;
}

/// <summary>An offer that a player gets for some hours after a certain match.</summary>
public sealed record BoosterRow
{
    public required string Name { get; init; }
    public required string Product { get; init; }
    public required int Match { get; init; }
    public required int Hours { get; init; }

    /// <summary>Products that the player must have bought, or must not.</summary>
    public IReadOnlyList<string> With { get; init; } = [];
    public IReadOnlyList<string> Without { get; init; } = [];
}
