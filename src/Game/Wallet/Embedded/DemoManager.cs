using System.Globalization;
using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>Connects the wallet inside the game, and hands it over to the menu.</summary>
public sealed partial class DemoManager : Scenelet
{
    readonly EmbeddedWallet wallet = new();
    readonly EmbeddedWeb3 web3;
    readonly SceneObject connectCanvas;
    bool m_connected, isHandedOver;

    public static DemoManager? Instance => Registration<DemoManager>.Current.Instance;

    static WalletSessionInfo Store => WalletSessionInfo.Instance;

    DemoManager()
    {
        web3 = new(wallet);
        connectCanvas = Layer("Connect", WalletLook.Title("Lumora", 656), Picture("pictures/treasure/gem").At(340, 220, 400, 400),
            Button("Wallet.Connect", Looks.Sun, Connect, Letters.Title).Named("Connect").At(230, 1480, 620, 172));
    }

    internal static IEnumerable<SceneObject> Build()
    {
        var demo = new DemoManager();
        var (samples, switches) = CommandLine.Current.IsInternal ? (demo.Samples(), demo.Switches()) : default;
        yield return WalletLook.Page(demo, WalletLook.Halo(120), demo.connectCanvas, samples, WalletLook.BackButton(demo.BackToWalletScene),
            demo.wallet, switches);
    }

    protected override void OnCreated()
    {
        if (Registration<DemoManager>.Current.Claim(this)) wallet.WindowClosed += DisplayWelcomePanel;
        else Self.Destroy();
    }

    protected override void OnStart() => StartDemo();

    public void StartDemo()
    {
        if (WalletHandover.WantsSignOut)
        {
            Disconnect();
            WalletHandover.WantsSignOut = false;
            WalletConnect.WalletSceneLoaderCallback?.Invoke();
            return;
        }
        m_connected = EmbeddedWallet.IsConnected;
        if (m_connected) DisplayWelcomePanel();
        else _ = Connect();
    }

    public async Task Connect()
    {
        var details = await wallet.Connect("Brightfall");
        World.Logger.Info($"[DemoDapp] Connect Details:  chain {details.ChainId}, connected: {details.Connected}, {details.Session?.Address}{details.Error}");
        m_connected = EmbeddedWallet.IsConnected;
        if (m_connected) DisplayWelcomePanel();
    }

    /// <summary>Hands the wallet over, once a visit: it is asked for by whoever connects, and by all that close a window.</summary>
    public async void DisplayWelcomePanel()
    {
        if (!m_connected || isHandedOver || IsDestroyed) return;
        isHandedOver = true;
        try
        {
            var session = await wallet.GetSession();
            var balance = await ChainClient.Current.Balance(WalletSessionInfo.EndpointOf(Store.Network), session.Address);
            WalletHandover.Forget();
            (Store.Accounts, Store.Ballance) = ([session.Address], (float)balance);
            Store.ChainID = session.Networks[0].ChainId.ToString(CultureInfo.InvariantCulture);
            Store.NetworkID = session.Networks[0].Endpoint;
            (Store.Connected, Store.ConnectionType) = (true, WalletSessionInfo.WalletConnectionType.Lumora);
            Store.Wallet = Store.Wallet with { Name = "Lumora" };
            Store.SaveData();
            WalletHandover.IsBackFromConnecting = true;
            AddressableManager.LoadAddressableScene(MainScene.Name);
        }
        catch (ChainException error)
        {
            isHandedOver = false;
            World.Logger.Error(error.Message);
            Notice.Show("Wallet.NoChain", "sign_offline");
        }
    }

    public void BackToWalletScene()
    {
        if (Store.Connected) AddressableManager.LoadAddressableScene(MainScene.Name);
        else WalletConnect.WalletSceneLoaderCallback?.Invoke();
    }

    public void Disconnect()
    {
        EmbeddedWallet.Disconnect();
        m_connected = false;
        World.Logger.Info("[DemoDapp] Disconnected.");
        Store.ClearSavedDatas();
    }
}
