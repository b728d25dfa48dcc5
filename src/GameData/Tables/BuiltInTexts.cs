using System.Text.Json;
using DataManagement.DataTransferObjects;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameData;

/// <summary>
/// What the game knows without asking: the online configuration. It is the tables in other words, so nothing in it can
/// be out of date.
/// </summary>
public static class BuiltInTexts
{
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
        JsonSerializer.Deserialize<DataManagement.DataTransferObjects.StatDefinition>(
            JsonSerializer.SerializeToUtf8Bytes(card.StatDefinitions, WireFormat.Options), WireFormat.Options)!;
}
