/*
 * Builds the transfer page of the wallet popup and checks what is typed there; no coins move from
 * here. Opening the page empties the fields and asks the chain for balance and fee, which Judge
 * and the Max button then work with. Judge runs from the callbacks of both fields and again in
 * SendTransaction, and sets the faults and the send button. A form that passes goes to
 * WalletHandover, and the popup leaves for the scene that fits the kind of connection.
 */
using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>The form of a transfer. It only prepares one: whoever has the key asks again, and sends.</summary>
public sealed partial class WalletInfoPopup
{
    /// <summary>
    /// Chain 5 is goerli in ChainIds; were it not listed, NetworkOf would answer with the network
    /// now chosen.
    /// </summary>
    static WalletSessionInfo.Networks TransferNetwork => Store.NetworkOf(WalletHandover.TransferChain);

    readonly Text AvailableCoinTxt = Label("", 28, Letters.Soft), fault = Label("", 28, new TextLook(Palette.Foe));
    InputField ToInput = null!, AmountInput = null!;
    ModifiedButton sendButton = null!;
    /// <summary>
    /// Both in wei. They are zero until the first answers come, so until then an amount above zero
    /// counts as too much.
    /// </summary>
    BigInteger available, fee;

    SceneObject BuildSending()
    {
        var network = NetworkName.Of(TransferNetwork);
        (AmountInput, ToInput) = (Input("0", 30, _ => Judge()), Input("0x…", 42, _ => Judge()));
        (AmountInput.Text.FontSize, AmountInput.Placeholder!.FontSize, ToInput.Text.FontSize) = (72, 72, 30);
        sendButton = Button("Wallet.Send", Looks.Sun.OnPaper(), SendTransaction, 56).Named("SendNow");
        sendButton.IsAvailable = false;
        var sheet = Page(new(size.X, 1060), "Wallet.Send", "rocket", OpenCloseSendPanel,
            Plate(Looks.Tint, Row(20, WalletLook.Coin(TransferNetwork), Label(network.Name, 32)).Pin(new(0, 1), 32, -20)).At(32, 240, 920, 336),
            AmountInput.Named("Amount").At(56, 360, 648, 136), Label(network.Coin, 40, Letters.Soft).At(560, 360, 130, 136),
            Button("Wallet.Max", Looks.Sky.OnPaper(), OnClickMaxButton).At(728, 360, 200, 136), AvailableCoinTxt.Pin(new(0, 1), 72, -516),
            Label("Wallet.To", 32, Letters.Soft).Pin(new(0, 1), 48, -600),
            ToInput.At(32, 652, 672, 120), Button("Wallet.Paste", Looks.Sky.OnPaper(), OnClickPasteButton).Named("Paste").At(728, 652, 224, 120),
            fault.Pin(new(0, 1), 48, -780), sendButton.At(32, 836, 920, 168));
        return sheet;
    }

    public void OpenCloseSendPanel()
    {
        Turn(SendPanel.Active ? MainTab : SendPanel);
        // Turn has already switched the pages, so Active is true only on the way in, and the way
        // back asks nothing.
        if (SendPanel.Active) OnOpenSendPanel();
    }

    /// <summary>Coins go over one network, whatever the others show.</summary>
    async void OnOpenSendPanel()
    {
        var mine = question;
        AmountInput.Value = ToInput.Value = ""; // to whom and how much is said each time
        Judge();
        if (await GetBalance(TransferNetwork) is not { } balance) return;
        try
        {
            fee = await Signer.Fee(WalletSessionInfo.EndpointOf(TransferNetwork));
        }
        catch (ChainException)
        {
            return;
        }
        if (mine != question) return;
        available = balance;
        AvailableCoinTxt.Value = new LocalizedText("Wallet.Available") { ["COINS"] = $"{Coins.Short(balance)} {NetworkName.Of(TransferNetwork).Coin}" }.Value;
        Judge();
    }

    /// <summary>
    /// The fee is held back, or Judge would refuse the sum: 1 coin with a fee of 0.0002 writes
    /// 0.9998. A fee above the balance writes 0, which Judge refuses as well.
    /// </summary>
    public void OnClickMaxButton() => AmountInput.Value = Coins.Write(BigInteger.Max(0, available - fee));
    public void OnClickPasteButton() => ToInput.Value = Clipboard.Current.Text.Trim();

    /// <summary>Says what is wrong, before anything is sent.</summary>
    bool Judge()
    {
        var amount = Coins.Parse(AmountInput.Value);
        // An empty field is no fault, though it keeps the button off. With 1 coin and a fee of
        // 0.01, 0.99 passes and 0.995 does not.
        var isAmountWrong = AmountInput.Value.Length > 0 && (amount is not { } wei || wei.IsZero || wei + fee > available);
        var isAddressWrong = ToInput.Value.Length > 0 && !Coins.IsAddress(ToInput.Value.Trim());
        AmountInput.Self.Get<InputFace>()!.HasError = isAmountWrong;
        ToInput.Self.Get<InputFace>()!.HasError = isAddressWrong;
        fault.Self.Active = isAmountWrong || isAddressWrong;
        fault.Localized = new(isAmountWrong ? amount is null ? "Wallet.NoAmount" : "Wallet.TooMuch" : "Wallet.NoAddress");
        return sendButton.IsAvailable = AmountInput.Value.Length > 0 && ToInput.Value.Length > 0 && !isAmountWrong && !isAddressWrong;
    }

    public void SendTransaction()
    {
        World.Logger.Info($"Wallet Conection Type: {Store.ConnectionType}");
        if (!Judge()) return;
        var scene = Store.ConnectionType switch
        {
            WalletSessionInfo.WalletConnectionType.Selvin => WalletScenes.Social,
            WalletSessionInfo.WalletConnectionType.WalletConnect => WalletScenes.Choice,
            _ => null,
        };
        if (scene is null) return;
        // The handover carries the transfer across the change of scene, and its minute starts
        // here. Judge accepts spaces around the text, so they are cut off now.
        WalletHandover.Prepare(ToInput.Value.Trim(), AmountInput.Value.Trim());
        Leave(scene);
    }
}
