using Engine.Interface;
using static Engine.Interface.Elements;

/// <summary>The page of past transfers.</summary>
public sealed partial class WalletInfoPopup
{
    readonly TransactionHistoryPageCreator history = new();

    SceneObject BuildHistory() => Page(size, "Wallet.History", "scroll", OpenCloseTransactionHistoryPanel,
        Layer("Transfers", history).At(32, 232, 920, 992),
        history.PreviousPageBtn.At(32, 1240, 216, 112), history.PageIndexTxt.At(292, 1240, 400, 112), history.NextPageBtn.At(736, 1240, 216, 112));

    public void OpenCloseTransactionHistoryPanel()
    {
        Turn(TransactionHistoryPanel.Active ? MainTab : TransactionHistoryPanel);
        if (TransactionHistoryPanel.Active) history.GetTransactionDto();
    }
}
