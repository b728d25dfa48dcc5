using DataManagement.DataTransferObjects;
using VelnorHttpService.Velnor.AuthService;

namespace DataManagement;

/// <summary>
/// Where the game asks the backend for what belongs to the player, and changes it. Each call is one request; nothing is
/// remembered in between. Friends, letters and reports have services that their managers ask directly.
/// </summary>
public sealed partial class DataHandler : SingletonBase<DataHandler>
{
    static UserGameStateService Player => UserGameStateService.Instance;

    public void GetSessionInfo(Action<GetCurrentLoginInformationsOutput>? result, OnError? error = null) =>
        AuthService.Instance.GetSessionInformation(result, error);

    public void RequestIsAppleAuthenticate(AppleModel input, Action<UserDto>? result, OnError? error = null) =>
        Player.IsAppleAuthenticate(input, result, error);

    public void RequestAppleRegisterAuthenticate(
        AppleModel input, Action<AuthenticateResultModel>? result, OnError? error = null) =>
        Player.AppleRegisterAuthenticate(input, result, error);

    public void RequestAppleLoginAuthenticate(
        AppleModel input, Action<AuthenticateResultModel>? result, OnError? error = null) =>
        Player.AppleLoginAuthenticate(input, result, error);

    public void RequestIsGoogleAuthenticate(GoogleModel input, Action<UserDto>? result, OnError? error = null) =>
        Player.IsGoogleAuthenticate(input, result, error);

    public void RequestGoogleRegisterAuthenticate(
        GoogleModel input, Action<AuthenticateResultModel>? result, OnError? error = null) =>
        Player.GoogleRegisterAuthenticate(input, result, error);

    public void RequestGoogleLoginAuthenticate(
        GoogleModel input, Action<AuthenticateResultModel>? result, OnError? error = null) =>
        Player.GoogleLoginAuthenticate(input, result, error);

    public void RequestUserGameState(Action<UserGameStateDto>? result, OnError? error = null) =>
        Player.GetUserGameState(UserCardManager.KeepingDecks(result), Logged("Request User Game State Error: ", error));

    /// <summary>Both answer with the player's new state.</summary>
    public Task<HttpResultDto<UserGameStateDto>> RequestSetActiveDeck(int deckId) =>
        Logged("Request Set User Game State Result", Player.SetActiveDeckAsync(new() { DeckId = deckId }));

    public Task<HttpResultDto<UserGameStateDto>> RequestUpdateDeck(UpdateDeckCardsInput input) =>
        Logged("Request Update Deck Result", Player.UpdateDeckCardsAsync(input));

    public void RequestCrownCount(
        GetUserGameStateByIdInput input, Action<UserGameStateClientDto>? result, OnError? error = null) =>
        Player.GetUserGameStateById(input, result, error);

    public void RequestUserTowers(GetUserTowersInput? input, Action<List<TowerDto>>? result, OnError? error = null) =>
        Player.GetUserTowers(input, result, error);

    public void RequestMyTrophyData(Action<List<TrophyDto>>? result, OnError? error = null) =>
        TrophyService.Instance.GetTrophies(result, error);

    /// <summary>Claims a step of the trophy road. A reply that grants nothing reaches nobody.</summary>
    public void ObtainRequest(
        string obtainableId, bool optionalObtain, Action<ObtainResponse>? result, Action<RequestError>? error = null) =>
        TrophyService.Instance.ObtainTrophy(
            new() { Id = obtainableId, IsObtainOptionalContent = optionalObtain },
            reply =>
            {
                if (reply.Result) result?.Invoke((ObtainResponse)reply);
            },
            failure => error?.Invoke((RequestError)failure));

    public void RequestJourneyRewards(Action<List<KingsJourneyDto>>? result, OnError? error = null) =>
        Player.GetAllJourneyRewards(result, error);

    public void RequestClaimJourneyReward(
        ClaimRewardsDto input, Action<ExperienceLevelPointDto>? result, OnError? error = null) =>
        Player.ClaimRewards(input, result, error);

    public void ClaimCurrentTutorialReward(Action<UserGameStateDto>? result, OnError? error = null) =>
        Player.ClaimCurrentTutorialReward(result, error);

    public Task<HttpResultDto<UserGameStateDto>> ClaimCurrentTutorialRewardAsync(TutorialTypes stage) =>
        Player.ClaimCurrentTutorialRewardAsync(stage);

    /// <summary>Writes down what went wrong, and tells whoever wants to know.</summary>
    static OnError Logged(string text, OnError? then) => error =>
    {
        Log.Error(text + error.Error?.Message);
        then?.Invoke(error);
    };

    static async Task<HttpResultDto<T>> Logged<T>(string text, Task<HttpResultDto<T>> request)
    {
        var reply = await request;
        Log.Info(reply.Error is { } error ? $"{text}: {error.Message}" : $"{text} Success");
        return reply;
    }
}
