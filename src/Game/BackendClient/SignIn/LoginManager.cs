using System.Globalization;
using GameCore.ProfileSystem;
using Saveables;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService.Velnor.AuthService;

namespace VlnLoginService;

/// <summary>Signs the player in with the token of last time, or as a new guest.</summary>
public sealed class LoginManager : AThirdPartyServiceController
{
    /// <summary>The status of an answer to somebody whom the backend doesn't know.</summary>
    const int Unknown = 401;

    sealed class State
    {
        public LoginManager? Instance;
        public Action<string>? UserIdLoaded;
        public bool? IsOnServerMode;

        /// <summary>The player has read that the backend doesn't know him any more.</summary>
        public bool HasHeardOfLoss;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>The player's id is known.</summary>
    public static event Action<string> UserIdLoaded
    {
        add => Now.UserIdLoaded += value;
        remove => Now.UserIdLoaded -= value;
    }

    public static bool IsOnServerMode
    {
        get => Now.IsOnServerMode ?? CommandLine.Current.IsDedicatedServer;
        set => Now.IsOnServerMode = value;
    }

    public static LoginManager? Instance => Now.Instance.OrNone();

    /// <summary>The player has linked an account of another service.</summary>
    public bool HasLogin { get; set; }

    /// <summary>The player has yet to link an account, and the backend knows services that have some.</summary>
    public static bool CanLink => Instance is not { HasLogin: true } && KnowsOtherAccounts;

    /// <summary>Whether accounts of other services are good for anything here.</summary>
    public static bool KnowsOtherAccounts => ThirdPartyServiceManager.CurrentServiceInfo is not { KnowsOtherAccounts: false };

    public override ServiceFailProtocol GetServiceFailProtocol() => ServiceFailProtocol.BlockGame;

    public override void StartService()
    {
        if (IsOnServerMode) CustomServerLogger.Log("LoginManager: Service Started.");
        Now.Instance = this;
        HasLogin = false;
        ChoosePlayer();
        if (HttpUtils.HasToken()) OnAuthenticated();
        else SignUp();
    }

    /// <summary>The player is the one whom the backend at hand knows.</summary>
    internal static void ChoosePlayer()
    {
        var before = HttpUtils.PlayerKey;
        HttpUtils.ChooseTokens();
        if (HttpUtils.PlayerKey != before) ForgetPlayer(); // players of two backends may have the same number
    }

    void SignUp() => AuthService.Instance.GuestAuth(ThisDevice(), OnSignedUp, OnSignUpFailed);

    internal static GeneralAuthDto ThisDevice() => new()
    {
        deviceModel = Device.Current.Model,
        deviceName = Device.Current.Name,
        deviceType = HttpUtils.GetDeviceType(),
        deviceId = HttpUtils.DeviceId,
        countryCode = NativeLocale.GetCountryCode(),
    };

    /// <summary>Whoever signs in is not the one of before, if there was one.</summary>
    internal static void ForgetPlayer()
    {
        if (UserLoginData.Data.userId is not null) PlayerMemory.Forget();
    }

    void OnSignedUp(GuestAuthOutput guest)
    {
        ForgetPlayer();
        Log.Info("Guest sign-up succeeded");
        AnalyticManager.Instance.HandleRegisterEvent(guest.userId.ToString(CultureInfo.InvariantCulture), AuthMethod.Anonymous);
        AnalyticManager.Instance.HandleFirstOpenEvent();
        OnAuthenticated();
    }

    void OnSignUpFailed(HttpErrorResultDto error)
    {
        Log.Error("Guest Auth error");
        if (IsOnServerMode) CustomServerLogger.Log("LoginManager: Guest Auth error.");
        CurrentServiceState = ServiceState.Failed;
    }

    void OnAuthenticated()
    {
        CustomServerLogger.Log("LoginManager: On Authenticated :");
        AuthService.Instance.GetSessionInformation(OnVlnLoginInformation, OnRefused);
    }

    /// <summary>
    /// A refused token may only be too old, which a slow clock or a failed renewal can hide. When the backend refuses the renewal
    /// too, it no longer knows the player. He is told so, and begins anew only when he tries again and it still doesn't.
    /// </summary>
    async void OnRefused(HttpErrorResultDto error)
    {
        if (error.StatusCode == Unknown)
            switch (await HttpService.RefreshTokenAsync())
            {
                case 200:
                    AuthService.Instance.GetSessionInformation(OnVlnLoginInformation, OnVlnLoginFailed);
                    return;
                case Unknown when Now.HasHeardOfLoss:
                    Now.HasHeardOfLoss = false;
                    HttpUtils.ClearToken();
                    SignUp();
                    return;
                case Unknown:
                    Now.HasHeardOfLoss = true;
                    ServiceError.Instance.Explain("sign_question", "Splash.Unknown", new("Splash.UnknownWhy"));
                    break;
            }
        OnVlnLoginFailed(error);
    }

    void OnVlnLoginInformation(GetCurrentLoginInformationsOutput session)
    {
        if (session?.user is not { } user)
        {
            OnVlnLoginFailed(new() { Error = new() { Message = "Nobody is signed in." } });
            return;
        }
        Now.HasHeardOfLoss = false;
        var userId = user.id.ToString(CultureInfo.InvariantCulture);
        if (UserLoginData.Data.userId != userId) ForgetPlayer();
        if (user.AppleId is not null || user.GoogleId is not null) HasLogin = true;
        Now.UserIdLoaded?.Invoke(userId);
        var login = UserLoginData.Data;
        (login.userId, login.userEmail) = (userId, user.emailAddress);
        (login.userName, login.userSurName) = (user.name, user.surname);
        login.Save();
        AnalyticManager.Instance.HandleLoginEvent(userId,
            user.AppleId is not null ? AuthMethod.Apple
            : user.GoogleId is not null ? AuthMethod.Google
            : AuthMethod.Anonymous);
        CurrentServiceState = ServiceState.Connected;
        CustomServerLogger.Log("LoginManager: Connected.");
    }

    void OnVlnLoginFailed(HttpErrorResultDto error)
    {
        CurrentServiceState = ServiceState.Failed;
        OnServiceFail(error.Error?.Message ?? "");
    }

    public override void OnServiceFail(string serviceError)
    {
        Log.Info($"Login Service Failed: {serviceError}");
        CustomServerLogger.Log($"LoginManager: Login Service Failed: {serviceError}");
    }

    public override void OnServiceConnect()
    {
        Log.Info("Login Service Connected");
        CustomServerLogger.Log("LoginManager: Login Service Connected");
    }
}
