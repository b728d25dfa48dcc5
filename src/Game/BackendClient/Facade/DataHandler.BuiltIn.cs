using System.Security.Cryptography;
using System.Text.Json;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace DataManagement;

/// <summary>What the game knows without asking. It comes from the tables that the backend reads too.</summary>
public sealed partial class DataHandler
{
    /// <summary>Newcomers have all cards in a lesson, and what they have made of their own.</summary>
    public HttpResultDto<List<InventoryDto>> GetTutorialUserInventory() => new()
    {
        Result = [.. GameTables.Current.Catalogue.Select(static card => new InventoryDto
        {
            ItemType = ItemType.Card, CardId = card.Id, Card = card, Amount = 1,
            Level = Math.Max(1, InventoryManager.Instance?.GetCardLevel(card.Name ?? "") ?? 1),
        })],
    };

    public HttpResultDto<List<TowerDto>> GetTutorialUserTowers() => new() { Result = [.. GameTables.Current.TowersAt(1)] };

    public async Task RequestRemoteConfig(Action<DataTransferObjects.RemoteConfig>? success)
    {
        await World.Current.Scheduler.Delay(1, realTime: true);
        success?.Invoke(BuiltInTexts.Configuration(GameTables.Current));
    }

    public async Task RequestRemoteConfigMD5(Action<string>? result)
    {
        await World.Current.Scheduler.Delay(1, realTime: true);
        var configuration = JsonSerializer.SerializeToUtf8Bytes(BuiltInTexts.Configuration(GameTables.Current), WireFormat.Options);
        result?.Invoke(Convert.ToHexStringLower(MD5.HashData(configuration)));
    }
}
