namespace VelnorHttpService;

/// <summary>Links the player to an account elsewhere, or changes to the player that it belongs to.</summary>
public sealed partial class UserGameStateService
{
    public void IsAppleAuthenticate(AppleModel input, Action<UserDto>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("IsAppleAuthenticate"), input, result, err);

    public void AppleRegisterAuthenticate(
        AppleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("AppleRegisterAuthenticate"), input, result, err);

    public void AppleLoginAuthenticate(
        AppleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("AppleLoginAuthenticate"), input, result, err);

    public void IsGoogleAuthenticate(GoogleModel input, Action<UserDto>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("IsGoogleAuthenticate"), input, result, err);

    public void GoogleRegisterAuthenticate(
        GoogleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("GoogleRegisterAuthenticate"), input, result, err);

    public void GoogleLoginAuthenticate(
        GoogleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("GoogleLoginAuthenticate"), input, result, err);

    public void FakeIsAppleAuthenticate(FakeAppleModel input, Action<UserDto>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("FakeIsAppleAuthenticate"), input, result, err);

    public void FakeAppleRegisterAuthenticate(
        FakeAppleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("FakeAppleRegisterAuthenticate"), input, result, err);

    public void FakeAppleLoginAuthenticate(
        FakeAppleModel input, Action<AuthenticateResultModel>? result = null, OnError? err = null) =>
        this.Post(TokenAuth("FakeAppleLoginAuthenticate"), input, result, err);

    static string TokenAuth(string operation) => $"{HttpUtils.ID_URL}api/TokenAuth/{operation}";
}
