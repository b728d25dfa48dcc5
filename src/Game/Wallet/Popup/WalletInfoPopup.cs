/*
 * Shows a connected wallet on four pages that are built once and of which Turn shows one. Opening
 * the popup or choosing a network runs LookAgain, which raises the question counter and then fills
 * in names, account, balance and collectibles. Methods that wait for the chain copy the counter
 * first and compare it afterwards, so a late answer for another network or a closed popup is not
 * shown. Ways out to a wallet scene go through Leave, which keeps the settings popup from coming
 * back.
 */
using Engine.Interface;
using Game.Wallet;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>A connected wallet: its collectibles and coins, a transfer, those that were, and the choice of the network.</summary>
public sealed partial class WalletInfoPopup : APopupPanel
{
    public const string Key = "WalletInfoPopup";

    static readonly Vector2 size = new(984, 1384);
    static readonly Gradient violet = new(Looks.Violet.Top, Looks.Violet.Bottom);
    static readonly Color sign = "#5A30BC";

    readonly Text Ballance = Label("0", 96, Letters.Light), Account = Label("", 40, Letters.Light), AccountSettings = Label("", 40),
        CoinName3 = Label("", 32, Letters.Soft);
    readonly SceneObject MainTab, SendPanel, TransactionHistoryPanel, SettingsPanel;
    readonly ModifiedButton send;
    /// <summary>
    /// Raised by LookAgain and OnClosePanel. An answer may be shown only if the number is still the
    /// one copied before the waiting began.
    /// </summary>
    int question;

    static WalletSessionInfo Store => WalletSessionInfo.Instance;

    WalletInfoPopup()
    {
        // Has to exist before BuildMain, which places it on the main page. It is kept in a field
        // because OnOpenPanel shows or hides it by the kind of connection.
        send = Button("Wallet.Send", Looks.Sun.OnPaper(), OpenCloseSendPanel, 56).Named("Send");
        MainTab = BuildMain();
        SendPanel = BuildSending().Hidden();
        TransactionHistoryPanel = BuildHistory().Hidden();
        SettingsPanel = BuildSettings().Hidden();
        var pages = Layer("Pages", MainTab, SendPanel, TransactionHistoryPanel, SettingsPanel).Sized(size.X, size.Y);
        pages.LocalScale = new(Portraits.PageScale);
        Layer(nameof(WalletInfoPopup), this, pages);
    }

    public static SceneObject Build() => new WalletInfoPopup().Self;

    SceneObject BuildMain()
    {
        var head = HeadedPaper(size, 400, new(Head(violet)), new(166, 90), ClosePopup,
            Picture(WalletLook.Wallet).At(16, -72, 300, 300), CoinName3.Pin(new(0, 1), 332, -36), Ballance.Pin(new(0, 1), 328, -72),
            Plate(Looks.Dusk, Account.Pin(new(0, 0.5f), 32), Copy().Pin(new(1, 0.5f), -12, 0, 88, 88)).At(32, 240, 448, 112),
            NetworkButton().At(504, 240, 448, 112),
            Heading("Wallet.Collectibles").Pin(new(0, 1), 36, -424), NftBadge().Pin(new(0, 1), 380, -424),
            BuildCollectibles().At(32, 504, 920, 664),
            send.At(32, 1200, 456, 152),
            Button("Wallet.History", Looks.Pale.OnPaper(), OpenCloseTransactionHistoryPanel).Named("History").At(512, 1200, 264, 152),
            IconButton("sign_gear", Looks.Sky.OnPaper(), OnClickSettingsButton, 152).Named("Options").At(800, 1200, 152, 152));
        CoinName3.Look = new("#E4D8FF");
        return head;
    }

    ModifiedButton Copy() => IconButton("sign_copy", Looks.Sky.OnPaper(), CopyToClipboard, 88).Named("Copy");

    ModifiedButton NetworkButton()
    {
        var name = Label("", 32).Stretch(new Margins(108, 0, 76, 0)).Follows(static () => Store.Network, static network => NetworkName.Of(network).Name);
        (name.Align, name.Wraps, name.MinFontSize) = (TextAlign.Left, true, 24);
        return Button(Looks.Pale.OnPaper(), OnClickSettingsButton, WalletLook.Coin(static () => Store.Network).Pin(new(0, 0.5f), 20, 0, 72, 72), name,
            Icon("sign_down", 48).Tinted(sign).Pin(new(1, 0.5f), -20, 0, 48, 48)).Named("Network");
    }

    /// <summary>The head of the other pages, with a way back.</summary>
    SceneObject Page(Vector2 pageSize, string title, string icon, Action back, params ReadOnlySpan<IScenePart?> parts) =>
        HeadedPaper(pageSize, 208, new(Head(violet)), new(756, 146), ClosePopup,
            Button(Looks.Pale.OnPaper(), back, Icon("sign_left", 60).Tinted(sign)).Named("BackToWallet").At(32, 52, 104, 104),
            Title(title, Letters.Light).Pin(new(0, 1), 168, -52), Icon(icon, 232).At(640, -40, 232, 232)).With(parts);

    // ---- Opening ----

    public override void OnOpenPanel()
    {
        Turn(MainTab);
        send.Self.Active = Store.ConnectionType != WalletSessionInfo.WalletConnectionType.Lumora; // that one sends nothing
        LookAgain();
    }

    /// <summary>Asks everything anew. Answers to older questions are passed over.</summary>
    void LookAgain()
    {
        // Raised first, because SetPopupValues copies the number as it starts; raised later, it
        // would turn the new answers away as well.
        question++;
        UpdateCoinAndNetworkNames();
        SetPopupValues();
        SetNFTsTexturesList();
    }

    public override void OnClosePanel()
    {
        // Answers still on their way now belong to an older question and are dropped when they
        // come.
        question++;
        DropPictures();
        // An ordinary close leads back to the settings; a close that comes from Leave does not.
        // The flag is then reset, so that it holds for one close only.
        if (!isLeaving) _ = PopupManager.Show<SettingsPopupPanel>(SettingsPopupPanel.Key);
        isLeaving = false;
    }

    bool isLeaving;

    /// <summary>Goes to a scene of the wallet. Nothing may lie over it.</summary>
    void Leave(string scene)
    {
        // Has to be set before ClosePopup, since OnClosePanel reads it to decide whether the
        // settings open.
        isLeaving = true;
        ClosePopup();
        AddressableManager.LoadAddressableScene(scene);
    }

    void Turn(SceneObject page)
    {
        // The page must be one of these four; any other would leave all of them hidden. A new page
        // has to be added to this list, or it would stay as it is when the others turn.
        foreach (var other in (SceneObject[])[MainTab, SendPanel, TransactionHistoryPanel, SettingsPanel]) other.Active = other == page;
    }

    async void SetPopupValues()
    {
        var mine = question;
        // Shows the first seven characters, so "0x" and five digits of a usual address. The
        // minimum guards the shorter texts: without an account, Accounts[0] is a single space.
        Account.Value = AccountSettings.Value = $"{Store.Accounts[0][..Math.Min(7, Store.Accounts[0].Length)]}...";
        // Checked after the waiting: if the network was switched meanwhile, the balance of the
        // former one must not appear under the new name.
        if (await GetBalance(Store.Network) is { } balance && mine == question) Ballance.Value = Coins.Short(balance);
    }

    /// <summary>None when the chain doesn't answer: what stands there stays.</summary>
    static async Task<System.Numerics.BigInteger?> GetBalance(WalletSessionInfo.Networks network)
    {
        // Other kinds of connection are not asked about; they count as holding nothing, which
        // differs from the null of a chain that failed.
        if (Store.ConnectionType is not (WalletSessionInfo.WalletConnectionType.WalletConnect or WalletSessionInfo.WalletConnectionType.Selvin)) return 0;
        try
        {
            var balance = await ChainClient.Current.Balance(WalletSessionInfo.EndpointOf(network), Store.Accounts[0]);
            // The transfer page may ask about a network other than the one shown, and that balance
            // must not be remembered as the shown one. 1.5e18 wei is kept as 1.5; a float loses
            // digits, so callers that reckon get the exact number in wei.
            if (network == Store.Network) Store.Ballance = (float)((double)balance / 1e18);
            return balance;
        }
        catch (ChainException error)
        {
            Engine.Log.Error(error.Message);
            return null;
        }
    }

    void UpdateCoinAndNetworkNames() =>
        CoinName3.Value = new LocalizedText("Wallet.Balance") { ["COIN"] = NetworkName.Of(Store.Network).Coin }.Value;

    public void CopyToClipboard()
    {
        Clipboard.Current.Text = Store.Accounts[0];
        Notice.Show("Wallet.Copied");
    }

    // ---- Options ----

    SceneObject BuildSettings()
    {
        var page = Page(size, "Wallet.Options", "shield", OnClickSettingsButton,
            Plate(Looks.Tint, AccountSettings.Pin(new(0, 0.5f), 32), Copy().Pin(new(1, 0.5f), -12, 0, 96, 96)).At(32, 240, 920, 120),
            Heading("Wallet.Network").Pin(new(0, 1), 36, -388),
            Button(Looks.Coral.OnPaper(), OnClickWalletSignOut,
                Row(20, Icon("sign_exit", 64), Label("Wallet.SignOut", 48, Letters.Light))).Named("SignOut").At(32, 1208, 920, 144));
        // The place follows from the enum's number: ethereum, 0, lies at 464 and bsctest, 5, at
        // 1044, ending at 1148 above the sign-out button at 1208. A seventh network would reach
        // 1264 and overlap it.
        foreach (var network in Enum.GetValues<WalletSessionInfo.Networks>()) page.With(Option(network).At(32, 464 + 116 * (int)network, 920, 104));
        return page;
    }

    ModifiedButton Option(WalletSessionInfo.Networks network)
    {
        var (name, coin) = NetworkName.Of(network);
        // Hands the network over by its enum name, which OnClickNetworksOption parses back.
        var button = Button(Looks.Pale.OnPaper(), () => OnClickNetworksOption($"{network}"), WalletLook.Coin(network, 66).Pin(new(0, 0.5f), 24, 0, 66, 66),
            Label(name, 36).Pin(new(0, 0.5f), 112), Label(coin, 28, Letters.Soft).Pin(new(1, 0.5f), -32)).Named($"{network}");
        var face = button.Self.GetBelow<ButtonFace>()!;
        return button.Follows(() => Store.Network == network, isChosen => face.Look = (isChosen ? Looks.Sun : Looks.Pale).OnPaper());
    }

    public void OnClickSettingsButton() => Turn(SettingsPanel.Active ? MainTab : SettingsPanel);

    public void OnClickNetworksOption(string networkName)
    {
        // A name that can't be parsed leaves the network as it was; the main page is shown and
        // refreshed all the same.
        if (Enum.TryParse<WalletSessionInfo.Networks>(networkName, out var network)) Store.Network = network;
        Turn(MainTab);
        LookAgain();
    }

    public void OnClickWalletSignOut()
    {
        // Drops a prepared transfer, so that it doesn't outlast the wish to sign out. The session
        // itself isn't cleared here: the flag, kept in the preferences, carries the wish into the
        // next scene.
        WalletHandover.Forget();
        WalletHandover.WantsSignOut = true;
        Leave(WalletScenes.Choice);
    }
}
