using System.Globalization;
using Game.Wallet;

/// <summary>For makers: what a wallet can be tried with. It reads contracts of each standard, and tells the log.</summary>
public sealed partial class DemoManager
{
    const string SampleText = """
        Lumora asks for your signature below this text.

        It is a plain text, and a long one, so that
        one can see whether a wallet shows all of it:

        1. The first line of a list
        2. The second line of the list
        3. A line with "quotes" around a word
        4. A line with {brackets} around a word
        5. A line with 1,234.56 coins in it
        6. The last line, with a smile: :-) !

        A shard fell from the sky into the sea.
        The sea kept it for a hundred years,
        then gave it to a fisher in his net,
        who sold it for three fish and a song.

        Accents: é, ü, ş, ğ, ı, ç
        Signs: + - * / = % & @ # ~

        Nothing moves by this, and nothing is paid.
        Whoever has the text and its signature
        can tell which wallet it was, and no more.

        Thank you for reading it all up to this
        line, which is the last but one.

        Good luck on the field!
        """;

    public static string exampleERC20Address(int chainId) => ChainOf(chainId).Coin;
    public static string exampleERC721Address(int chainId) => ChainOf(chainId).Deed;
    public static string exampleERC1155Address(int chainId) => ChainOf(chainId).Collectibles;

    static ChainRow ChainOf(int chainId) => EmbeddedWeb3.Chains.FirstOrDefault(chain => chain.Id == chainId)
        ?? throw new ChainException($"Unsupported chain ID: {chainId}");

    public void ChangeNetwork(int chainId) => web3.ChainId = chainId;

    public void OpenWallet()
    {
        wallet.OpenWindow();
        World.Logger.Info("[DemoDapp] Wallet Opened with settings.");
    }

    public void CloseWallet()
    {
        wallet.CloseWindow();
        World.Logger.Info("[DemoDapp] Wallet Closed!");
    }

    public async Task SignMessage() =>
        World.Logger.Info($"Signature: {await web3.Request("eth_sign", $"{await web3.Request("eth_accounts")}", SampleText.ReplaceLineEndings("\n"))}");

    public async Task SignTypedData()
    {
        var chainId = ChainClient.Number(await web3.Request("eth_chainId"));
        World.Logger.Info($"Typed Data Signature: {await web3.Request("eth_signTypedData_v4", await wallet.GetAddress(), TypedData.Sample((int)chainId))}");
    }

    public Task ERC20AbiExample() => Read("ERC20", exampleERC20Address,
        ("name: ", "name()", true, []), ("symbol: ", "symbol()", true, []), ("decimals: ", "decimals()", false, []),
        ("totalSupply: ", "totalSupply()", false, []));

    public Task ERC721AbiExample() => Read("ERC721", exampleERC721Address,
        ("name: ", "name()", true, []), ("symbol: ", "symbol()", true, []),
        ("Token URI of token ID 1: ", "tokenURI(uint256)", true, ["1"]), ("Owner of token ID 1: ", "ownerOf(uint256)", false, ["1"]));

    public Task ERC1155AbiExample() => Read("ERC1155", exampleERC1155Address, ("URI of token ID 1: ", "uri(uint256)", true, ["1"]));

    async Task Read(string standard, Func<int, string> addressOn, params (string Prefix, string Function, bool IsText, string[] Given)[] reads)
    {
        var chainId = (int)ChainClient.Number(await web3.Request("eth_chainId"));
        var (address, endpoint) = (addressOn(chainId), web3.Endpoint);
        World.Logger.Info($"[Lumora] {standard} Token Example:");
        World.Logger.Info($"Using {standard} address {address} on chain {chainId}.");
        foreach (var (prefix, function, isText, given) in reads)
        {
            var answer = isText ? await ChainClient.Current.ReadText(endpoint, address, function, given)
                : await ChainClient.Current.ReadNumber(endpoint, address, function, given) is var number
                    && function.StartsWith("owner", StringComparison.Ordinal)
                    ? $"0x{number.ToString("x40", CultureInfo.InvariantCulture)[^40..]}" : $"{number}";
            World.Logger.Info(prefix + answer);
        }
    }

    /// <summary>This wallet sends nothing.</summary>
    public Task SendUSDC() => Task.CompletedTask;

    /// <inheritdoc cref="SendUSDC"/>
    public Task SendNFT() => Task.CompletedTask;
}
