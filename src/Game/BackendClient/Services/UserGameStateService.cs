using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>Where the player stands: decks, towers, levels and the tutorial.</summary>
public sealed partial class UserGameStateService : PersistentAutoSingleton<UserGameStateService>
{
    public void GetUserGameState(Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.Get(GameUrl("UserGameStateClient/GetUserGameState"), Nothing, result, err);

    public Task<HttpResultDto<UserGameStateDto>> GetUserGameStateAsync() =>
        HttpService.GetAsync<UserGameStateDto>(GameUrl("UserGameStateClient/GetUserGameState"), Nothing);

    public void SetActiveDeck(SetActiveDeckInput input, Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("UserGameStateClient/SetActiveDeck"), input, result, err);

    public Task<HttpResultDto<UserGameStateDto>> SetActiveDeckAsync(SetActiveDeckInput input) =>
        HttpService.PostAsync<UserGameStateDto>(GameUrl("UserGameStateClient/SetActiveDeck"), input);

    public void UpdateDeckCards(
        UpdateDeckCardsInput input, Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("UserGameStateClient/UpdateDeckCards"), input, result, err);

    public Task<HttpResultDto<UserGameStateDto>> UpdateDeckCardsAsync(UpdateDeckCardsInput input) =>
        HttpService.PostAsync<UserGameStateDto>(GameUrl("UserGameStateClient/UpdateDeckCards"), input);

    public void RegenerateMatchToken(Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("UserGameStateClient/RegenerateMatchToken"), Nothing, result, err);

    public void GetUserMatchToken(
        GetUserMatchTokenInput input, Action<GetUserMatchTokenOutput>? result = null, OnError? err = null) =>
        this.ServerGet(GameUrl("UserGameState/GetUserMatchToken"), input, result, err);

    public void GetTotalCrownCount(
        GetUserCrownCountInput input, Action<GetUserCrownCountOutput>? result = null, OnError? err = null) =>
        this.Get(GameUrl("UserGameStateClient/GetUserCrownCount"), input, result, err);

    /// <summary>The player's own towers, unless others are asked for.</summary>
    public void GetUserTowers(
        GetUserTowersInput? input = null, Action<List<TowerDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("UserGameStateClient/GetTowersByUser"), input, result, err);

    public Task<HttpResultDto<List<TowerDto>>> ServerGetUserTowersAsync(GetUserTowersInput input) =>
        GameServerHttpService.GetAsync<List<TowerDto>>(GameUrl("UserGameState/GetTowersByUser"), input);

    /// <summary>What anyone may know of a player.</summary>
    public void GetUserGameStateById(
        GetUserGameStateByIdInput input, Action<UserGameStateClientDto>? result = null, OnError? err = null) =>
        this.Get(GameUrl("UserGameStateClient/GetUserGameStateById"), input, result, err);

    public void ServerGetUserGameStateById(
        GetUserGameStateByIdInput input, Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.ServerGet(GameUrl("UserGameState/GetUserGameStateById"), input, result, err);

    public Task<HttpResultDto<UserGameStateDto>> ServerGetUserGameStateByIdAsync(GetUserGameStateByIdInput input) =>
        GameServerHttpService.GetAsync<UserGameStateDto>(GameUrl("UserGameState/GetUserGameStateById"), input);

    /// <summary>The name of a bot, by the place of its profile.</summary>
    public Task<HttpResultDto<string>> ServerGetUserNameByIdAsync(int trophyId) =>
        GameServerHttpService.GetAsync<string>(GameUrl("UserGameState/GetUserNameById"), new { trophyId });

    public void ClaimCurrentTutorialReward(Action<UserGameStateDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("TutorialClient/ClaimCurrentTutorialReward"), Nothing, result, err);

    /// <summary>Claims what a stage brings, once however often it is asked for.</summary>
    public Task<HttpResultDto<UserGameStateDto>> ClaimCurrentTutorialRewardAsync(TutorialTypes stage) =>
        HttpService.PostAsync<UserGameStateDto>(GameUrl("TutorialClient/ClaimCurrentTutorialReward"),
            new ClaimTutorialInput { Stage = stage });

    /// <summary>Claims what the King's Journey gives for a level.</summary>
    public void ClaimRewards(
        ClaimRewardsDto input, Action<ExperienceLevelPointDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("ExperienceLevelPointClient/ClaimRewards"), input, result, err);

    public void GetAllJourneyRewards(Action<List<KingsJourneyDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("ExperienceLevelPointClient/GetAllJourneyRewards"), Nothing, result, err);

    public void NotificationSettingsUpdate(
        NotificationSettingUpdateInput input, Action<ServiceResultMessageDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("UserGameStateClient/NotificationSettingUpdate"), input, result, err);
}
