namespace _Scripts.ShopSystem;

/// <summary>The shop's sections, from the top down.</summary>
public enum ShopCategory { Offers, Daily, Chests, Gems, Coins }

/// <summary>What is special about an offer: when it comes, and how long it stays.</summary>
public enum OfferProductType
{
    None, BattleOfferProduct, WeeklyOfferSupportPackProduct, WeeklyOfferWarriorPackProduct, WelcomeOfferProduct,
    SpecialOfferProduct1, SpecialOfferProduct2, MediumSessionPackOfferProduct, UpdateOfferProduct1, UpdateOfferProduct2,
    FirstPurchaseBonusOfferProduct1, FirstPurchaseBonusOfferProduct2, FirstPurchaseBonusOfferProduct3,
    ReadyForAdvantureOfferProduct, ExclusiveOfferProduct, WelcomeOfferV2Product,
    UpgradeOfferProduct1, UpgradeOfferProduct2, UpgradeOfferProduct3, UpgradeOfferProduct4, RefillOfferProduct,
    ProPlayerOfferProduct, HeroBoosterOfferProduct, MasterHeroBoosterOfferProduct,
    CardMarketOfferProduct1, CardMarketOfferProduct2, CardMarketOfferProduct3,
    FirstGemPurchaseOfferProduct1, FirstGemPurchaseOfferProduct2, FirstGemPurchaseOfferProduct3,
    FirstGemPurchaseOfferProduct4, FirstGemPurchaseOfferProduct5, FirstGemPurchaseOfferProduct6,
    GemFiestaOfferProduct1, GemFiestaOfferProduct2, GemFiestaOfferProduct3,
    GemFiestaOfferProduct4, GemFiestaOfferProduct5, GemFiestaOfferProduct6,
    InvincibleBoosterOfferProduct, SuperHeroBoosterOfferProduct,
}

/// <summary>How the shop shows a product.</summary>
public sealed record ShopData
{
    public required string Product { get; init; }
    public required ShopCategory Section { get; init; }

    /// <summary>Its picture among the treasures, how large it is, and how far below the tile's upper edge.</summary>
    public required string Picture { get; init; }
    public float Size { get; init; } = 176;
    public float Top { get; init; } = -22;

    /// <summary>The key of what it is called before one buys it; the product's own title without one.</summary>
    public string? Name { get; init; }
    public OfferProductType Offer { get; init; }

    /// <summary>Many buy it, and the shop says so: of a chest.</summary>
    public bool IsPopular { get; init; }

    /// <summary>Where this device remembers how often it was bought.</summary>
    public string Remembered { get => field ?? $"bought_{Product}"; init; }
}
