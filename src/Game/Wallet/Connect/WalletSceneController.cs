using Game.Wallet;
using PopupSystem;

/// <summary>The way to each wallet: one that is connected already leads there by itself.</summary>
public sealed class WalletSceneController : Scenelet
{
    const double SecondsToDecide = 2;

    /// <summary>Covers the buttons while the scene decides.</summary>
    public SceneObject LoadingPanel = null!;

    protected override async void OnStart()
    {
        LoadingPanel.Active = true;
        await World.Scheduler.Delay(SecondsToDecide, realTime: true);
        if (IsDestroyed) return;
        var session = WalletSessionInfo.Instance;
        switch (session.Connected ? session.ConnectionType : WalletSessionInfo.WalletConnectionType.None)
        {
            case WalletSessionInfo.WalletConnectionType.Lumora: OnClickLumoraButton(); break;
            case WalletSessionInfo.WalletConnectionType.Selvin: OnClickSelvinButton(); break;
            case WalletSessionInfo.WalletConnectionType.WalletConnect: AddressableManager.LoadAddressableScene(WalletScenes.Connect); break;
            default: LoadingPanel.Active = false; break;
        }
    }

    public void OnClickLumoraButton() => AddressableManager.LoadAddressableScene(WalletScenes.Embedded);
    public void OnClickSelvinButton() => AddressableManager.LoadAddressableScene(WalletScenes.Social);
    public void OnClickExitButton() => AddressableManager.LoadAddressableScene(MainScene.Name);

    public void OnClickWalletConnectButton(string walletId)
    {
        AddressableManager.LoadAddressableScene(WalletScenes.Connect);
        Preferences.Current.Set("Wallet_SelectedWalletId", walletId);
    }

    /// <summary>What the wallet's buttons in the menu do: to the popup, or to where a wallet is connected first.</summary>
    public static void Open(string openPopup)
    {
        AnalyticManager.ButtonClickEvent.HandleWalletOpening();
        var session = WalletSessionInfo.Instance;
        var isProven = session.ConnectionType != WalletSessionInfo.WalletConnectionType.WalletConnect
            || Preferences.Current.GetString("Wallet_personalSignID").Length > 0;
        if (!session.Connected || !isProven)
        {
            AddressableManager.LoadAddressableScene(WalletScenes.Choice);
        }
        else if (session.ConnectionType != WalletSessionInfo.WalletConnectionType.None)
        {
            PopupManager.Instance?.ClosePopup(openPopup);
            _ = PopupManager.Show<WalletInfoPopup>(WalletInfoPopup.Key);
        }
    }
}
