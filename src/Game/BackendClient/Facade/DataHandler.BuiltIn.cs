using System.Security.Cryptography;
using System.Text.Json;
using DataManagement.DataTransferObjects;
using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace DataManagement;

/// <summary>What the game knows without asking. It comes from the tables that the backend reads too.</summary>
public sealed partial class DataHandler
{
    static GameTables Tables => GameTables.Of(World.Current.Options.AssetFolder);

    /// <summary>What both sides of a tutorial match own: every card, at the first level.</summary>
    public HttpResultDto<List<InventoryDto>> GetTutorialUserInventory() => new()
    {
        Result = [.. Tables.Catalogue.Select(card =>
            new InventoryDto { ItemType = ItemType.Card, CardId = card.Id, Card = card, Amount = 1, Level = 1 })],
    };

    public HttpResultDto<List<TowerDto>> GetTutorialUserTowers() =>
        new() { Result = [.. Tables.Towers.Select(tower => tower.ToDto(1))] };

    public async Task RequestRemoteConfig(Action<RemoteConfig>? success)
    {
        await World.Current.Scheduler.Delay(1, realTime: true);
        success?.Invoke(Configuration());
    }

    public async Task RequestRemoteConfigMD5(Action<string>? result)
    {
        await World.Current.Scheduler.Delay(1, realTime: true);
        var configuration = JsonSerializer.SerializeToUtf8Bytes(Configuration(), WireFormat.Options);
        result?.Invoke(Convert.ToHexStringLower(MD5.HashData(configuration)));
    }

    static RemoteConfig Configuration()
    {
        List<int> Coins(CardRarityType rarity) => [.. Tables.Upgrades.Of(rarity).Select(step => (int)step.CoinCount)];
        List<int> Copies(CardRarityType rarity) => [.. Tables.Upgrades.Of(rarity).Select(step => step.CardCount)];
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
            // Both records name the same numbers, in letters of another case.
            unitStats = [.. Tables.Catalogue.Select(card => new UnitStat
            {
                unitName = card.Name,
                statDefinitions = JsonSerializer.SerializeToNode(card.StatDefinitions, WireFormat.Options)
                    .Deserialize<DataTransferObjects.StatDefinition>(WireFormat.Options)!,
            })],
        };
    }
}
