using System.Globalization;
using GameStateSystem;
using Models;
using Saveables;
using VelnorHttpService.Velnor.AuthService;
using VlnLoginService;

namespace GameCore;

/// <summary>
/// Stands where accounts are linked: who comes there without one, because the backend has forgotten him, is a guest first. At the
/// game's start that is up to <see cref="LoginManager"/>.
/// </summary>
public sealed class SignUpManager : AutoStateSingleton<SignUpManager>
{
    const double SecondsToNextTry = 3;

    protected override void OnEnteredState(GameState state) => CheckHasLogin();
    protected override void OnExitedState(GameState state) { }
    public override void OnStateChanged(GameState state) { }

    void CheckHasLogin()
    {
        if (!HttpUtils.HasToken())
        {
            AnonymousLogin();
            return;
        }
        World.Logger.Info("Has Login");
        GoOn();
    }

    /// <summary>One state begins only when the change to the one before is through.</summary>
    void GoOn() => RealDelay(0, static () => GameStateManager.Instance?.ChangeGameState(GameState.LoginState));

    void AnonymousLogin() => AuthService.Instance.GuestAuth(
        CreatGuestAuthDto(HttpUtils.CreateUniqueHash(CreatHashDictionary())), OnVlnAuthenticated, OnVlnAuthenticatedError);

    /// <summary>In the order in which it is hashed.</summary>
    public static Dictionary<string, string> CreatHashDictionary() => new()
    {
        ["deviceName"] = Device.Current.Name,
        ["deviceModel"] = Device.Current.Model,
        ["deviceUniqueIdentifier"] = Device.Current.UniqueId,
        ["deviceType"] = $"{HttpUtils.GetDeviceType()}",
        ["gameId"] = HttpUtils.GAME_ID,
    };

    static GeneralAuthDto CreatGuestAuthDto(string hashData)
    {
        var device = LoginManager.ThisDevice();
        (device.uniqueId, device.uniqueHash) = (Device.Current.UniqueId, hashData);
        return device;
    }

    void OnVlnAuthenticated(GuestAuthOutput guestAuthOutput)
    {
        LoginManager.ForgetPlayer();
        AnalyticManager.Instance.HandleRegisterEvent(guestAuthOutput.userId.ToString(CultureInfo.InvariantCulture), AuthMethod.Anonymous);
        UserLoginData.Data.loginType = LoginType.Anonymous;
        UserLoginData.Data.Save();
        GoOn();
    }

    void OnVlnAuthenticatedError(HttpErrorResultDto error)
    {
        World.Logger.Error($"Vln Authenticated Error: {error.Error?.Message}");
        RealDelay(SecondsToNextTry, () =>
        {
            if (GameStateManager.Instance?.CurrentGameState == GameState.SignupState) CheckHasLogin();
        });
    }
}
