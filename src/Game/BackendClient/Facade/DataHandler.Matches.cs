using VelnorHttpService.Velnor.InventoryService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace DataManagement;

/// <summary>What a match needs to know, on the player's side and on the server's.</summary>
public sealed partial class DataHandler
{
    public void RegenerateMatchToken(Action<UserGameStateDto>? result, OnError? error = null) =>
        Player.RegenerateMatchToken(result, error);

    public Task<HttpResultDto<PotentialMatchablePlayers>> GetNumberOfPotentialMatchablePlayers(
        int lowestTrophies, int highestTrophies) =>
        PotentialMatchmakingService.Instance.GetNumberOfPotentialMatchablePlayers(lowestTrophies, highestTrophies);

    public Task<HttpResultDto<List<RewardLogDto>>> GetTakenRewardByHistoryIdAsync(GetTakenRewardByHistoryIdDto input) =>
        HistoryService.Instance.GetTakenRewardByHistoryIdAsync(input);

    public Task<HttpResultDto<UserGameStateDto>> ServerGetUserGameStateByIdAsync(GetUserGameStateByIdInput input) =>
        Player.ServerGetUserGameStateByIdAsync(input);

    public Task<HttpResultDto<string>> ServerGetUserNameByIdAsync(int profileIndex) =>
        Player.ServerGetUserNameByIdAsync(profileIndex);

    public Task<HttpResultDto<List<InventoryDto>>> GetUserInventory(GetUserInventoryByIdInput input) =>
        InventoryService.Instance.GetUserInventoryByIdAsync(input);

    public Task<HttpResultDto<List<TowerDto>>> GetUserTowers(GetUserTowersInput input) =>
        Player.ServerGetUserTowersAsync(input);

    public void RequestUserMatchToken(
        GetUserMatchTokenInput input, Action<GetUserMatchTokenOutput>? result, OnError? error = null) =>
        Player.GetUserMatchToken(input, result, error);
}
