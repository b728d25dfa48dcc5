/*
 * Holds the state of the wallet session and brings it to storage and back. Write and Read share
 * one list of secret keys, which decides between protected storage and preferences. Most values
 * are stored only when SaveData or ClearSavedDatas runs, but Network and Ballance store themselves
 * as they are set, and ChainID sets Network. LoadData restores a connected session and otherwise
 * clears everything through ClearSavedDatas. The static lookups turn a network into the address of
 * its node or explorer.
 */
using System.Globalization;
using Engine.Graphics;

/// <summary>
/// The one connection to the player's wallet, whichever provider has made it. What proves or opens something lies in
/// protected storage, the rest among the preferences.
/// </summary>
public sealed class WalletSessionInfo : ScriptableSingleton<WalletSessionInfo>
{
    /// <summary>
    /// Stored by name and parsed again in LoadData, so a renamed member is no longer recognised in
    /// what was saved earlier.
    /// </summary>
    public enum WalletConnectionType { None, Lumora, Selvin, WalletConnect }
    /// <summary>
    /// The names serve as keys of ChainIds, as the stored choice and as the last part of the
    /// backend's node address, so renaming one touches all three. The numbers set the order of the
    /// options in the popup.
    /// </summary>
    public enum Networks { ethereum, goerli, polygon, mumbai, bsc, bsctest }

    /// <summary>What a wallet or a game tells of itself.</summary>
    public sealed record ClientMeta(string Description = "", string URL = "", IReadOnlyList<string>? Icons = null, string Name = "");

    /// <summary>
    /// Write and Read both go by this list. A key added here is sought only in protected storage
    /// from then on, so a value saved earlier in the preferences is not found.
    /// </summary>
    static readonly string[] secrets = ["Wallet_privateKey", "Wallet_sessionUrl"];

    /// <summary>Addresses of nodes by the name of their network; where none is set, the chains of the backend answer.</summary>
    public Dictionary<string, string> BlockcahinNetworkUrls = [];

    /// <summary>
    /// Each key has to be the exact name of a member of Networks, because NetworkOf parses it back.
    /// </summary>
    public Dictionary<string, int> ChainIds = new()
    {
        ["ethereum"] = 1, ["goerli"] = 5, ["polygon"] = 137, ["mumbai"] = 80001, ["bsc"] = 56, ["bsctest"] = 97,
    };

    /// <summary>Where a hash can be looked up, by network.</summary>
    public Dictionary<string, string> Explorers = [];

    List<string> accounts = [];
    float ballance;
    string chainID = "";
    Networks network;

    public bool Connected;
    public WalletConnectionType ConnectionType;

    public string PersonalSignID { get; set; } = "";
    public string TransactionID { get; set; } = "";
    public string TransactionHash { get; set; } = "";
    public string TransactionSignID { get; set; } = "";
    public string TypedDataSignID { get; set; } = "";
    public string SessionUrl { get; set; } = "";
    public string TransportUrl { get; set; } = "";
    public string PeerID { get; set; } = "";
    public string NetworkID { get; set; } = "";
    public string Email { get; set; } = "";
    public string PrivateKey { get; set; } = "";
    public ClientMeta Wallet { get; set; } = new();
    public ClientMeta Dapp { get; set; } = new();
    public Sprite? WalletImage { get; set; }
    public Sprite? LumoraImage { get; set; }

    static string Backend => VelnorHttpService.HttpUtils.BASE_URL.TrimEnd('/');

    /// <summary>Where addresses that begin with "ipfs://" lead.</summary>
    public static string Gateway => Backend;

    /// <summary>Where the backend's pages are for the player's browser.</summary>
    public static string Pages => VelnorHttpService.LocalBackend.Current.Address is { Pages.Length: > 0 } own
        && own.Url == VelnorHttpService.HttpUtils.BASE_URL ? own.Pages.TrimEnd('/') : Backend;

    /// <summary>The node that answers for a network.</summary>
    public static string EndpointOf(Networks network) => EndpointOf(network.ToString());

    /// <summary>
    /// An empty address counts as none: goerli without one of its own is asked at the backend under
    /// "/rpc/goerli".
    /// </summary>
    public static string EndpointOf(string network) =>
        Instance.BlockcahinNetworkUrls.GetValueOrDefault(network) is { Length: > 0 } set ? set : $"{Backend}/rpc/{network}";

    /// <summary>Where a transfer can be looked up: on the one network that all of them use.</summary>
    public static string ExplorerOf(string hash)
    {
        var network = $"{Instance.NetworkOf(WalletHandover.TransferChain)}";
        // The hash is put straight behind the address, so an address in Explorers has to bring its
        // own ending, such as "/tx/".
        return (Instance.Explorers.GetValueOrDefault(network) is { Length: > 0 } set ? set : $"{Pages}/explorer/{network}/tx/") + hash;
    }

    /// <summary>
    /// Chain 5 finds "goerli". For an unknown chain the default entry has a null key, which doesn't
    /// parse, so the current network is the answer.
    /// </summary>
    public Networks NetworkOf(int chain) =>
        Enum.TryParse<Networks>(ChainIds.FirstOrDefault(entry => entry.Value == chain).Key, out var found) ? found : network;

    /// <summary>Element 0 is the address that counts; it is always there.</summary>
    public List<string> Accounts
    {
        // Reading element 0 of an empty list would throw. The stand-by list is made anew at each
        // call, so what is added to it is not kept.
        get => accounts.Count > 0 ? accounts : [" "];
        set => accounts = value;
    }

    /// <summary>In decimal; it chooses the network.</summary>
    public string ChainID
    {
        get => chainID;
        set
        {
            chainID = value;
            // "137" switches to polygon and stores that choice at once. Empty text, other text and
            // unknown chains leave the network alone.
            if (int.TryParse(value, CultureInfo.InvariantCulture, out var chain) && ChainIds.ContainsValue(chain)) Network = NetworkOf(chain);
        }
    }

    public Networks Network
    {
        get => network;
        set
        {
            network = value;
            // Stored here because Remembered doesn't contain this key; Write would not save the
            // choice.
            Preferences.Current.Set("Wallet_CurrentNetwork", value.ToString());
        }
    }

    public float Ballance
    {
        get => ballance;
        set
        {
            ballance = value;
            Preferences.Current.Set("Wallet_ballance", value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>What is remembered, in its order.</summary>
    IEnumerable<(string Key, string Value)> Remembered =>
    [
        ("Wallet_ballance", ballance.ToString(CultureInfo.InvariantCulture)), ("Wallet_personalSignID", PersonalSignID),
        ("Wallet_sessionUrl", SessionUrl), ("Wallet_tranactionID", TransactionID), ("Wallet_tranactionHash", TransactionHash),
        ("Wallet_transportUrl", TransportUrl), ("Wallet_peerID", PeerID), ("Wallet_networkID", NetworkID), ("Wallet_chainID", chainID),
        ("Wallet_account", accounts.FirstOrDefault() ?? ""), ("Wallet_privateKey", PrivateKey),
        ("Wallet_connected", Connected.ToString()), ("Wallet_connectionType", ConnectionType.ToString()),
    ];

    void Write()
    {
        // An empty secret is handed over as null, and Read turns null back into an empty text.
        foreach (var (key, value) in Remembered)
            if (secrets.Contains(key)) ProtectedStorage.Current[key] = value.Length > 0 ? value : null;
            else Preferences.Current.Set(key, value);
    }

    static string Read(string key) => secrets.Contains(key) ? ProtectedStorage.Current[key] ?? "" : Preferences.Current.GetString(key);

    public void SaveData()
    {
        Write();
        VelnorHttpService.TransactionService.Instance.AddOrActiveWallet(new() { walletAddress = Accounts[0] });
    }

    public void LoadData()
    {
        Connected = Read("Wallet_connected").Contains("true", StringComparison.OrdinalIgnoreCase);
        if (!Connected)
        {
            // Also overwrites what an ended session has left in storage, secrets included.
            ClearSavedDatas();
            return;
        }
        Ballance = float.TryParse(Read("Wallet_ballance"), CultureInfo.InvariantCulture, out var coins) ? coins : 0;
        (PersonalSignID, SessionUrl, TransactionID) = (Read("Wallet_personalSignID"), Read("Wallet_sessionUrl"), Read("Wallet_tranactionID"));
        (TransactionHash, TransportUrl, PeerID) = (Read("Wallet_tranactionHash"), Read("Wallet_transportUrl"), Read("Wallet_peerID"));
        NetworkID = Read("Wallet_networkID");
        // Has to be read before ChainID is set, whose setter may overwrite this very key. With
        // chain 5 saved and polygon chosen, ChainID switches to goerli and stores it; the line
        // after it brings polygon back.
        var chosen = Read("Wallet_CurrentNetwork");
        ChainID = Read("Wallet_chainID");
        if (Enum.TryParse<Networks>(chosen, out var network)) Network = network;
        Accounts = [Read("Wallet_account")];
        PrivateKey = Read("Wallet_privateKey");
        if (Enum.TryParse<WalletConnectionType>(Read("Wallet_connectionType"), out var type)) ConnectionType = type;
    }

    public void ClearSavedDatas()
    {
        // Comes first, while the address is still known. Afterwards the list holds an empty text,
        // so clearing again reports nothing to the backend.
        if (accounts is [{ Length: > 0 } address, ..])
            VelnorHttpService.TransactionService.Instance.SignOutWallet(new() { walletAddress = address });
        WalletHandover.Forget();
        Ballance = 0;
        PersonalSignID = SessionUrl = TransactionID = TransactionHash = TransactionSignID = TransportUrl = PeerID = NetworkID = PrivateKey = "";
        (Wallet, Dapp, WalletImage) = (new(), new(), null);
        // Empty text is no number, so the chosen network outlasts the sign-out.
        ChainID = "";
        (Accounts, Connected, ConnectionType) = ([""], false, WalletConnectionType.None);
        // Comes last, so that the emptied values replace the stored ones and the next LoadData
        // finds no connection.
        Write();
    }
}
