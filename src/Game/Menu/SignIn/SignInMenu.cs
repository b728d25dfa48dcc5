using Game.Wallet;
using GameCore.ArenaSystem;
using GameCore.ProfileSystem;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VlnLoginService;

namespace GameCore.UI;

public enum LoginTypeSigninMenu { RegisterWithGemReward, LoginOldAccount, AccountLinked }

/// <summary>
/// Links the player's account with one that he has elsewhere, so that it outlives this device. If that one has played
/// already, he may go on as it.
/// </summary>
public sealed partial class SignInMenu : Scenelet
{
    public const string Scene = "SignIn";
    const double LongestRestart = 30, PauseAfterFailure = 1;

    readonly SocialLogin service = new();
    SocialLogin.Response? proof;
    Provider provider = null!;

    /// <summary>A service whose accounts can be linked, and what is asked of the backend for it.</summary>
    sealed record Provider(
        string Name, AuthMethod Method,
        Func<string, Task<UserDto>> Find,
        Func<string, Task<AuthenticateResultModel>> Register,
        Func<string, Task<AuthenticateResultModel>> Login);

    static DataManagement.DataHandler Backend => DataManagement.DataHandler.Instance;

    static readonly Provider[] providers =
    [
        new("Google", AuthMethod.Google,
            static token => Ask.For<UserDto>((done, failed) => Backend.RequestIsGoogleAuthenticate(new() { Token = token }, done, failed)),
            static token => Ask.For<AuthenticateResultModel>((done, failed) =>
                Backend.RequestGoogleRegisterAuthenticate(new() { Token = token }, done, failed)),
            static token => Ask.For<AuthenticateResultModel>((done, failed) => Backend.RequestGoogleLoginAuthenticate(new() { Token = token }, done, failed))),
        new("Apple", AuthMethod.Apple,
            static token => Ask.For<UserDto>((done, failed) => Backend.RequestIsAppleAuthenticate(new() { Token = token }, done, failed)),
            static token => Ask.For<AuthenticateResultModel>((done, failed) => Backend.RequestAppleRegisterAuthenticate(new() { Token = token }, done, failed)),
            static token => Ask.For<AuthenticateResultModel>((done, failed) => Backend.RequestAppleLoginAuthenticate(new() { Token = token }, done, failed))),
    ];

    protected override void OnStart()
    {
        AnalyticManager.ScreenEvent.MainSettingsAccountLinkLogin();
        Alert.Instance.UserHasCheckedLinkYourAccountOneTime = true;
        service.OnLogin += response => proof = response;
        infoArea.Active = !(LoginManager.Instance is { HasLogin: true });
        CloseInfoPanels();
    }

    protected override void OnDestroyed() => service.Stop();

    // ---- Linking ----

    async void SignIn(Provider chosen)
    {
        if (chosen.Method == AuthMethod.Apple) AnalyticManager.ButtonClickEvent.MainSettingsAccountLinkIosLogin();
        (provider, proof, loadingPanel.Active) = (chosen, null, true);
        var refusal = await Refusal.Of(async () =>
        {
            await Prove();
            if (proof?.proof is { } token && !IsDestroyed) await LinkOrOffer(token);
        });
        if (IsDestroyed) return;
        loadingPanel.Active = false;
        if (refusal is not null) Notice.Show(refusal, "sign_cross");
    }

    async Task Prove()
    {
        try
        {
            await service.Login(provider.Name);
        }
        catch (ChainException)
        {
            Notice.Show("Selvin.NoBrowser", "sign_cross");
        }
    }

    async Task LinkOrOffer(string token)
    {
        UserDto? known = null;
        // The backend refuses a proof that it has never seen: then it is new.
        if (await Refusal.Of(async () => known = await provider.Find(token)) is null && known is not null)
        {
            OpenInfoPanel(LoginTypeSigninMenu.LoginOldAccount, known);
            return;
        }
        var linked = await provider.Register(token);
        AnalyticManager.Instance.HandleRegisterEvent($"{linked.UserId}", provider.Method);
        MatchmakingManager.DestroyMatchMaker();
        ProfileManager.Instance.UpdateMyProfileAfterSignIn();
        OpenInfoPanel(LoginTypeSigninMenu.RegisterWithGemReward);
    }

    /// <summary>Somebody else plays from now on: nothing of the guest may act for him.</summary>
    async Task GoOnAsOldAccount()
    {
        var account = await provider.Login(proof!.proof!);
        AnalyticManager.Instance.HandleLoginEvent($"{account.UserId}", provider.Method);
        MatchmakingManager.DestroyMatchMaker();
        PlayerMemory.Forget();
        HttpUtils.SetTokens(account);
        await StartServicesAnew();
        QuorvidInitializer.ReconnectQv();
        if (!IsDestroyed) OpenInfoPanel(LoginTypeSigninMenu.AccountLinked);
    }

    async Task StartServicesAnew()
    {
        var end = World.Time.RealNow + LongestRestart;
        foreach (var service in ThirdPartyServiceManager.Instance.ServiceBundles.SelectMany(static bundle => bundle.Services))
            while (!await Restart(service, end) && service.GetServiceFailProtocol() == ServiceFailProtocol.BlockGame && World.Time.RealNow < end)
                await World.Scheduler.Delay(PauseAfterFailure, realTime: true);
        if (LoginManager.Instance is { } login) login.HasLogin = true;
    }

    async Task<bool> Restart(AThirdPartyServiceController service, double end)
    {
        World.Logger.Info($"Start Service In Panel\nservice name: {service.Name}");
        service.CurrentServiceState = default;
        service.StartService();
        while (service.CurrentServiceState is not (ServiceState.Connected or ServiceState.Failed) && World.Time.RealNow < end)
            await World.Scheduler.NextFrame();
        return service.CurrentServiceState != ServiceState.Failed;
    }

    // ---- Panels ----

    public void CloseInfoPanels() => oldAccountInfoPanel.Active = newAccountWithGemsInfoPanel.Active = accountLinkedInfoPanel.Active = false;

    public void OpenInfoPanel(LoginTypeSigninMenu type, UserDto? account = null)
    {
        CloseInfoPanels();
        (type switch
        {
            LoginTypeSigninMenu.LoginOldAccount => oldAccountInfoPanel,
            LoginTypeSigninMenu.RegisterWithGemReward => newAccountWithGemsInfoPanel,
            _ => accountLinkedInfoPanel,
        }).Active = true;
        if (account is null) return;
        userFace.Sprite = BackgroundDatabase.Instance.AvatarOf(account.UserId)?.Avatar;
        (userName.Value, userTrophy.Value) = (account.Name ?? account.UserName ?? "", Texts.Number(account.TrophyScore));
        if (ArenaData.Instance.Arenas.Find(arena => arena.arenaType == account.ArenaType) is { } home) userArena.Localized = new($"Menu.Arena.{home.Name}");
    }

    public void OnBackButtonPressed()
    {
        MatchmakingManager.DestroyMatchMaker();
        AddressableManager.LoadAddressableScene(MainScene.Name);
    }
}
