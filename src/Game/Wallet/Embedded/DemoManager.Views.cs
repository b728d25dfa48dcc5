using System.Globalization;
using System.Text.Json;
using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>For makers: what the wallet holds and what it has done, as the indexer tells; and a button for each sample.</summary>
public sealed partial class DemoManager
{
    const int CollectionChain = 137, MostCollectionPages = 9999, MostHistoryPages = 10, LongestLog = 4000;

    public enum ContractType { Unknown, Coin, Deed, Collectible }

    public sealed record Page<T>(List<T> Items, bool More);
    public sealed record TokenBalance(string ContractAddress, ContractType ContractType, string TokenId, string Amount);
    public sealed record TokenTransfer(string ContractAddress, ContractType ContractType, List<string> TokenIds);
    public sealed record Transaction(string Hash, DateTime At, List<TokenTransfer> Transfers);

    static readonly JsonSerializerOptions web = new(JsonSerializerDefaults.Web);

    readonly Text view = Label("", 26), log = Label("", 22, Letters.Light);

    SceneObject Samples()
    {
        view.Wraps = log.Wraps = true;
        (log.Align, view.Align) = (TextAlign.Left, TextAlign.Left);
        (string Name, Func<Task> Do)[] all =
        [
            ("Address", GetAddress), ("Collection", ViewCollection), ("History", ViewHistory), ("Sign", SignMessage), ("Sign data", SignTypedData),
            ("ERC-20", ERC20AbiExample), ("ERC-721", ERC721AbiExample), ("ERC-1155", ERC1155AbiExample), ("Send coins", SendUSDC), ("Send NFT", SendNFT),
        ];
        var networks = EmbeddedWeb3.Chains.Select(chain => Button(chain.Name, Looks.Sky, () => ChangeNetwork((int)chain.Id), 22).Sized(160, 64));
        return Layer("Samples",
            Grid(5, new(196, 88), new(8, 8), [.. all.Select(static sample => Button(sample.Name, Looks.Pale, sample.Do, 26))]).At(24, 780, 1032, 190),
            Grid(6, new(164, 64), new(8, 8), [.. networks]).At(24, 984, 1032, 140),
            Plate(Looks.Paper, view.Stretch(20)).At(24, 1140, 1032, 300),
            Plate(Looks.Dusk, new Mask(), new LogPanel(log), log.Stretch(20)).At(24, 1670, 1032, 230));
    }

    /// <summary>They lie over the wallet's window, since one of them closes it.</summary>
    SceneObject Switches()
    {
        (string Name, Action Do)[] all = [("Disconnect", Disconnect), ("Open wallet", OpenWallet), ("Close wallet", CloseWallet)];
        return Grid(3, new(240, 88), new(8, 8), [.. all.Select(static one => Button(one.Name, Looks.Pale, one.Do, 26).Named(one.Name))])
            .At(320, 52, 736, 88);
    }

    /// <summary>The last lines of the log. Wallets write nothing secret into it.</summary>
    sealed class LogPanel(Text text) : Scenelet
    {
        string lines = "";

        protected override void OnCreated() => World.Logger.Written += Add;
        protected override void OnDestroyed() => World.Logger.Written -= Add;
        protected override void OnUpdate() => text.Value = lines;

        void Add(LogLine line)
        {
            var all = $"{line.Text}\n{lines}";
            lines = all[..Math.Min(all.Length, LongestLog)];
        }
    }

    public async Task GetAddress()
    {
        var address = $"{await web3.Request("eth_accounts")}";
        World.Logger.Info($"[DemoDapp] accountAddress {address}");
        view.Value = $"Hi Player \n{address}";
    }

    public async Task ViewCollection()
    {
        var account = $"{await web3.Request("eth_accounts")}";
        var balances = new List<TokenBalance>();
        foreach (var held in await All<TokenBalance>(CollectionChain, $"balances/{account}?", MostCollectionPages))
            balances.AddRange(await All<TokenBalance>(CollectionChain, $"balances/{account}?contract={held.ContractAddress}&", MostCollectionPages));
        view.Value = string.Join('\n', balances.Select(static held => $"{Coins.Cut(held.ContractAddress)} {held.TokenId} ×{held.Amount}"));
    }

    public async Task ViewHistory()
    {
        var account = $"{await web3.Request("eth_accounts")}";
        var sent = await All<Transaction>((int)ChainClient.Number(await web3.Request("eth_chainId")), $"history/{account}?", MostHistoryPages);
        var rows = sent.SelectMany(static transaction => transaction.Transfers, (transaction, moved) => (transaction.At, Moved: moved)).ToList();
        var names = await Task.WhenAll(rows.Select(row =>
            GetTokenName(row.Moved.ContractType, row.Moved.ContractAddress, row.Moved.TokenIds.FirstOrDefault())));
        view.Value = string.Join('\n', rows.Zip(names,
            static (row, name) => $"{row.At.ToString("g", CultureInfo.InvariantCulture)}  {name}  {row.Moved.TokenIds.Count}"));
    }

    async Task<string> GetTokenName(ContractType type, string contract, string? tokenId)
    {
        const string unknown = "Unknown Token";
        if (type == ContractType.Unknown) return unknown;
        try
        {
            var name = type != ContractType.Collectible ? await ChainClient.Current.ReadText(web3.Endpoint, contract, "name()")
                : await ChainClient.Current.ReadText(web3.Endpoint, contract, "uri(uint256)", tokenId ?? throw new ChainException("It has no number."));
            return name.Length > 0 ? name : unknown;
        }
        catch (ChainException)
        {
            World.Logger.Warning($"Failed to get token name for contract address: {contract}");
            return unknown;
        }
    }

    /// <summary>All pages that the indexer has, up to a limit.</summary>
    static async Task<List<T>> All<T>(int chainId, string question, int mostPages)
    {
        var (all, chain) = (new List<T>(), ChainOf(chainId).Name);
        for (var page = 0; page < mostPages; page++)
        {
            var file = await ChainClient.Current.Fetch($"{WalletSessionInfo.Gateway}/indexer/{chain}/{question}page={page}");
            var answer = JsonSerializer.Deserialize<Page<T>>(file, web);
            all.AddRange(answer?.Items ?? []);
            if (answer is not { More: true }) break;
        }
        return all;
    }
}
