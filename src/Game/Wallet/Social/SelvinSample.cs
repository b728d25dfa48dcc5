using System.Globalization;
using Engine.Interface;
using Game.Wallet;
using Nethereum.Signer;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>A wallet for an account that the player already has elsewhere. The game holds its key, so it asks before it signs.</summary>
public sealed partial class SelvinSample : TransferReporter
{
    public enum LoginProvider { Google, Facebook, Twitch, Discord, Reddit, Apple, Github, LinkedIn, Twitter, Line, EmailPasswordless }
    public sealed record LoginVerifier(string name, LoginProvider loginProvider);

    public readonly List<LoginVerifier> verifierList =
    [
        .. Enum.GetValues<LoginProvider>().Where(static provider => provider != LoginProvider.EmailPasswordless)
            .Select(static provider => new LoginVerifier($"{provider}", provider)),
        new("Hosted Email Passwordless", LoginProvider.EmailPasswordless),
    ];

    static readonly int[] faces = [2, 2, 3, 3, 4, 0, 0, 2, 2, 1];

    readonly SocialLogin selvin = new();
    readonly InputField emailAddressField;
    readonly ModifiedButton loginButton;
    readonly SceneObject mailProviderPanel, choice, waiting;
    readonly TransferView transactionPanel;
    int selectedValue;

    static WalletSessionInfo Store => WalletSessionInfo.Instance;

    SelvinSample()
    {
        loginButton = Button("Common.Continue", Looks.Sun, () => _ = login()).Named("Login").Sized(620, 150);
        emailAddressField = Input("Selvin.Address", 100, text => loginButton.IsAvailable = IsMail(text));
        emailAddressField.Sized(760, 120);
        loginButton.IsAvailable = false;
        mailProviderPanel = Widgets.Popup("Mail", new(900, 620), OnClickMailProviderBackButton, Heading("Selvin.Mail"), emailAddressField,
            loginButton).Hidden();
        transactionPanel = new(GoBackToMainScene, asks: true);
        choice = Layer("Choice", WalletLook.BackButton(GoBackToWalletScene), Picture(WalletLook.Key).At(420, 64, 248, 248),
            WalletLook.Title("Selvin.SignInWith", 320))
            .With([.. verifierList.Take(faces.Length).Select((verifier, i) =>
                Account(verifier.name, faces[i], () => OnClickProviderButton(i)).At(32 + i % 2 * 520, 448 + i / 2 * 204, 496, 176))])
            .With(Button(Looks.Sun, () => OnClickProviderButton(faces.Length),
                Row(28, Icon("letter_plain", 112), Label("Selvin.Mail", 56))).Named("Mail").At(32, 1512, 1016, 184));
        waiting = Widgets.Popup("Waiting", new(860, 640), StopWaiting, Heading("Selvin.Browser"), Body("Selvin.BrowserWhy"),
            Layer("Ring", new WaitingRing()).Sized(140, 140)).Hidden();
    }

    static ModifiedButton Account(string name, int face, Action choose) => Button(Looks.Pale, choose,
        WalletLook.Letter(name, face).Pin(new(0, 0.5f), 36, 0, 104, 104), Label(name, 44).Pin(new(0, 0.5f), 168)).Named(name);

    internal static IEnumerable<SceneObject> Build()
    {
        var sample = new SelvinSample();
        yield return WalletLook.Page(sample, sample.choice, sample.transactionPanel, sample.mailProviderPanel, sample.waiting);
    }

    static bool IsMail(string text) => text.Trim() is var mail && mail.IndexOf('@') is > 0 and var at && at < mail.Length - 1;

    protected override void OnStart()
    {
        selvin.OnLogin += onLogin;
        selvin.OnLogout += onLogout;
        if (WalletHandover.WantsSignOut) selvin.Logout();
        else if (WalletHandover.TakeTransfer() is { } transfer) _ = SelvinTransaction(transfer);
    }

    protected override void OnDestroyed() => selvin.Stop();

    // ---- Signing in ----

    public void OnClickProviderButton(int value)
    {
        selectedValue = value;
        if (verifierList[value].loginProvider == LoginProvider.EmailPasswordless) mailProviderPanel.Active = true;
        else _ = login();
    }

    public void OnClickMailProviderBackButton() => mailProviderPanel.Active = false;

    public async Task login()
    {
        var provider = verifierList[selectedValue].loginProvider;
        (mailProviderPanel.Active, waiting.Active) = (false, true);
        try
        {
            await selvin.Login($"{provider}", provider == LoginProvider.EmailPasswordless ? emailAddressField.Value.Trim() : "");
        }
        catch (ChainException)
        {
            Notice.Show("Selvin.NoBrowser", "sign_cross");
        }
        finally
        {
            if (!IsDestroyed) waiting.Active = false;
        }
    }

    void StopWaiting()
    {
        selvin.Stop();
        waiting.Active = false;
    }

    async void onLogin(SocialLogin.Response response)
    {
        var address = await Task.Run(() => new EthECKey(response.privateKey).GetPublicAddress());
        if (IsDestroyed) return;
        WalletHandover.Forget();
        (Store.Accounts, Store.ChainID) = ([address], WalletHandover.TransferChain.ToString(CultureInfo.InvariantCulture));
        (Store.Email, Store.PrivateKey) = (response.email, response.privateKey);
        (Store.Connected, Store.ConnectionType) = (true, WalletSessionInfo.WalletConnectionType.Selvin);
        Store.Wallet = Store.Wallet with { Name = "Selvin" };
        try
        {
            Store.Ballance = (float)await ChainClient.Current.Balance(WalletSessionInfo.EndpointOf(Store.Network), address);
        }
        catch (ChainException error)
        {
            World.Logger.Error(error.Message); // the popup asks again
        }
        Store.SaveData();
        GoBackToMainScene();
    }

    public void logout() => selvin.Logout();

    void onLogout()
    {
        Store.ClearSavedDatas();
        WalletHandover.WantsSignOut = false;
        AddressableManager.LoadAddressableScene(WalletScenes.Choice);
    }

    public void GoBackToWalletScene() => AddressableManager.LoadAddressableScene(WalletScenes.Choice);

    public void GoBackToMainScene()
    {
        WalletHandover.IsBackFromConnecting = true;
        AddressableManager.LoadAddressableScene(MainScene.Name);
    }
}
