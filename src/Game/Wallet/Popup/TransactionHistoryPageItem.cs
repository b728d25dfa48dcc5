using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>A transfer: how much, from whom to whom, and how it went.</summary>
public sealed class TransactionHistoryPageItem : Scenelet
{
    public enum TransactionStatus { Success, Pending, Failed }

    static readonly Color sign = "#5A30BC";

    readonly Text FromTxt = Label("", 28), ToTxt = Label("", 28), HashTxt = Label("", 28), DateTxt = Label("", 28, Letters.Soft),
        AmountTxt = Label("", 50), StatusTxt = Label("", 32, Letters.Soft), CopyMessageText = Label("Wallet.Copied", 28, Letters.Soft);
    readonly SceneObject[] TransactionStatusStates = [.. WalletLook.States.Select(static state =>
        WalletLook.Disc(state.Look, state.Icon, 72).At(24, 20, 72, 72).Hidden())];
    string hash = "";

    public TransactionHistoryPageItem()
    {
        Plate(Looks.Tint, this, Row(20, AmountTxt, StatusTxt).Pin(new(0, 1), 116, -20), DateTxt.Pin(new(1, 1), -24, -34),
            Line("Wallet.From", FromTxt, 0), Line("Wallet.To", ToTxt, 1), Line("Wallet.Hash", HashTxt, 2),
            CopyMessageText.Pin(new(1, 0), -250, 50).With(new CanvasGroup { Alpha = 0 }),
            Small("sign_copy", OnClickCopyHash).At(688, 116, 96, 96), Small("sign_globe", OnClickViewOnEtherScan).At(800, 116, 96, 96))
                .With(TransactionStatusStates);
    }

    public TransactionStatus? CurrentTransactionStatus { get; private set; }

    static SceneObject Line(string name, Text value, int row) =>
        Layer(name, Label(name, 28, Letters.Soft).Pin(new(0, 0.5f)), value.Pin(new(0, 0.5f), 124)).At(24, 96 + 40 * row, 600, 40);

    static ModifiedButton Small(string icon, Action onClick) => Button(Looks.Pale.OnPaper(), onClick, Icon(icon, 52).Tinted(sign)).Named(icon);

    /// <summary>A transaction's name: sixty-four digits.</summary>
    public static bool IsHash(string text) =>
        text.Length == 66 && text.StartsWith("0x", StringComparison.Ordinal) && text.AsSpan(2).IndexOfAnyExcept("0123456789abcdefABCDEF") < 0;

    public void SetupItem(TransactionDto transaction)
    {
        hash = transaction.transactionHash ?? "";
        (FromTxt.Value, ToTxt.Value, HashTxt.Value) = (Coins.Cut(transaction.fromAddress ?? ""), Coins.Cut(transaction.toAddress ?? ""), Coins.Cut(hash));
        DateTxt.Value = Clocks.Moment(transaction.createdAt);
        AmountTxt.Value = transaction.amount ?? "";
        if (Enum.GetNames<TransactionStatus>().Contains(transaction.status)) UpdateTransactionStatus(Enum.Parse<TransactionStatus>(transaction.status!));
    }

    public void UpdateTransactionStatus(TransactionStatus status)
    {
        CurrentTransactionStatus = status;
        StatusTxt.Localized = new($"Wallet.State.{status}");
        for (var i = 0; i < TransactionStatusStates.Length; i++) TransactionStatusStates[i].Active = i == (int)status;
    }

    public void OnClickCopyHash()
    {
        Clipboard.Current.Text = hash;
        CopyMessageText.Self.CompleteTweens();
        CopyMessageText.Self.PunchPosition(new(0, 6, 0), 0.5f, 5).RealTime();
        CopyMessageText.Self.FadeGroupTo(1, 0.5f).RealTime().Then(1).FadeGroupTo(0, 0.75f);
    }

    public void OnClickViewOnEtherScan()
    {
        if (IsHash(hash)) Links.Current.Open(WalletSessionInfo.ExplorerOf(hash));
    }
}
