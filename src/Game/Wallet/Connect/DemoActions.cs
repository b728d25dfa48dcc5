using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Game.Wallet;
using Nethereum.Hex.HexConvertors.Extensions;
using Nethereum.Signer;

/// <summary>What the game asks of a connected wallet program: a proof that it is the player's, a transfer, or that it goes.</summary>
public sealed partial class DemoActions : TransferReporter
{
    const string Message = "This test message sended from Brightfall!", Mumbai = "0x13881";
    const double SecondsToAnswer = 120;

    public ModifiedButton personalSignButton = null!;
    public SceneObject messageBox = null!, LoadingScreen = null!;
    public WaitingRing LoadingIcon = null!;
    internal TransferView SendPanel = null!;

    public static DemoActions? Instance => Registration<DemoActions>.Current.Instance;

    static WalletSessionInfo Store => WalletSessionInfo.Instance;
    static WalletSession Session => WalletConnect.ActiveSession ?? throw new ChainException("There is no wallet.");

    /// <exception cref="ChainException">The wallet has refused, or has not answered for long.</exception>
    static async Task<string> Ask(string method, params JsonNode?[] given)
    {
        var answer = Session.Request(method, given);
        return await IsInTime(answer) ? $"{await answer}" : throw new ChainException("The wallet has not answered.", ChainException.NoAnswer);
    }

    static async Task<bool> IsInTime(Task answer) => await Task.WhenAny(answer, World.Current.Scheduler.Delay(SecondsToAnswer, realTime: true)) == answer;

    protected override void OnCreated() => Registration<DemoActions>.Current.Claim(this);

    bool hasLeft;

    /// <summary>Another wallet may have come in place of the first.</summary>
    protected override async void OnEnabled()
    {
        if (!hasLeft) return;
        hasLeft = false;
        await Record();
    }

    protected override async void OnStart()
    {
        if (WalletHandover.WantsSignOut) await SignOut();
        else if (WalletHandover.TakeTransfer() is { } transfer) await Send(transfer);
        else await Record();
    }

    async Task SignOut()
    {
        if (WalletConnect.Instance is { } connect) await connect.CloseSession(waitForNewSession: false);
        Store.ClearSavedDatas();
        WalletHandover.WantsSignOut = false;
        WalletConnect.WalletSceneLoaderCallback?.Invoke();
    }

    /// <summary>Notes who has connected. It counts only once it has signed.</summary>
    async Task Record()
    {
        LoadingScreen.Active = false;
        if (WalletConnect.ActiveSession is not { } session) return;
        WalletConnectActionUI.Instance?.OnCompleteConnect();
        session.OnSessionDisconnect += ActiveSessionOnDisconnect;
        WalletHandover.Forget();
        (Store.Accounts, Store.ChainID) = (session.Accounts, session.ChainId.ToString(CultureInfo.InvariantCulture));
        (Store.Wallet, Store.Dapp) = (session.Wallet, WalletConnect.Instance!.AppData);
        (Store.SessionUrl, Store.TransportUrl, Store.PeerID) = (session.Link.ToString(), session.Link.Bridge, session.Line.Peer);
        (Store.NetworkID, Store.PersonalSignID) = (session.NetworkId.ToString(CultureInfo.InvariantCulture), "");
        (Store.Connected, Store.ConnectionType) = (true, WalletSessionInfo.WalletConnectionType.WalletConnect);
        Store.Ballance = await Balance(Store.Accounts[0]);
    }

    static async Task<float> Balance(string account)
    {
        try
        {
            return float.Parse(Coins.Write(await ChainClient.Current.Balance(WalletSessionInfo.EndpointOf(Store.Network), account)),
                CultureInfo.InvariantCulture);
        }
        catch (ChainException)
        {
            return 0; // the popup asks again
        }
    }

    // ---- The proof ----

    public async void OnClickPersonalSign()
    {
        personalSignButton.IsAvailable = false;
        try
        {
            var signature = await Ask("personal_sign", Encoding.UTF8.GetBytes(Message).ToHex(true), Session.Accounts[0]);
            if (!await IsBy(Session.Accounts[0], signature)) throw new ChainException("The signature is not by this wallet.");
            WalletConnectActionUI.Instance?.OnCompleteSing();
            Store.PersonalSignID = signature;
            Store.SaveData();
            WalletHandover.IsBackFromConnecting = true;
            await World.Scheduler.Delay(1, realTime: true); // so that it is seen
            WalletConnect.MainSceneLoaderCallback?.Invoke();
        }
        catch (ChainException error)
        {
            World.Logger.Error($"The wallet has not signed: {error.Message}");
            if (IsDestroyed) return;
            Notice.Show("Wallet.NotSigned", "sign_cross");
            personalSignButton.IsAvailable = true;
        }
    }

    static Task<bool> IsBy(string account, string signature) => Task.Run(() =>
    {
        try
        {
            return account.Equals(new EthereumMessageSigner().EncodeUTF8AndEcRecover(Message, signature), StringComparison.OrdinalIgnoreCase);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or IndexOutOfRangeException or InvalidOperationException)
        {
            return false;
        }
    });

    // ---- Transfers ----

    /// <summary>Sends what was prepared in the wallet's popup, if that was within this minute.</summary>
    public async void OnClickSendTransaction()
    {
        if (WalletHandover.TakeTransfer() is { } transfer) await Send(transfer);
    }

    /// <summary>
    /// The wallet asks its owner, signs, and hands it in. However late it answers, the history hears of the transfer.
    /// </summary>
    async Task Send(WalletHandover.Transfer transfer)
    {
        (LoadingScreen.Active, personalSignButton.Self.Active, messageBox.Active) = (false, false, false);
        WalletConnect.Instance?.Steps.Active = false;
        SendPanel.Show(Store.Accounts[0], transfer);
        TransactionHistoryPageItem.TransactionStatus? status = TransactionHistoryPageItem.TransactionStatus.Failed;
        try
        {
            var answer = Session.Request("eth_sendTransaction", Request(transfer));
            if (!await IsInTime(answer)) SendPanel.End(null);
            var result = $"{await answer}";
            if (!TransactionHistoryPageItem.IsHash(result)) throw new ChainException("Transaction signing failed.");
            World.Logger.Info($"Transaction signed!\nTRANSACTION SEND ID: {result}");
            Store.TransactionID = result;
            Report(result);
            status = await ChainClient.Current.Outcome(WalletSessionInfo.EndpointOf(Store.NetworkOf(transfer.ChainId)), result);
        }
        catch (ChainException error)
        {
            World.Logger.Error(error.Message);
            if (error.Code == ChainException.NoAnswer) status = null;
        }
        finally
        {
            SendPanel.End(status);
        }
    }

    static JsonObject Request(WalletHandover.Transfer transfer) => new()
    {
        ["from"] = Store.Accounts[0], ["to"] = transfer.Recipient, ["data"] = "0x", ["chainId"] = transfer.ChainId,
        ["value"] = ChainClient.Hex(Coins.Parse(transfer.Coins) ?? throw new ChainException("This is no amount.")),
    };

    // ---- Chains and the end ----

    public async Task OnClickSwitchChain()
    {
        try
        {
            await Ask("wallet_switchEthereumChain", new JsonObject { ["chainId"] = Mumbai });
        }
        catch (ChainException)
        {
            await addEthChain();
        }
    }

    public static Task addEthChain() => Ask("wallet_addEthereumChain", new JsonObject
    {
        ["chainId"] = Mumbai, ["chainName"] = "Mumbai Testnet", ["rpcUrls"] = new JsonArray(WalletSessionInfo.EndpointOf(WalletSessionInfo.Networks.mumbai)),
        ["nativeCurrency"] = new JsonObject { ["name"] = "MATIC", ["symbol"] = "MATIC", ["decimals"] = 18 },
        ["blockExplorerUrls"] = new JsonArray(), ["iconUrls"] = new JsonArray(),
    });

    public async Task OnClickDisconnect()
    {
        await Session.Disconnect();
        AllowOther();
    }

    public Task OnClickDisconnectAndConnect()
    {
        if (WalletConnect.Instance is not { } connect) return Task.CompletedTask;
        _ = connect.CloseSession(waitForNewSession: !connect.createNewSessionOnSessionDisconnect);
        AllowOther();
        return Task.CompletedTask;
    }

    static void AllowOther()
    {
        if (WalletConnect.Instance is not { } connect) return;
        connect.DefaultWallet = WalletConnect.Wallets.None;
        connect.ConnectButton.IsAvailable = true;
    }

    /// <summary>The wallet has gone: one may connect again.</summary>
    void ActiveSessionOnDisconnect(WalletSession session)
    {
        if (IsDestroyed || WalletHandover.WantsSignOut || WalletConnect.Instance is not { } connect) return;
        (hasLeft, Self.Active, connect.SelectionTab.Active) = (true, false, true);
        WalletConnectActionUI.Instance?.Begin();
    }
}
