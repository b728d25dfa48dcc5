/// <summary>The collectibles of the game: where they are kept, and which of them a wallet holds.</summary>
public sealed class NFTsInfo : ScriptableSingleton<NFTsInfo>
{
    public sealed class NFT
    {
        public string Uri = "";
        public int Ballance;
    }

    public List<NFT> NFTs = [];

    /// <summary>The same on every network.</summary>
    public List<string> Contracts = ["0xc0113c7ab1e5000000000000000000000000b001", "0xc0113c7ab1e5000000000000000000000000b002"];

    public List<string> TokenIDs = ["1", "2", "3", "4", "5", "6"];
}
