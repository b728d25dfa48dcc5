using Engine.Graphics;
using PopupSystem;

/// <summary>The popup with made-up data, for pictures.</summary>
public sealed partial class WalletInfoPopup
{
    static readonly (string Picture, int Amount)[] figures =
        [("veskar_torhald", 1), ("ozuren", 2), ("mother_ship", 1), ("skeleton_dragons", 1), ("boar_rider", 3), ("zeppelin", 1)];

    public static void ShowSample() => ShowSample(static popup => popup.MainTab);

    static async void ShowSample(Func<WalletInfoPopup, SceneObject> page)
    {
        const string me = "0x5b3E97c1A0b14cE3F2d1b8a90C5d3e7f1a8A41f0", other = "0x91cF0421b3D5e7F9a1C2e4D6f8A0b2C4d67aB2e8";
        Store.ConnectionType = WalletSessionInfo.WalletConnectionType.None; // no chain is asked
        if (await PopupManager.Show<WalletInfoPopup>(WalletInfoPopup.Key) is not { } popup) return;
        (Store.Accounts, Store.ConnectionType, Store.Connected) = ([me], WalletSessionInfo.WalletConnectionType.Selvin, true);
        (popup.Ballance.Value, popup.Account.Value, popup.AccountSettings.Value) = ("0.4815", "0x5b3E9...", "0x5b3E9...");
        (popup.LoadingPanel.Active, popup.MessagePanel.Active, popup.NftCount.Value) = (false, false, "9");
        popup.Turn(page(popup));
        popup.ShowNFTs([.. figures.Select(static figure => new NFTsInfo.NFT { Uri = figure.Picture, Ballance = figure.Amount })], ShowTile);
        string[] states = ["Pending", "Success", "Success", "Failed", "Success"];
        popup.history.ClearAllPages();
        popup.history.OnResponseGetTransaction([.. states.Select((state, i) => new VelnorHttpService.TransactionDto
        {
            amount = (i * 0.25 + 0.25).ToString(Texts.Current.Culture), fromAddress = me, toAddress = other, status = state,
            transactionHash = $"0xd27a19be{new string('5', 50)}04c7f3", createdAt = World.Current.Time.UtcNow.AddDays(-i),
        })]);

        static async void ShowTile(NFTsInfo.NFT token, SceneObject tile)
        {
            if (await World.Current.Content.Load<Sprite>($"pictures/tiles/{token.Uri}") is { } picture) ShowFigure(tile, picture);
        }
    }

    public static void ShowSending() => ShowSample(static popup => popup.SendPanel);
    public static void ShowHistory() => ShowSample(static popup => popup.TransactionHistoryPanel);
    public static void ShowOptions() => ShowSample(static popup => popup.SettingsPanel);
}
