/*
 * Loads the registry's wallets, lists them as buttons and keeps the player's choice, which it
 * passes on to the session's info, the step display and the connect button. SetSelectionTabWallets
 * and SetupDefaultWallet both wait for FetchWalletList first, then choose through
 * OnClickWalletOption, as a click on a button does. Pictures come later and separately, so a
 * wallet can be listed and chosen without them. After a wait, both methods look at IsDestroyed
 * before they touch the scene.
 */
using System.Text.Json;
using Engine.Graphics;
using Engine.Interface;
using Game.Wallet;

/// <summary>Which wallet program the player has chosen, out of those that the registry names.</summary>
public sealed partial class WalletConnect
{
    /// <summary>A wallet program as the registry lists it, with its pictures once they have come.</summary>
    public sealed record SupportedWallet(string id, string name, string homepage = "")
    {
        /// <summary>
        /// The serializer skips fields by default, so these stay null until DownloadImagesFor sets
        /// them. They count in the record's equality and hash code, which therefore change as
        /// pictures arrive.
        /// </summary>
        public Sprite? smallIcon, medimumIcon, largeIcon;

        public Sprite? Largest => largeIcon ?? medimumIcon ?? smallIcon;
    }

    public enum Wallets { None, Rainbow, MetaMask }

    /// <summary>
    /// The position of a name is also its index into WalletConnectActionUI.Faces and the logo
    /// pictures there, so the order must match: "Safe" is 5 and takes Faces[5].
    /// </summary>
    static readonly string[] logos = ["MetaMask", "Rainbow", "Trust Wallet", "Exodus", "Ledger Live", "Safe"], imageSizes = ["sm", "md", "lg"];

    public ModifiedButton ConnectButton = null!;
    public Text SelectedWalletName = null!;
    public SceneObject WalletsPanel = null!, WalletsSelectionTabContent = null!;

    /// <summary>
    /// Shared by callers that come while the list is still loading, so that they wait for one
    /// request instead of each sending their own.
    /// </summary>
    Task listing = Task.CompletedTask;

    public Dictionary<string, SupportedWallet> SupportedWallets { get; private set; } = [];
    public SupportedWallet? SelectedWallet { get; private set; }
    public Wallets DefaultWallet { get; set; }

    /// <summary>Opens the list of wallets, or closes it.</summary>
    public void OnClickSelectionTab() => WalletsPanel.Active = !WalletsPanel.Active;

    /// <summary>Fills the list, and begins with the wallet whose button has led here.</summary>
    public async void SetSelectionTabWallets()
    {
        await FetchWalletList(downloadImages: false);
        if (IsDestroyed) return;
        WalletsSelectionTabContent.DestroyChildren();
        foreach (var (id, wallet) in SupportedWallets)
        {
            var face = WalletConnectActionUI.Faces[LogoOf(wallet)];
            WalletsSelectionTabContent.With(WalletLook.App(wallet.name, face, () => OnClickWalletOption(id), () => wallet.medimumIcon));
        }
        // An id that is not in the list, as after a failed load, changes nothing.
        OnClickWalletOption(Preferences.Current.GetString("Wallet_SelectedWalletId"));
        await FetchWalletList(downloadImages: true);
    }

    /// <summary>What the registry tells is asked for once a visit.</summary>
    public async Task FetchWalletList(bool downloadImages)
    {
        // A failed load leaves the list empty and the task completed, so the next call asks again.
        if (SupportedWallets.Count == 0) await (listing.IsCompleted ? listing = List() : listing);
        if (!downloadImages) return;
        foreach (var id in SupportedWallets.Keys) await DownloadImagesFor(id, imageSizes);
    }

    async Task List()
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

    public async Task DownloadImagesFor(string id, params string[] sizes)
    {
        var wallet = SupportedWallets[id];
        foreach (var size in sizes)
        {
            // Caught for each size, so one missing picture does not stop the others.
            try
            {
                var picture = await FetchLogo(id, size);
                if (size == "sm") wallet.smallIcon = picture;
                else if (size == "md") wallet.medimumIcon = picture;
                else wallet.largeIcon = picture;
            }
            catch (ChainException error)
            {
                World.Logger.Error($"Error Getting Wallet Icon: {error.Message}");
            }
        }
        // The choice may have been made before its pictures came, so the shown one is renewed
        // here.
        if (SelectedWallet == wallet) WalletSessionInfo.Instance.WalletImage = wallet.Largest;
    }

    /// <summary>None when what has come is no picture.</summary>
    /// <exception cref="ChainException">The registry has none.</exception>
    public static async Task<Sprite?> FetchLogo(string id, string size)
    {
        var file = await ChainClient.Current.Fetch($"{WalletSessionInfo.Gateway}/logo/{size}/{id}.jpeg");
        // Decoding runs on the thread pool, so the caller's thread is not held up.
        return (await Task.Run(() => ForeignPicture.Read(file)))?.Whole;
    }

    /// <summary>Chooses <see cref="DefaultWallet"/>, where a scene sets one. The game sets none: players choose themselves.</summary>
    public async Task SetupDefaultWallet()
    {
        await FetchWalletList(downloadImages: false);
        // A choice made during the wait is kept. Names are compared without spaces and some signs;
        // with None, only a wallet of that very name would match.
        if (IsDestroyed || SelectedWallet is not null
            || SupportedWallets.Values.FirstOrDefault(wallet => FormatWalletName(wallet.name) == $"{DefaultWallet}") is not { } found) return;
        OnClickWalletOption(found.id);
        await DownloadImagesFor(found.id, imageSizes);
        World.Logger.Info($"Setup default wallet {found.name}");
    }

    /// <summary>As a name in code is written.</summary>
    public static string FormatWalletName(string name) => string.Concat(name.Where(static letter => !".|()' ".Contains(letter))).Replace("1", "One");

    /// <summary>
    /// A name that is not in logos gives -1, which becomes the last face, 6 of 0 to 6.
    /// </summary>
    static int LogoOf(SupportedWallet wallet) => Array.IndexOf(logos, wallet.name) is >= 0 and var known ? known : WalletConnectActionUI.Unknown;

    public void OnClickWalletOption(string id)
    {
        if (!SupportedWallets.TryGetValue(id, out var wallet)) return;
        (SelectedWallet, WalletsPanel.Active) = (wallet, false);
        WalletSessionInfo.Instance.WalletImage = wallet.Largest;
        WalletConnectActionUI.Instance?.SetLogoImage(LogoOf(wallet));
        SelectedWalletName.Value = wallet.name;
        World.Logger.Info($"Setup custom wallet {wallet.name}");
        // Takes the plain name: "MetaMask" parses, while "Trust Wallet" does not and leaves
        // DefaultWallet as it was.
        if (Enum.TryParse<Wallets>(wallet.name, out var common)) DefaultWallet = common;
        ConnectButton.IsAvailable = true;
    }
}
