using System.Text.Json;
using Engine.Interface;
using Game.Wallet;

/// <summary>Which wallet program the player has chosen, out of those that the registry names.</summary>
public sealed partial class WalletConnect
{
    /// <summary>A wallet program as the registry lists it.</summary>
    public sealed record SupportedWallet(string id, string name, string homepage = "");

    public enum Wallets { None, Rainbow, MetaMask }

    static readonly string[] logos = ["MetaMask", "Rainbow", "Trust Wallet", "Exodus", "Ledger Live", "Safe"];

    public ModifiedButton ConnectButton = null!;
    public Text SelectedWalletName = null!;

    public Dictionary<string, SupportedWallet> SupportedWallets { get; private set; } = [];
    public SupportedWallet? SelectedWallet { get; private set; }
    public Wallets DefaultWallet { get; set; }

    /// <summary>Begins with the wallet whose button has led here.</summary>
    public async void SetSelectionTabWallets()
    {
        await FetchWalletList();
        if (!IsDestroyed) OnClickWalletOption(Preferences.Current.GetString("Wallet_SelectedWalletId"));
    }

    public async Task FetchWalletList()
    {
        try
        {
            SupportedWallets = JsonSerializer.Deserialize<Dictionary<string, SupportedWallet>>(
                await ChainClient.Current.Fetch($"{WalletSessionInfo.Gateway}/data/wallets.json")) ?? [];
        }
        catch (Exception error) when (error is ChainException or JsonException)
        {
            World.Logger.Error($"Error Getting Wallet Info: {error.Message}");
        }
    }

    public void OnClickWalletOption(string id)
    {
        if (!SupportedWallets.TryGetValue(id, out var wallet)) return;
        SelectedWallet = wallet;
        if (WalletConnectActionUI.Instance is { } steps)
            steps.SetLogoImage(Array.IndexOf(logos, wallet.name) is >= 0 and var known ? known : steps.Unknown);
        SelectedWalletName.Value = wallet.name;
        World.Logger.Info($"Setup custom wallet {wallet.name}");
        if (Enum.TryParse<Wallets>(wallet.name, out var common)) DefaultWallet = common;
        ConnectButton.IsAvailable = true;
    }
}
