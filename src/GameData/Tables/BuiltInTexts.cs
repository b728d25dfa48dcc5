using System.Text.Json;
using DataManagement.DataTransferObjects;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameData;

/// <summary>
/// What the game knows without asking: the online configuration, and what a player has in the tutorial. They are the
/// tables in other words, so nothing in them can be out of date.
/// </summary>
public static class BuiltInTexts
{
    /// <summary>The text of a name such as "Common/RemoteConfig"; none for others.</summary>
    public static string? Find(GameTables tables, string name) => name switch
    {
        "Common/RemoteConfig" => Write(Configuration(tables)),
        "Common/TutorialUserInventory" => Write(new HttpResultDto<List<InventoryDto>> { Result = Cards(tables) }),
        "Common/TutorialUserTowers" => Write(new HttpResultDto<List<TowerDto>> { Result = tables.TowersAt(1) }),
        _ => null,
    };

    static string Write<T>(T content) => JsonSerializer.Serialize(content, WireFormat.Options);

    static List<InventoryDto> Cards(GameTables tables) =>
        [.. tables.Cards.Where(card => card.IsCollectible).Select(card =>
        new InventoryDto
        {
            ItemType = ItemType.Card,
            CardId = card.Id,
            Card = tables.Record(card.Id),
            Amount = 1,
            Level = 1,
        })];

    public static RemoteConfig Configuration(GameTables tables)
    {
        List<int> Coins(CardRarityType rarity) => [.. tables.Upgrades.Of(rarity).Select(price => (int)price.CoinCount)];
        List<int> Copies(CardRarityType rarity) => [.. tables.Upgrades.Of(rarity).Select(price => price.CardCount)];
        return new()
        {
            generalData = new()
            {
                commonCardUpgradeCosts = Coins(CardRarityType.Common),
                rareCardUpgradeCosts = Coins(CardRarityType.Rare),
                epicCardUpgradeCosts = Coins(CardRarityType.Epic),
                legendaryCardUpgradeCosts = Coins(CardRarityType.Legendary),
                uniuqeCardUpgradeCosts = Coins(CardRarityType.Mythic),
                commonCardUpgradeCardsNeeded = Copies(CardRarityType.Common),
                rareCardUpgradeCardsNeeded = Copies(CardRarityType.Rare),
                epicCardUpgradeCardsNeeded = Copies(CardRarityType.Epic),
                legendaryCardUpgradeCardsNeeded = Copies(CardRarityType.Legendary),
                uniuqeCardUpgradeCardsNeeded = Copies(CardRarityType.Mythic),
            },
            unitStats = [.. tables.Catalogue.Select(card => new UnitStat
            {
                unitName = card.Name,
                statDefinitions = Describe(card),
            })],
        };
    }

    // Both records have the same members. Only the first letters of their names differ, which readers don't mind.
    static DataManagement.DataTransferObjects.StatDefinition Describe(CardDto card) =>
        JsonSerializer.Deserialize<DataManagement.DataTransferObjects.StatDefinition>(Write(card.StatDefinitions),
            WireFormat.Options)!;
}
