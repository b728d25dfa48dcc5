/*
 * Signs the player in and reads or changes the account. Guest, Facebook and Apple sign-in each end
 * in Keep, which stores the tokens in HttpUtils for later requests: the callback forms get there
 * through SignIn, GuestAuthAsync calls it directly. The remaining methods forward their input to
 * one route each and, apart from SetUserName, store nothing.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.AuthService;

/// <summary>Who the player is.</summary>
public sealed class AuthService : PersistentAutoSingleton<AuthService>
{
    public string UserName { get; set; } = "";

    /// <summary>
    /// Shared by both guest forms. Guests sign in under ID_URL, whereas Facebook and Apple use
    /// BASE_URL.
    /// </summary>
    static string GuestUrl => HttpUtils.ID_URL + "api/TokenAuth/GuestAuthenticate";

    public void GuestAuth(GeneralAuthDto input, Action<GuestAuthOutput>? result = null, OnError? err = null) =>
        SignIn(GuestUrl, input, result, err);

    /// <summary>
    /// Returns the reply unchanged, so the caller still has to look for an error, but need not
    /// store the tokens.
    /// </summary>
    public async Task<HttpResultDto<GuestAuthOutput>> GuestAuthAsync(GeneralAuthDto input)
    {
        var reply = await HttpService.PostAsync<GuestAuthOutput>(GuestUrl, input);
        Keep(reply.Result);
        return reply;
    }

    public void FacebookAuth(GeneralAuthDto input, Action<GuestAuthOutput>? result = null, OnError? err = null) =>
        SignIn(HttpUtils.BASE_URL + "api/TokenAuth/AuthenticateFacebook", input, result, err);

    public void AppleAuth(GeneralAuthDto input, Action<GuestAuthOutput>? result = null, OnError? err = null) =>
        SignIn(HttpUtils.BASE_URL + "api/TokenAuth/AuthenticateApple", input, result, err);

    void SignIn(string url, GeneralAuthDto input, Action<GuestAuthOutput>? result, OnError? err) =>
        this.Post<GuestAuthOutput>(url, input, output =>
        {
            // Comes before the caller's callback, so that the new tokens are in place when it
            // runs.
            Keep(output);
            result?.Invoke(output);
        }, err);

    /// <summary>From now on requests come from this player.</summary>
    static void Keep(GuestAuthOutput? tokens)
    {
        // A reply without a result leaves the tokens held so far as they are.
        if (tokens is null) return;
        HttpUtils.SetRefreshToken(tokens.refreshToken);
        HttpUtils.SetToken(tokens.accessToken);
    }

    public void GetSessionInformation(Action<GetCurrentLoginInformationsOutput>? result = null, OnError? err = null) =>
        this.Get(IdentityUrl("Session/GetCurrentLoginInformations"), Nothing, result, err);

    public Task<HttpResultDto<GetCurrentLoginInformationsOutput>> GetSessionInformationAsync() =>
        HttpService.GetAsync<GetCurrentLoginInformationsOutput>(IdentityUrl("Session/GetCurrentLoginInformations"),
            Nothing);

    public void SetUserName(string newUserName, Action<SetUserNameOutput>? result = null, OnError? err = null) =>
        this.Post<SetUserNameOutput>(IdentityUrl("UserClient/ChangeUserName"),
            new SetUserNameInput { userName = newUserName }, output =>
        {
            // Stores the name from the reply, not the one that was asked for, and does so before
            // the caller's callback runs.
            HttpUtils.SetUserName(output.userName);
            result?.Invoke(output);
        }, err);

    public void CheckSocialData(
        CheckSocialDataInput input, Action<CheckSocialDataOutput>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.BASE_URL + "api/TokenAuth/CheckSocialData", input, result, err);

    public void DisableDeveloperUser(
        DisableDeveloperUserInput input, Action<DisableDeveloperUserOutput>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("UserClient/DisableDeveloperUser"), input, result, err);

    public void GetUserInformation(
        GetUserInformationInput input, Action<UserInformationDto>? result = null, OnError? err = null) =>
        this.ServerGet(IdentityUrl("User/GetUserInformation"), input, result, err);

    /// <summary>
    /// The id is already in the route's query, so there is no input to pass.
    /// </summary>
    public void GetUserInformationById(long userId, Action<UserInformationDto>? result = null, OnError? err = null) =>
        this.ServerGet(IdentityUrl($"User/GetUserInformationById?userId={userId}"), null, result, err);
}
