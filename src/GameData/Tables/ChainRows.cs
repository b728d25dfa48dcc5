namespace GameData;

/// <summary>A chain that wallets know, and a contract of each standard to try them with.</summary>
public sealed record ChainRow(string Name, long Id, string Coin, string Deed, string Collectibles);

/// <summary>A figure that wallets can hold, and the card whose picture it has.</summary>
public sealed record FigureRow(int Id, string Name, string Picture);
