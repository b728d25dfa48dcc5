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
        Player.GetUserGameState(result, Logged("Request User Game State Error: ", error));

    public void RequestSetActiveDeck(int deckId, Action? success = null, Action? failed = null) => Player.SetActiveDeck(
        new() { DeckId = deckId },
        Done("Request Set User Game State Result", success),
        NotDone("Request Set User Game State Result", failed));

    public void RequestUpdateDeck(UpdateDeckCardsInput input, Action? success = null, Action? failed = null) =>
        Player.UpdateDeckCards(input, Done("Request Update Deck Result", success),
            NotDone("Request Update Deck Result", failed));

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

    public Task<HttpResultDto<UserGameStateDto>> ClaimCurrentTutorialRewardAsync() =>
        Player.ClaimCurrentTutorialRewardAsync();

    /// <summary>Writes down what went wrong, and tells whoever wants to know.</summary>
    static OnError Logged(string text, OnError? then) => error =>
    {
        Log.Error(text + error.Error?.Message);
        then?.Invoke(error);
    };

    static Action<UserGameStateDto> Done(string text, Action? then) => _ =>
    {
        then?.Invoke();
        Log.Info($"{text} Success");
    };

    static OnError NotDone(string text, Action? then) => error =>
    {
        then?.Invoke();
        Log.Info($"{text}: {error.Error?.Message}");
    };
}
